/*
 * Lists the shops of an agent's region with totals above and tabs to narrow them down. The whole
 * list is loaded once for the screen, and the selected tab filters it in memory without being part
 * of the request. The totals are calculated from the unfiltered list, so they stay the same when
 * the tab changes. Pressing a card passes its shop object to the detail screen, which can then
 * show it without looking it up.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { AgentRegionShop } from '../../../api/account/agent';
import { apiService } from '../../../api/ApiService';
import { readNumber, readText } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { NumberText } from '../../../components/base/NumberText';
import { Touchable } from '../../../components/base/Touchable';
import { Tabs } from '../../../components/controls/Tabs';
import { Amount } from '../../../components/figures/Amount';
import { Icon } from '../../../components/icons/Icon';
import { PagedListView } from '../../../components/lists/PagedListView';
import { EmptyState, SignedOutState } from '../../../components/page/PageState';
import { Screen } from '../../../components/page/Screen';
import { TabHeader } from '../../../components/page/TabHeader';
import { colors, radius, space } from '../../../components/tokens';
import { useWholeList } from '../../../hooks/useWholeList';
import { sumYuan } from '../../../services/formats/money';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { StatsRow } from '../../common/StatsRow';
import { isApplication, isBoundShop } from './regionShops';
import { ShopSummary } from './ShopSummary';

/**
 * The keys 'active', 'inactive' and 'pending' are compared with `shop.status` as they stand, so
 * they have to match the server's values. 'all' and 'bound' are no statuses and are handled
 * separately in `getFilteredShops`.
 */
const TABS = [
  { key: 'all', label: '全部' },
  { key: 'active', label: '营业中' },
  { key: 'inactive', label: '已暂停' },
  { key: 'pending', label: '待审核' },
  { key: 'bound', label: '绑定的店铺' },
] as const;

/**
 * Derived from `TABS`, so a new tab is accepted by the state and the filter at once. Unless
 * `getFilteredShops` gets a case for it, its key is taken for a status.
 */
type Tab = (typeof TABS)[number]['key'];

const keyOf = ({ id }: AgentRegionShop) => readText(id);

/**
 * 'all' returns the same array, not a copy, so callers must not change the result. For 'bound' the
 * status is ignored: a paused shop that is bound appears under both 'inactive' and 'bound'.
 */
const getFilteredShops = (shops: AgentRegionShop[], tab: Tab) =>
  tab === 'all' ? shops : shops.filter((shop) => (tab === 'bound' ? isBoundShop(shop) : shop.status === tab));

/** The shops of the agent's region, the shops bound to the agent's code, and pending applications. */
export function AgentShop() {
  // The extra field `hint` arrives with the list. `whenRefused` goes with `refusalText`, which is
  // read below so that the reason for a refusal can be shown.
  const shops = useWholeList<AgentRegionShop, { hint: string }>(apiService.getBuzAgentRegionShops, {
    keyOf,
    whenRefused: 'none',
  });
  // Lives only in this component; the list hook isn't told about it.
  const [tab, setTab] = useState<Tab>('all');
  // The server's hint wins over the refusal text. Since `??` skips only null and undefined, an
  // empty hint also wins, and then no box is drawn.
  const hint = readText(shops.extraFields?.hint ?? shops.refusalText);
  // The list receives a copy of `shops` in which only `items` is replaced by the filtered shops,
  // so loading and failure still come from the hook. The totals are left out when loading has
  // failed, because zeros would look like real figures.
  return (
    <Screen scroll={false} header={<TabHeader title="店铺管理" />}>
      {shops.isSignedOut ? (
        <SignedOutState />
      ) : (
        <PagedListView
          keepsScrollPosition
          list={{ ...shops, items: getFilteredShops(shops.items, tab) }}
          keyOf={keyOf}
          renderItem={({ item }) => <ShopCard shop={item} />}
          ListHeaderComponent={
            <View style={styles.head}>
              {shops.phase !== 'failed' && <ShopTotals isLoading={shops.isLoading} shops={shops.items} />}
              <Tabs tabs={TABS} selectedKey={tab} onSelect={setTab} />
              {/* The hint is below the tabs. Above them, it would move the tabs while the user is about to press one. */}
              {hint !== '' && (
                <AppText kind="small" style={styles.hint}>
                  {hint}
                </AppText>
              )}
            </View>
          }
          empty={<EmptyState drawingWidth={180} title={tab === 'bound' ? '暂无绑定店铺' : '暂无店铺'} />}
        />
      )}
    </Screen>
  );
}

/**
 * Gets all loaded shops, whichever tab is selected. With 12 shops of which 9 have the status
 * 'active', it shows 12 and 9. The third figure adds up the sales of all 12, read as numbers first
 * because the field may not hold one.
 */
const ShopTotals = ({ isLoading, shops }: { isLoading: boolean; shops: AgentRegionShop[] }) => (
  <Card>
    <StatsRow
      stats={[
        {
          label: '总店铺数',
          value: <Amount size="m" unit="" decimals={0} isLoading={isLoading} value={shops.length} />,
        },
        {
          label: '营业中',
          value: (
            <Amount
              size="m"
              unit=""
              decimals={0}
              isLoading={isLoading}
              value={getFilteredShops(shops, 'active').length}
            />
          ),
        },
        {
          label: '区域流水',
          value: (
            <Amount
              abbreviated
              size="m"
              isLoading={isLoading}
              value={sumYuan(shops.map(({ salesAmount }) => readNumber(salesAmount)))}
            />
          ),
        },
      ]}
    />
  </Card>
);

function ShopCard({ shop }: { shop: AgentRegionShop }) {
  const navigation = useAppNavigation();
  // A missing or unreadable rating becomes 0, and 0 is treated as "not rated": the star is soft
  // and unfilled, and the text is "--". A rating of 4.8 fills the star and is shown as it is.
  const rating = readNumber(shop.rating) ?? 0;
  // Decides both the pending look of the summary and whether the note about the application
  // appears.
  const isPending = isApplication(shop);
  return (
    <Touchable pressEffect="shrink" onPress={() => navigation.navigate('AgentShopDetail', { shop })}>
      <Card style={styles.card}>
        <ShopSummary
          shop={shop}
          descriptionLines={1}
          isPending={isPending}
          note={isPending ? '商家入驻申请 · 待审核（与运营后台该区域待审申请一致）' : undefined}
        />
        <View style={styles.figures}>
          <StatsRow
            equalWidths
            size="s"
            stats={[
              { label: '评价数', value: <Amount unit="" decimals={0} value={shop.orderCount} /> },
              { label: '销售额', value: <Amount abbreviated value={shop.salesAmount} /> },
              {
                label: '评分',
                value: (
                  <View style={styles.rating}>
                    <Icon
                      name="xpingfenshoucang-"
                      size={18}
                      color={rating > 0 ? 'star' : 'textSoft'}
                      filled={rating > 0}
                    />
                    <NumberText>{rating > 0 ? rating : '--'}</NumberText>
                  </View>
                ),
              },
            ]}
          />
        </View>
      </Card>
    </Touchable>
  );
}

/**
 * The hint and the figures have a background of their own, so they need a padding and a radius to
 * stand apart from what surrounds them.
 */
const styles = StyleSheet.create({
  head: { gap: space.m, paddingBottom: space.m },
  hint: { padding: space.l, borderRadius: radius.m, backgroundColor: colors.accentSoft },
  card: { gap: space.m },
  figures: { paddingVertical: space.m, borderRadius: radius.m, backgroundColor: colors.background },
  rating: { flexDirection: 'row', alignItems: 'baseline', gap: space.xs },
});
