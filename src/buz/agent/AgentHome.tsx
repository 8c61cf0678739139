/*
 * Shows an agent's region and newest ledger entries. The two parts come from separate requests, so
 * each has its own skeleton and can appear or fail without the other. Reloading is shared: a pull
 * on the page and the `reload` given to either part both fetch the two again. If the agent status
 * reports that the user is signed out, a single signed-out state replaces both parts.
 */
import { StyleSheet, View } from 'react-native';

import type { AgentLedgerEntry, BuzAgentStatus } from '../../api/account/agent';
import { apiService } from '../../api/ApiService';
import { omitInvalidData } from '../../api/core/ApiResult';
import { readRows, readText } from '../../api/core/fields';
import { AppText } from '../../components/base/AppText';
import { Card } from '../../components/base/Card';
import { TextLink } from '../../components/controls/TextLink';
import { Icon } from '../../components/icons/Icon';
import { LoadableContent } from '../../components/page/LoadableContent';
import { EmptyCard, SignedOutState } from '../../components/page/PageState';
import { PullToRefresh } from '../../components/page/PullToRefresh';
import { Screen } from '../../components/page/Screen';
import { ListSkeleton, Skeleton, SkeletonBlock } from '../../components/page/Skeleton';
import { TabHeader } from '../../components/page/TabHeader';
import { colors, radius, space } from '../../components/tokens';
import { useTimeDependentText } from '../../hooks/useNow';
import { useOneAtATime } from '../../hooks/useOneAtATime';
import { useScreenData } from '../../hooks/useScreenData';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { DarkCard } from '../common/DarkCard';
import { useAgentStatus } from '../common/useAgentStatus';
import { formatRelativeLedgerTime } from './money/entryFormats';
import { LedgerEntryRow } from './money/LedgerEntryRow';

/**
 * Asks for the first page without filters. Eight rows are a preview; the link in the section's
 * head leads to the full list.
 */
const LATEST_ENTRIES_QUERY = { type: 'all', category: 'all', status: 'all', page: 1, pageSize: 8 };

/** The home tab of agents: their region and the latest ledger entries. */
export function AgentHome() {
  const navigation = useAppNavigation();
  const status = useAgentStatus();
  // If the request is refused, the empty list stands in for the reply, so the section shows the
  // same empty card as for an agent without entries.
  const latestEntries = useScreenData(
    async () => omitInvalidData(await apiService.getBuzAgentWalletLedger(LATEST_ENTRIES_QUERY)),
    {
      whenEmpty: 'failed',
      whenRefused: { list: [] },
    },
  );
  // `refreshing` belongs to `run`, so the pull indicator follows reloads started by pulling, not
  // those where a section calls `reload` directly.
  const { busy: refreshing, run } = useOneAtATime();
  // Waits for both requests, so the pull indicator doesn't vanish when the faster one is done. The
  // sections below spread their own data first and then set this `reload`, which replaces the one
  // for a single request.
  const reload = async () => void (await Promise.all([status.reload(), latestEntries.reload()]));

  return (
    <Screen
      header={<TabHeader title="代理商工作台" />}
      refreshControl={<PullToRefresh refreshing={refreshing} onRefresh={() => void run(reload)} />}
    >
      {status.isSignedOut ? (
        <SignedOutState />
      ) : (
        <>
          <View style={styles.section}>
            <AppText kind="title" accessibilityRole="header">
              地区信息
            </AppText>
            <LoadableContent isPart screenData={{ ...status, reload }} skeleton={<RegionSkeleton />}>
              {({ agent_region }) => <RegionCard region={agent_region ?? {}} />}
            </LoadableContent>
          </View>
          <View style={styles.section}>
            <View style={styles.head}>
              <AppText kind="title" accessibilityRole="header">
                实时账变明细
              </AppText>
              <TextLink hasArrow label="查看全部" onPress={() => navigation.navigate('AgentWalletDetails')} />
            </View>
            <LoadableContent isPart screenData={{ ...latestEntries, reload }} skeleton={<ListSkeleton />}>
              {({ list }) => {
                // The empty check and `isLast` both use these rows rather than the raw `list`, so
                // the last row shown is the one marked as last.
                const entries = readRows(list);
                if (entries.length === 0) return <EmptyCard icon="xqianbao" title="暂无账变记录" />;
                return (
                  <Card unpadded style={styles.entries}>
                    {entries.map((entry, index) => (
                      <LatestEntry key={entry.id} entry={entry} isLast={index === entries.length - 1} />
                    ))}
                  </Card>
                );
              }}
            </LoadableContent>
          </View>
        </>
      )}
    </Screen>
  );
}

