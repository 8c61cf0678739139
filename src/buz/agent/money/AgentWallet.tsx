/*
 * Shows the agent's wallet as one scrolling list, with the balance as its header and a row for
 * each shop. A single wallet load feeds both, so balance and dividends belong to the same answer.
 * The shops arrive all at once and are only wrapped as a paged list to suit the list view. A tap
 * on a row opens the shop, handing over the figures already at hand.
 */
import { StyleSheet, View } from 'react-native';

import type { BuzAgentWallet } from '../../../api/account/agent';
import { readNumber, readRows, readText, type Numeric } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { Touchable } from '../../../components/base/Touchable';
import { Amount } from '../../../components/figures/Amount';
import { Avatar } from '../../../components/lists/Avatar';
import { PagedListView } from '../../../components/lists/PagedListView';
import { LoadableText } from '../../../components/page/LoadableText';
import { EmptyCard } from '../../../components/page/PageState';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { ListSkeleton } from '../../../components/page/Skeleton';
import { colors, space } from '../../../components/tokens';
import { useDataAsPagedList } from '../../../hooks/useDataAsPagedList';
import { useScreenSize } from '../../../hooks/useScreenSize';
import { formatDecimals } from '../../../services/formats/money';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { BalanceCard } from '../../common/BalanceCard';
import { shopAvatarUri } from '../../common/shopAvatarUri';
import { useOpenWithdrawal } from '../../common/useOpenWithdrawal';
import { formatOfflineProfitRatioPct } from '../shops/regionShops';
import { useAgentWallet } from '../useAgentWallet';

type ShopRevenue = NonNullable<BuzAgentWallet['shops']>[number];

/**
 * Shops are told apart by merchant id alone, so two rows with the same id would clash as list
 * keys.
 */
const keyOf = ({ merchant_id }: ShopRevenue) => readText(merchant_id);

/** The agent's balance, and the dividends from each shop. */
export function AgentWallet() {
  const wallet = useAgentWallet();
  // Also gives the length by which the last row is found, so it must be the same array that the
  // list shows.
  const shops = readRows(wallet.data?.shops);
  const list = useDataAsPagedList(wallet, shops);
  return (
    <Screen scroll={false} header={<ScreenHeader title="我的钱包" fallbackRoute="BuzMainTabs" />}>
      <PagedListView
        inCard
        list={list}
        keyOf={keyOf}
        renderItem={({ item, index }) => <ShopRevenueRow shop={item} isLast={index === shops.length - 1} />}
        ListHeaderComponent={
          wallet.isSignedOut ? undefined : (
            <View style={styles.head}>
              <AgentBalanceCard account={wallet.data && (wallet.data.account ?? {})} isLoading={wallet.isLoading} />
              <AppText kind="title" accessibilityRole="header">
                各店铺订单与分红汇总
              </AppText>
            </View>
          )
        }
        skeleton={<ListSkeleton />}
        empty={<EmptyCard icon="xdianpu" title="暂无店铺订单分红数据" />}
      />
    </Screen>
  );
}

/** Shows what the agent can withdraw. `account` is undefined until the wallet has loaded. */
function AgentBalanceCard({ account, isLoading }: { account: BuzAgentWallet['account']; isLoading: boolean }) {
  const withdraw = useOpenWithdrawal('agent', '当前无可提现金额');
  // Keeps "not loaded" apart from "nothing there": without an account the result is undefined,
  // while a loaded account that lacks the amount gives 0. This is why the caller passes an empty
  // object for a loaded wallet without an account.
  const amountOrZero = (amount: Numeric | null | undefined) => account && (amount ?? 0);
  // The card and the withdrawal get the same value, so what is checked is what the agent sees.
  const withdrawable = amountOrZero(account?.withdrawable_amount);
  // Missing and unreadable totals count as 0, and 0 hides the whole note once loading is over,
  // including the time of the update.
  const yearTotal = readNumber(account?.year_order_total) ?? 0;
  const updatedAt = readText(account?.stats_updated_at);

  // While the wallet loads, the note is there as a placeholder, since it isn't known yet whether
  // there is a total for the year.
  return (
    <BalanceCard
      icon="chart"
      title="可提现金额"
      balance={withdrawable}
      isLoading={isLoading}
      onWithdraw={() => withdraw(withdrawable)}
      note={
        (isLoading || yearTotal > 0) && (
          <LoadableText kind="small" letters={16} color="textSoft">
            {isLoading ? undefined : (
              <>
                本年累计 <Amount abbreviated size="xs" style={styles.small} value={yearTotal} />
                {updatedAt && ` · 统计更新 ${updatedAt}`}
              </>
            )}
          </LoadableText>
        )
      }
      totals={[
        { label: '历史总收益', value: amountOrZero(account?.total_earned_amount) },
        { label: '本月区域营业额', value: amountOrZero(account?.month_order_total) },
      ]}
    />
  );
}

