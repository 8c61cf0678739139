/*
 * Loads one application by its kind and id and shows it in a sheet. The content is mounted only
 * while an application is opened, so closing the sheet also discards the loaded state. The kind
 * selects a config, which first fetches the record and later tells ApplicationDetails how to show
 * it; in between, the dates are brought to common names.
 */
import { ScrollView, StyleSheet } from 'react-native';

import type { StoredApplication } from '../../../api/account/corporateTransfer';
import type { ApiResult } from '../../../api/core/ApiResult';
import type { Id } from '../../../api/core/fields';
import { Sheet } from '../../../components/layers/Sheet';
import { LoadableContent } from '../../../components/page/LoadableContent';
import { EmptyState } from '../../../components/page/PageState';
import { BlocksSkeleton } from '../../../components/page/Skeleton';
import { colors, space } from '../../../components/tokens';
import { useScreenData } from '../../../hooks/useScreenData';
import { agentApplicationConfig } from '../agent/agentApplicationConfig';
import type { ApplicationConfig, ApplicationRow } from '../common/applicationConfig';
import { ApplicationDetails } from '../common/review/ApplicationDetails';
import { merchantApplicationConfig } from '../merchant/merchantApplicationConfig';
import type { Kind } from './applicationItems';

export interface OpenedApplication {
  kind: Kind;
  id: Id;
}

interface Props {
  opened?: OpenedApplication;
  onClose: () => void;
}

/** Shows all data of one application. */
export const ApplicationSheet = ({ opened, onClose }: Props) => (
  <Sheet tall visible={opened !== undefined} title="申请详情" onClose={onClose}>
    {opened && <ApplicationContent {...opened} />}
  </Sheet>
);

/**
 * Some responses call the dates `applyDate` and `reviewDate`, as the lists do. Copies them to `created_at` and
 * `reviewed_at`.
 */
const addDates = (id: Id, record: StoredApplication): StoredApplication => {
  const { applyDate, reviewDate } = record as { applyDate?: string; reviewDate?: string };
  // `id` stands before the spread, so an id in the record wins over the requested one. With `||`,
  // an empty `created_at` gives way to `applyDate` as well, which `??` would not do.
  return {
    id,
    ...record,
    created_at: record.created_at || applyDate,
    reviewed_at: record.reviewed_at || reviewDate,
  };
};

/**
 * The cast puts both configs under one general record type, so the compiler no longer checks that
 * a record fits its config. Loading and showing must therefore use the entry of the same kind.
 */
const CONFIGS = { agent: agentApplicationConfig, merchant: merchantApplicationConfig } as unknown as Record<
  Kind,
  ApplicationConfig<StoredApplication, ApplicationRow>
>;

async function loadApplication({ kind, id }: OpenedApplication): Promise<ApiResult<StoredApplication>> {
  // Only the data is changed; the rest of the response, such as a failure, is passed on as it
  // came. Missing data stays missing instead of becoming a record that holds just an id.
  const { data, ...response } = await CONFIGS[kind].detail(id);
  return { ...response, data: data && addDates(id, data) };
}

function ApplicationContent({ kind, id }: OpenedApplication) {
  // loadApplication is defined outside the component, so it is the same function in each render. A
  // null record leads to the empty state below.
  const application = useScreenData({ kind, id }, loadApplication, { whenEmpty: null });
  return (
    <ScrollView style={styles.page} contentContainerStyle={styles.content}>
      <LoadableContent screenData={application} skeleton={<BlocksSkeleton gap={space.m} heights={[132, 240, 240]} />}>
        {(record) =>
          record ? (
            <ApplicationDetails config={CONFIGS[kind]} id={id} record={record} />
          ) : (
            <EmptyState drawingWidth={180} title="暂无详情数据" />
          )
        }
      </LoadableContent>
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  page: { backgroundColor: colors.background },
  content: { flexGrow: 1, padding: space.l },
});