/**
 * Shows the time as "今天" (today) or "昨天" (yesterday). This is a separate component, so that each row updates its own
 * text at midnight.
 */
function LatestEntry(props: { entry: AgentLedgerEntry; isLast: boolean }) {
  // The hook takes a function rather than finished text, so it can format the same entry time anew
  // when the day changes. It couldn't be called in the `map` above, where the number of rows may
  // differ between renders.
  const time = useTimeDependentText(() => formatRelativeLedgerTime(props.entry.time));
  return <LedgerEntryRow {...props} time={time} />;
}

/**
 * Holds the place of the region card while the status loads. The height of 206 is fixed, whereas
 * the card's height follows from its content, so check this number when the card's layout changes,
 * or the page will jump once the data arrives.
 */
const RegionSkeleton = () => (
  <Skeleton>
    <SkeletonBlock onPage width="100%" height={206} borderRadius={radius.l} />
  </Skeleton>
);

/**
 * Any field may be missing, and an agent without a region gets an empty object, which shows a dash
 * in all three places. The large line comes from `full_text` alone: with just a city, it stays a
 * dash while the city appears below.
 */
const RegionCard = ({ region }: { region: NonNullable<BuzAgentStatus['agent_region']> }) => (
  <DarkCard style={styles.region}>
    <View style={styles.about}>
      <View style={styles.disc}>
        <Icon name="building" size={24} color="onInk" />
      </View>
      <View style={styles.words}>
        <AppText color="onInk">代理区域</AppText>
        <AppText kind="small" color="onInkSoft">
          已通过审核的代理范围（订单分红权）
        </AppText>
      </View>
    </View>
    <AppText kind="display" color="onInk">
      {readText(region.full_text) || '—'}
    </AppText>
    <View style={styles.parts}>
      <RegionPart label="市" name={region.city} />
      <RegionPart label="区/县" name={region.district} />
    </View>
  </DarkCard>
);

/**
 * Reuses the `words` style, whose `flex: 1` gives the two parts equal widths in their row, however
 * long the names are.
 */
const RegionPart = ({ label, name }: { label: string; name?: string }) => (
  <View style={styles.words}>
    <AppText kind="small" color="onInkSoft">
      {label}
    </AppText>
    <AppText kind="title" color="onInk">
      {readText(name) || '—'}
    </AppText>
  </View>
);

/**
 * `entries` hides overflow because its card has no padding: the rows reach the edges and would
 * otherwise be drawn over the card's corners. In `parts`, the padding sits below the border and
 * the card's `gap` above it; both are `space.m`, which centres the dividing line between the
 * region's name and its parts.
 */
const styles = StyleSheet.create({
  section: { gap: space.s, marginTop: space.xs },
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  entries: { overflow: 'hidden' },
  region: { gap: space.m, paddingVertical: space.xl },
  about: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  disc: {
    width: 48,
    height: 48,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.full,
    backgroundColor: colors.inkPressed,
  },
  words: { flex: 1 },
  parts: {
    flexDirection: 'row',
    gap: space.m,
    paddingTop: space.m,
    borderTopWidth: 1,
    borderTopColor: colors.inkPressed,
  },
});
