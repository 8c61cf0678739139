/*
 * Builds the shop management page out of four separately loaded parts: account, settings, today's
 * counter payments and dividend pools. The account decides whether there is content at all,
 * because the cards are drawn by a function that receives the loaded shop. The other parts go to
 * their cards as whole ScreenData values. Pulling down and retrying share one `reload`, which
 * covers all four.
 */
import { StyleSheet, View } from 'react-native';

import { apiService } from '../../api/ApiService';
import { AppText } from '../../components/base/AppText';
import { Touchable } from '../../components/base/Touchable';
import { Icon } from '../../components/icons/Icon';
import { LoadableContent } from '../../components/page/LoadableContent';
import { PullToRefresh } from '../../components/page/PullToRefresh';
import { Screen } from '../../components/page/Screen';
import { CardsSkeleton } from '../../components/page/Skeleton';
import { TabHeader } from '../../components/page/TabHeader';
import { colors, radius, space } from '../../components/tokens';
import { DividendFreezeWarning } from '../../domains/money/DividendFreezeWarning';
import { useDividendPools } from '../../domains/money/useDividendPools';
import { useTodayInChina } from '../../hooks/useNow';
import { useOneAtATime } from '../../hooks/useOneAtATime';
import { useScreenData } from '../../hooks/useScreenData';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { useMerchantAccount } from '../common/useMerchantAccount';
import { useShopSettings } from '../common/useShopSettings';
import { OfflineOrdersCard } from './OfflineOrdersCard';
import { OwnShopCard } from './OwnShopCard';
import { RegionDividendPool } from './RegionDividendPool';
import { useShopOpenSwitch } from './useShopOpenSwitch';

/** An overview of the shop: its opening status, today's payments and the dividend pool. */
export function ShopManage() {
  const navigation = useAppNavigation();
  const account = useMerchantAccount();
  const settings = useShopSettings();
  // The request takes no date. The day in China is given only as the wanted value, which ties the
  // numbers to one day. An empty answer counts as zero payments.
  const today = useScreenData({ today: useTodayInChina() }, () => apiService.getBuzOfflineOrdersTodayStats(), {
    whenEmpty: { orderAmount: 0, orderCount: 0 },
  });
  const pools = useDividendPools('merchant');
  // `busy` drives the refresh indicator, and each pull goes through `run`.
  const { busy: refreshing, run } = useOneAtATime();
  const openStatus = useShopOpenSwitch(account, settings);
  // The order matters for errors: the first part with a failure supplies the message, so the
  // account's comes before the others.
  const parts = [account, settings, today, pools];
  // All four requests start together, and the promise resolves only when the slowest is done. The
  // `void` drops the array of results.
  const reload = async () => void (await Promise.all(parts.map((each) => each.reload())));
  // Show only one error: if one request fails, the others usually fail, too.
  const failure = account.data ? parts.find((each) => each.failure)?.failure : account.failure;

  // `failure` and `reload` must come after the spread, because they replace the account's own.
  // That way a failed settings request is reported here too, and a retry repeats everything. Until
  // the account has data, only its own failure counts.
  return (
    <Screen
      header={<TabHeader title="店铺管理" />}
      refreshControl={<PullToRefresh refreshing={refreshing} onRefresh={() => void run(reload)} />}
    >
      <LoadableContent screenData={{ ...account, failure, reload }} skeleton={<CardsSkeleton />}>
        {(shop) => (
          <>
            <OwnShopCard shop={shop} openStatus={openStatus} />
            <OfflineOrdersCard today={today} settings={settings} />
            <RegionDividendPool pools={pools} />
            <DividendFreezeWarning />
            <Touchable
              accessibilityLabel="查看分红消费券"
              pressEffect="shrink"
              style={styles.coupons}
              onPress={() => navigation.navigate('Coupon')}
            >
              <Icon name="xxiaofeiquan" size={28} />
              <View style={styles.words}>
                <AppText strong>查看分红消费券</AppText>
                <AppText kind="small" color="textSoft">
                  商家池兑付已计入您的用户消费券，点此查看流水与余额
                </AppText>
              </View>
              <Icon name="xyoujiantou" size={18} color="textSoft" />
            </Touchable>
          </>
        )}
      </LoadableContent>
    </Screen>
  );
}

/**
 * `words` takes all the width between the two icons, which keeps the arrow at the right edge.
 */
const styles = StyleSheet.create({
  coupons: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    padding: space.l,
    borderRadius: radius.l,
    backgroundColor: colors.ticket,
  },
  words: { flex: 1 },
});
