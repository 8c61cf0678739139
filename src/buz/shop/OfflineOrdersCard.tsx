/*
 * Draws the shop's card for payments at the counter: today's amount and number of orders, the
 * points percentage, and links to the order list, the points setting and the payment code. The
 * figures come from two separately loaded sources, today and settings, so one can be shown while
 * the other is still loading. Missing data stays undefined and doesn't become 0, so an unloaded
 * figure can't pass for a day without orders. The link to the points setting may first have to
 * wait for the settings.
 */
import { StyleSheet, View } from 'react-native';

import type { ShopOrderStats } from '../../api/account/shopOrders';
import { readNumber } from '../../api/core/fields';
import { AppText } from '../../components/base/AppText';
import { Card } from '../../components/base/Card';
import { Spinner } from '../../components/base/Spinner';
import { TextLink } from '../../components/controls/TextLink';
import { Amount } from '../../components/figures/Amount';
import { Icon } from '../../components/icons/Icon';
import { colors, FILL_ROW, space } from '../../components/tokens';
import { useOneAtATime } from '../../hooks/useOneAtATime';
import type { ScreenData } from '../../hooks/useScreenData';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { getPointsPercent, getPointsSettingRouteParams, type useShopSettings } from '../common/useShopSettings';

interface Props {
  today: ScreenData<ShopOrderStats['today']>;
  settings: ReturnType<typeof useShopSettings>;
}

/** Today's payments at the counter, and the share that customers get back as points. */
export function OfflineOrdersCard({ today, settings }: Props) {
  const navigation = useAppNavigation();
  // Has three cases: undefined while there are no settings, null if the percentage hasn't been
  // filled in, and otherwise a number. The order list link tests for the type number and not for
  // truthiness, so that a percentage of 0 is passed on too.
  const points = settings.data && getPointsPercent(settings.data);
  /** Values that the server leaves out are 0. */
  const getTodayValue = (field: 'orderAmount' | 'orderCount') => today.data && (readNumber(today.data[field]) ?? 0);
  // Busy while changePoints waits for the settings, which is when the spinner appears beside its
  // link.
  const { busy, run } = useOneAtATime();
  const changePoints = () =>
    run(async (origin) => {
      // Uses the returned settings and not settings.data, because this closure still holds the
      // value from the render in which the link was pressed.
      const known = await settings.ensureLoaded({ ...origin, actionName: '线下订单积分比' });
      // The user may have left during the wait, and opening the points page then would pull them
      // away from where they are.
      if (known && origin.isPageVisible())
        navigation.navigate('ShopOfflineProfitSetting', getPointsSettingRouteParams(known));
    });

  return (
    <Card style={styles.card}>
      <View style={styles.ends}>
        <AppText kind="title" accessibilityRole="header">
          店铺线下订单
        </AppText>
        <TextLink
          hasArrow
          label="全部订单"
          onPress={() =>
            navigation.navigate('ShopOfflineOrders', typeof points === 'number' ? { profitRatio: points } : undefined)
          }
        />
      </View>
      <View style={styles.today}>
        <View>
          <AppText kind="small" color="textSoft">
            今日订单金额
          </AppText>
          <Amount size="l" isLoading={today.isLoading} value={getTodayValue('orderAmount')} />
        </View>
        <View>
          <AppText kind="small" color="textSoft">
            今日订单数量
          </AppText>
          <Amount size="m" unit="笔" isLoading={today.isLoading} value={getTodayValue('orderCount')} />
        </View>
      </View>
      <View style={[styles.ends, styles.row]}>
        <View style={styles.words}>
          <View style={styles.points}>
            <AppText>线下的订单积分比</AppText>
            {points === null ? (
              <AppText strong>未填写</AppText>
            ) : (
              <Amount unit="%" isLoading={settings.isLoading} value={points} />
            )}
          </View>
          <AppText kind="small" color="textSoft">
            一年只能更改3次
          </AppText>
        </View>
        {busy && <Spinner />}
        <TextLink hasArrow label="去修改" aria-busy={busy} onPress={() => void changePoints()} />
      </View>
      <View style={[styles.ends, styles.row, styles.wraps]}>
        <Icon name="xerweima" size={22} />
        <AppText style={styles.words}>专属收款码</AppText>
        <TextLink hasArrow label="查看收款码" onPress={() => navigation.navigate('ShopPaymentCode')} />
      </View>
    </Card>
  );
}

/**
 * Where a row combines several of these styles, the later one wins: ends sets a minimum height of
 * 34, but row comes after it and raises this to 60. Only the payment code row also has wraps, so
 * its link can move to a second line if space is short.
 */
const styles = StyleSheet.create({
  card: { paddingVertical: space.m },
  ends: { minHeight: 34, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: space.s },
  // If the amount and the number of orders don't fit side by side, the number is below the amount.
  today: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'flex-end',
    justifyContent: 'space-between',
    gap: space.m,
    paddingTop: space.s,
    paddingBottom: space.l,
  },
  row: { minHeight: 60, borderTopWidth: 1, borderTopColor: colors.line },
  wraps: { flexWrap: 'wrap', alignContent: 'center' },
  words: { ...FILL_ROW, flexBasis: 76 },
  points: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: space.s },
});
