/*
 * Fetches one application and shows it as cards in a tall sheet. What is opened decides both
 * whether the sheet is visible and whether its content exists. From there the kind picks the desk,
 * the desk fetches the record, and RecordCards gets the same desk together with the result.
 */
import { ScrollView, StyleSheet } from 'react-native';

import type { KeptApplication } from '../../../api/account/corporateTransfer';
import type { ApiResult } from '../../../api/core/ApiResult';
import type { Id } from '../../../api/core/fields';
import { Sheet } from '../../../components/layers/Sheet';
import { LoadedContent } from '../../../components/page/LoadedContent';
import { EmptyState } from '../../../components/page/PageState';
import { BlocksSkeleton } from '../../../components/page/Skeleton';
import { colors, space } from '../../../components/tokens';
import { useScreenData } from '../../../hooks/useScreenData';
import { agentDesk } from '../agent/agentDesk';
import type { ApplicationDesk, ApplicationRow } from '../common/applicationDesk';
import { RecordCards } from '../common/review/RecordCards';
import { merchantDesk } from '../merchant/merchantDesk';
import type { Kind } from './applicationItems';

/**
 * The id alone isn't enough to find an application, since the kind decides which desk is asked for
 * it.
 */
export interface Opened {
  kind: Kind;
  id: Id;
}

interface Props {
  opened?: Opened;
  onClose: () => void;
}

/** Everything that one application says. */
export const RecordSheet = ({ opened, onClose }: Props) => (
  <Sheet tall visible={opened !== undefined} title="申请详情" onClose={onClose}>
    {opened && <Application {...opened} />}
  </Sheet>
);

/** Some records name what happened as the lists do. */
const overviewOf = (id: Id, record: KeptApplication): KeptApplication => {
  const { applyDate, reviewDate } = record as { applyDate?: string; reviewDate?: string };
  // Values of the record take precedence: its own id replaces the one passed in, and `applyDate`
  // is used only where `created_at` is missing or empty. The same goes for `reviewDate` and
  // `reviewed_at`.
  return {
    id,
    ...record,
    created_at: record.created_at || applyDate,
    reviewed_at: record.reviewed_at || reviewDate,
  };
};

/**
 * The two desks are treated as if they handled the same record type. The compiler can't notice a
 * mix-up after this cast, so a record must stay with the desk that fetched it.
 */
const DESKS = { agent: agentDesk, merchant: merchantDesk } as unknown as Record<
  Kind,
  ApplicationDesk<KeptApplication, ApplicationRow>
>;

async function loadApplication({ kind, id }: Opened): Promise<ApiResult<KeptApplication>> {
  // Separates the data from the answer so that success or failure reaches the screen unchanged.
  // The check on `data` keeps an empty answer from turning into a record.
  const { data, ...answer } = await DESKS[kind].detail(id);
  return { ...answer, data: data && overviewOf(id, data) };
}

function Application({ kind, id }: Opened) {
  const application = useScreenData({ kind, id }, loadApplication, { whenEmpty: null });
  return (
    <ScrollView style={styles.page} contentContainerStyle={styles.content}>
      <LoadedContent screenData={application} skeleton={<BlocksSkeleton gap={space.m} heights={[132, 240, 240]} />}>
        {(record) =>
          record ? (
            <RecordCards desk={DESKS[kind]} id={id} record={record} />
          ) : (
            <EmptyState drawingWidth={180} title="暂无详情数据" />
          )
        }
      </LoadedContent>
    </ScrollView>
  );
}

/**
 * `flexGrow` lets short content, such as the empty state, fill the height of the sheet, while
 * longer content still scrolls.
 */
const styles = StyleSheet.create({
  page: { backgroundColor: colors.background },
  content: { flexGrow: 1, padding: space.l },
});
