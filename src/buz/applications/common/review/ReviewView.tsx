/*
 * Lists the first applications of the signed-in user as cards, with a hint and perhaps a way to
 * apply where there are none. Rows come from the desk, wordsOf puts each into words, and
 * ApplicationCard combines these with the label and tone that reviewStateOf gives for the status.
 * The view itself changes no application: presses go out through onOpen, onApply and onBack.
 */
import { StyleSheet, View } from 'react-native';

import type { KeptApplication } from '../../../../api/account/corporateTransfer';
import { readRows, readText, type Id } from '../../../../api/core/fields';
import { AppText } from '../../../../components/base/AppText';
import { Touchable } from '../../../../components/base/Touchable';
import { Tag } from '../../../../components/controls/Badge';
import { LoadedContent } from '../../../../components/page/LoadedContent';
import { EmptyState } from '../../../../components/page/PageState';
import { Screen } from '../../../../components/page/Screen';
import { ScreenHeader } from '../../../../components/page/ScreenHeader';
import { CardsSkeleton } from '../../../../components/page/Skeleton';
import { colors, radius, space } from '../../../../components/tokens';
import { useScreenData } from '../../../../hooks/useScreenData';
import { FIRST_APPLICATIONS, type ApplicationDesk, type ApplicationRow } from '../applicationDesk';
import { OpensDetail } from '../OpensDetail';
import { reviewStateOf } from '../reviewState';

/** What the list says of one application. */
export interface RowWords {
  title: string;
  /**
   * Drawn in this order below the title. Each line also serves as its own key, so no two lines of
   * one application may be equal.
   */
  lines: string[];
  /** Why it was refused. */
  reason?: unknown;
  /** Once it is approved. */
  good?: string;
}

interface Props<Row extends ApplicationRow> {
  /**
   * Rows are typed by the caller while the record type stays general, since no record is opened
   * here.
   */
  desk: ApplicationDesk<KeptApplication, Row>;
  /**
   * Called for each row whenever the list is drawn, so it should be quick and free of side
   * effects.
   */
  wordsOf: (row: Row) => RowWords;
  /** While there is none. */
  hint: string;
  /** Whoever may apply gets there from here. */
  mayApply: boolean;
  onApply: () => void;
  onOpen: (id: Id) => void;
  onBack: () => void;
}

/** How the applications of whoever is signed in stand. */
export function ReviewView<Row extends ApplicationRow>({
  desk,
  wordsOf,
  hint,
  mayApply,
  onApply,
  onOpen,
  onBack,
}: Props<Row>) {
  // oxlint-disable-next-line queries/complete -- a page keeps its desk
  const applications = useScreenData(() => desk.list(FIRST_APPLICATIONS), {
    whenEmpty: 'failed',
    whenRefused: { list: [] },
  });
  // The list passes through readRows both for the count and for the cards, so the empty state
  // appears exactly when there is no card to draw. With mayApply false it keeps its title and hint
  // but offers no button.
  return (
    <Screen stepBack={onBack} header={<ScreenHeader title="审核进度" onBack={onBack} />}>
      <LoadedContent screenData={applications} skeleton={<CardsSkeleton />}>
        {({ list }) =>
          readRows(list).length > 0 ? (
            readRows(list).map((row) => (
              <ApplicationCard key={row.id} status={row.status} words={wordsOf(row)} onOpen={() => onOpen(row.id)} />
            ))
          ) : (
            <EmptyState
              title="暂无审核记录"
              hint={hint}
              action={mayApply ? { label: '去申请', onPress: onApply } : undefined}
            />
          )
        }
      </LoadedContent>
    </Screen>
  );
}

/**
 * The status travels beside the words because it decides which of them may appear.
 */
interface CardProps {
  status: string;
  words: RowWords;
  onOpen: () => void;
}

/**
 * The reason and the good news depend on the status, not just on being given: an application with
 * status 'approved' and a leftover reason shows no reason. A rejected one whose reason reads as ''
 * shows no red line at all, rather than a label with nothing behind it.
 */
function ApplicationCard({ status, words: { title, lines, reason, good }, onOpen }: CardProps) {
  // The tag takes its words and colour from here, while the conditions further down compare the
  // raw status.
  const { label, tone } = reviewStateOf(status);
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
      {status === 'rejected' && readText(reason) !== '' && (
        <AppText color="danger">拒绝原因：{readText(reason)}</AppText>
      )}
      {status === 'approved' && good && <AppText color="success">{good}</AppText>}
      <OpensDetail style={styles.open} />
    </Touchable>
  );
}

/**
 * The fill style lets the title take the remaining width of the head, so a long one wraps beside
 * the tag, which stays at the top.
 */
const styles = StyleSheet.create({
  card: { gap: space.xs, padding: space.l, borderRadius: radius.l, backgroundColor: colors.card },
  head: { flexDirection: 'row', alignItems: 'flex-start', gap: space.s, marginBottom: space.xs },
  fill: { flex: 1 },
  open: { marginTop: space.s },
});
