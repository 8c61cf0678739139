/*
 * Loads the first page of the user's applications and shows them as cards, or an empty state where
 * there are none. The config fetches the rows, getTexts turns a row into the words of its card,
 * and the card picks its tag and its closing line by the row's status. Pressing a card hands the
 * id of its row to onOpen; where that leads is up to the parent.
 */
import { StyleSheet, View } from 'react-native';

import type { StoredApplication } from '../../../../api/account/corporateTransfer';
import { readRows, readText, type Id } from '../../../../api/core/fields';
import { AppText } from '../../../../components/base/AppText';
import { Touchable } from '../../../../components/base/Touchable';
import { Tag } from '../../../../components/controls/Badge';
import { LoadableContent } from '../../../../components/page/LoadableContent';
import { EmptyState } from '../../../../components/page/PageState';
import { Screen } from '../../../../components/page/Screen';
import { ScreenHeader } from '../../../../components/page/ScreenHeader';
import { CardsSkeleton } from '../../../../components/page/Skeleton';
import { colors, radius, space } from '../../../../components/tokens';
import { useScreenData } from '../../../../hooks/useScreenData';
import { FIRST_PAGE, type ApplicationConfig, type ApplicationRow } from '../applicationConfig';
import { getReviewStatusDisplay } from '../reviewStatus';
import { ViewDetailsLabel } from '../ViewDetailsLabel';

/** Texts of one application in the list. */
export interface RowTexts {
  title: string;
  lines: string[];
  /**
   * Goes through readText before it is shown, so a row may pass on whatever it holds. It appears
   * on rejected applications alone, and not when it reads as empty.
   */
  rejectReason?: unknown;
  approvedText?: string;
}

interface Props<Row extends ApplicationRow> {
  /**
   * The record type stays general because the list works with rows and never asks for a record.
   */
  config: ApplicationConfig<StoredApplication, Row>;
  getTexts: (row: Row) => RowTexts;
  /** Shown if the user has no applications. */
  emptyHint: string;
  /** Whether the empty list offers a button to apply. */
  canApplyNow: boolean;
  onApply: () => void;
  onOpen: (id: Id) => void;
  onBack: () => void;
}

/**
 * Nothing here asks for a page after FIRST_PAGE. A refused load is given an empty list to fall
 * back on, which draws the same empty state as having no applications, while an empty answer is
 * set to count as failed.
 */
export function ApplicationListView<Row extends ApplicationRow>({
  config,
  getTexts,
  emptyHint,
  canApplyNow,
  onApply,
  onOpen,
  onBack,
}: Props<Row>) {
  // oxlint-disable-next-line queries/complete -- the config never changes while the page is open
  const applications = useScreenData(() => config.list(FIRST_PAGE), {
    whenEmpty: 'failed',
    whenRefused: { list: [] },
  });
  // readRows decides both whether there are cards and which ones, so the two can't disagree. Cards
  // are keyed by row.id, which has to be unique within the list.
  return (
    <Screen stepBack={onBack} header={<ScreenHeader title="审核进度" onBack={onBack} />}>
      <LoadableContent screenData={applications} skeleton={<CardsSkeleton />}>
        {({ list }) =>
          readRows(list).length > 0 ? (
            readRows(list).map((row) => (
              <ApplicationCard key={row.id} status={row.status} texts={getTexts(row)} onOpen={() => onOpen(row.id)} />
            ))
          ) : (
            <EmptyState
              title="暂无审核记录"
              hint={emptyHint}
              action={canApplyNow ? { label: '去申请', onPress: onApply } : undefined}
            />
          )
        }
      </LoadableContent>
    </Screen>
  );
}

interface CardProps {
  status: string;
  texts: RowTexts;
  onOpen: () => void;
}

/**
 * The lines are keyed by their own text, so those of one card have to differ. At most one of the
 * two closing lines appears: a status of 'rejected' can show the reason, 'approved' the approved
 * text, and any other status neither, even if the texts are given.
 */
function ApplicationCard({ status, texts: { title, lines, rejectReason, approvedText }, onOpen }: CardProps) {
  const { label, tone } = getReviewStatusDisplay(status);
  return (
    <Touchable pressEffect="shrink" style={styles.card} onPress={onOpen}>
      <View style={styles.head}>
        <AppText kind="title" style={styles.fill}>
          {title}
        </AppText>
        <Tag label={label} tone={tone} />
      </View>
      {lines.map((line) => (
        <AppText key={line} kind="small" color="textSoft">
          {line}
        </AppText>
      ))}
      {status === 'rejected' && readText(rejectReason) !== '' && (
        <AppText color="danger">拒绝原因：{readText(rejectReason)}</AppText>
      )}
      {status === 'approved' && approvedText && <AppText color="success">{approvedText}</AppText>}
      <ViewDetailsLabel style={styles.open} />
    </Touchable>
  );
}

/**
 * The title takes the width that the tag leaves over, and flex-start keeps the tag at the top when
 * a long title wraps.
 */
const styles = StyleSheet.create({
  card: { gap: space.xs, padding: space.l, borderRadius: radius.l, backgroundColor: colors.card },
  head: { flexDirection: 'row', alignItems: 'flex-start', gap: space.s, marginBottom: space.xs },
  fill: { flex: 1 },
  open: { marginTop: space.s },
});