/**
 * Two shades of "no figure" matter in this row: a missing revenue or rebate counts as 0, but one
 * that can't be read as a number stays null and is passed on like that.
 */
function ShopRevenueRow({ shop, isLast }: { shop: ShopRevenue; isLast: boolean }) {
  const navigation = useAppNavigation();
  const { isNarrow } = useScreenSize();
  const id = readText(shop.merchant_id);
  // A shop without a name goes by its id, here and on the page it opens.
  const name = readText(shop.name) || id;
  const ratio = readNumber(shop.offline_profit_ratio);
  const revenue = readNumber(shop.revenue ?? 0);
  const rebate = readNumber(shop.rebate ?? 0);
  // The rebate as a percentage of the revenue: 30 of 1200 gives 2.5. Without a positive revenue
  // there is no share, which avoids a division by zero, and the line is left out. Shares below
  // 0.01 are written as "0.00", such as 0.05 of 1000, which is 0.005%.
  const share = revenue && revenue > 0 && rebate !== null ? (rebate / revenue) * 100 : undefined;
  // Hands over the values as read above, so the shop's page can start from the same name, sales
  // and ratio as this row.
  const open = () =>
    navigation.navigate('AgentShopDetail', {
      shop: {
        id,
        source: 'merchant',
        name,
        salesAmount: revenue,
        offlineProfitRatio: ratio,
        avatar: shop.store_avatar,
      },
    });
  // Narrow screens get a smaller avatar and gap, which leaves more room for the name between
  // avatar and sums. The dividing line is left out below the last row.
  return (
    <Touchable pressEffect="background" style={[styles.shop, isNarrow && styles.narrow]} onPress={open}>
      <Avatar size={isNarrow ? 40 : 48} placeholder="xdianpu" uri={shopAvatarUri(shop.store_avatar)} />
      <View style={styles.words}>
        <AppText strong numberOfLines={2}>
          {name}
        </AppText>
        <AppText kind="small" color="textSoft">
          订单金额（累计）
        </AppText>
        <AppText kind="small" color="textSoft">
          线下积分比{' '}
          <AppText kind="small" strong>
            {formatOfflineProfitRatioPct(ratio)}
          </AppText>
        </AppText>
      </View>
      <View style={styles.sums}>
        <Amount abbreviated value={revenue} />
        <AppText kind="small" color="textSoft">
          分红 <Amount abbreviated size="xs" color="accentText" value={rebate} />
        </AppText>
        {share !== undefined && (
          <AppText kind="caption" color="textSoft">
            ({share < 0.01 ? '0.00' : formatDecimals(share, 2)}%)
          </AppText>
        )}
      </View>
      {!isLast && <View style={styles.rule} />}
    </Touchable>
  );
}

/**
 * `rule` is positioned absolutely, so it takes no part in the row's layout; its insets equal the
 * row's padding, which lines it up with the content.
 */
const styles = StyleSheet.create({
  head: { gap: space.xxl, paddingBottom: space.s },
  small: { fontSize: 13, lineHeight: 20 },
  shop: { flexDirection: 'row', alignItems: 'flex-start', gap: space.m, padding: space.l },
  narrow: { gap: space.s },
  words: { flex: 1 },
  sums: { alignItems: 'flex-end' },
  rule: { position: 'absolute', left: space.l, right: space.l, bottom: 0, height: 1, backgroundColor: colors.line },
});
