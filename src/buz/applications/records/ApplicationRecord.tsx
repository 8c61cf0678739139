/*
 * Lists the user's applications with filters for type and status, and opens one of them in a
 * sheet. Both filters are state of the screen and go into useApplications, whose result feeds the
 * paged list. A press on a card stores its kind and id, and the sheet shows whatever is stored
 * there. Route parameters set the first values of this state and are applied again when new ones
 * ask for a type.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { readNumber } from '../../../api/core/fields';
import { ChipSelect } from '../../../components/controls/Chip';
import { PagedListView } from '../../../components/lists/PagedListView';
import { EmptyState } from '../../../components/page/PageState';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { space } from '../../../components/tokens';
import { useParams } from '../../../services/navigation/useParams';
import { ApplicationCard } from './ApplicationCard';
import type { ApplicationRecordItem, Kind } from './applicationItems';
import { ApplicationSheet, type OpenedApplication } from './ApplicationSheet';
import { useApplications, type KindFilter, type StatusFilter } from './useApplications';

const KINDS: { key: KindFilter; label: string }[] = [
  { key: 'all', label: '全部类型' },
  { key: 'merchant', label: '商家申请' },
  { key: 'agent', label: '代理商申请' },
];

const STATUSES: { key: StatusFilter; label: string }[] = [
  { key: 'all', label: '全部' },
  { key: 'pending', label: '待提交' },
  { key: 'reviewing', label: '审核中' },
  { key: 'approved', label: '已通过' },
  { key: 'rejected', label: '已拒绝' },
];

/**
 * Checks route values at run time. It is also false for `all` and undefined, which leaves the
 * choice to the fallbacks of the caller.
 */
const isKind = (kind: unknown): kind is Kind => kind === 'merchant' || kind === 'agent';

/**
 * The type is part of the key because ids may repeat between the two kinds: merchant 7 and agent 7
 * become `merchant 7` and `agent 7`.
 */
const keyOf = ({ type, id }: ApplicationRecordItem) => `${type} ${id}`;

type Params = ReturnType<typeof useParams<'ApplicationRecord'>>;

/** Returns the type and the application that the route's parameters ask for. Notifications set these parameters. */
function getRequestedRecord({ initialFilterType, openApplicationDetail }: Params): {
  kind?: Kind;
  opened?: OpenedApplication;
} {
  const { kind, id } = openApplicationDetail ?? {};
  // An unknown kind, an empty id or an id that reads as zero opens nothing, but a valid
  // `initialFilterType` still applies.
  const opened = isKind(kind) && id && readNumber(id) !== 0 ? { kind, id } : undefined;
  // An explicit type wins. Without one, the filter follows the application to open, so a request
  // for an agent application also puts the list behind the sheet on `agent`.
  return { kind: isKind(initialFilterType) ? initialFilterType : opened?.kind, opened };
}

/** Lists all applications of the user, both as a merchant and as an agent. */
export function ApplicationRecord() {
  const params = useParams('ApplicationRecord');
  const requested = getRequestedRecord(params);
  const [kind, setKind] = useState<KindFilter>(requested.kind ?? 'all');
  const [status, setStatus] = useState<StatusFilter>('all');
  const [opened, setOpened] = useState(requested.opened);
  // A notification can also open this screen while it is already visible. Show the requested application then.
  const [handledParams, setHandledParams] = useState(params);
  // Setting state while rendering makes React render again before it shows the outdated list.
  // `handledParams` has to be updated here, or the condition would stay true and the rendering
  // would never end. The comparison is by identity, so it relies on useParams returning the same
  // object until the parameters change.
  if (requested.kind && params !== handledParams) {
    setHandledParams(params);
    setKind(requested.kind);
    // Parameters that only ask for a type leave a sheet that is already open as it is.
    if (requested.opened) setOpened(requested.opened);
  }
  const list = useApplications(kind, status);

  return (
    <Screen scroll={false} header={<ScreenHeader transparent title="申请记录" />}>
      <View style={styles.filters}>
        <ChipSelect onPage label="类型" options={KINDS} selectedKey={kind} onSelect={setKind} />
        <ChipSelect onPage label="状态" options={STATUSES} selectedKey={status} onSelect={setStatus} />
      </View>
      <PagedListView
        list={list}
        keyOf={keyOf}
        renderItem={({ item }) => (
          <ApplicationCard item={item} onOpen={() => setOpened({ kind: item.type, id: item.id })} />
        )}
        contentContainerStyle={styles.list}
        empty={<EmptyState title="暂无申请记录" />}
      />
      <ApplicationSheet opened={opened} onClose={() => setOpened(undefined)} />
    </Screen>
  );
}

const styles = StyleSheet.create({
  filters: { gap: space.m, paddingTop: space.s, paddingHorizontal: space.l, paddingBottom: space.m },
  list: { paddingTop: 0 },
});
