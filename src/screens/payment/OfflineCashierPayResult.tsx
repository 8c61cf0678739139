import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { apiService } from '../../api/ApiService';
import { AppText } from '../../components/base/AppText';
import { Button } from '../../components/controls/Button';
import { Icon } from '../../components/icons/Icon';
import { Loading } from '../../components/page/PageState';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { colors, radius, space } from '../../components/tokens';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { useParams } from '../../services/navigation/useParams';
import { pollOfflinePayUntilSettled, type PayOutcome } from '../../services/payment/pollOfflinePay';
import { rememberResultShown } from '../../services/payment/shownResults';

const WORDS: Record<PayOutcome, { title: string; text: string }> = {
  success: { title: '支付成功', text: '感谢您的付款' },
  closed: { title: '订单已关闭', text: '该订单未支付成功或已关闭，如需付款请返回收银台重新发起' },
  timeout: { title: '支付结果确认中', text: '系统暂未收到支付成功通知，请稍后在订单中查看；若未扣款可重新支付' },
};

/** How a counter payment ended. Coupons are taken at once; what another app took is asked for until it is known. */
export function OfflineCashierPayResult() {
  const { orderNo = '', merchantName, payMode } = useParams('OfflineCashierPayResult');
  const navigation = useAppNavigation();
  const byCoupons = payMode === 'coupon_only';
  const [outcome, setOutcome] = useState<PayOutcome | undefined>(
    byCoupons ? (orderNo.trim() ? 'success' : 'timeout') : undefined,
  );

  const check = () =>
    void pollOfflinePayUntilSettled(orderNo, apiService.getOfflinePayStatus).then(({ outcome }) => setOutcome(outcome));
  const checkAgain = () => {
    setOutcome(undefined);
    check();
  };
  const begin = useEffectEvent(() => {
    rememberResultShown(orderNo);
    if (!byCoupons) check();
  });
  useEffect(() => begin(), []);

  useEffect(() => {
    // Going back from here must not lead to a cashier that is ready to take the same amount again.
    if (outcome === 'success') navigation.removeBelow('PayWithCoupon');
  }, [outcome, navigation]);

  const returnHome = () => navigation.popTo('MainTabs', { screen: 'Home' });

  return (
    <Screen
      header={
        <View style={styles.header}>
          <ScreenHeader clear color="onAccent" title="支付结果" onBack={returnHome} />
        </View>
      }
    >
      {outcome ? (
        <View style={styles.outcome}>
          <Icon
            name={outcome === 'success' ? 'xchenggong' : 'xbangzhuzhongxin'}
            color={outcome === 'success' ? 'success' : 'textFaint'}
            size={72}
            strokeWidth={1.5}
          />
          <AppText kind="heading" accessibilityRole="header">
            {WORDS[outcome].title}
          </AppText>
          <AppText color="textSoft" center>
            {outcome === 'success' && byCoupons ? '消费券已扣款成功' : WORDS[outcome].text}
          </AppText>
          {merchantName && <AppText color="textSoft">商家：{merchantName}</AppText>}
          {Boolean(orderNo) && (
            <AppText selectable kind="small" color="textSoft">
              订单号：{orderNo}
            </AppText>
          )}
          {outcome === 'timeout' && <Button label="重新查询" kind="ink" size="medium" onPress={checkAgain} />}
        </View>
      ) : (
        <View style={styles.outcome}>
          <Loading label="正在确认支付结果，请稍候…" />
        </View>
      )}
      <View style={styles.advert}>
        <AppText kind="small" color="textFaint">
          广告位
        </AppText>
        <AppText kind="caption" color="textFaint">
          此处预留给后续投放
        </AppText>
      </View>
      {outcome && <Button label="返回首页" onPress={returnHome} />}
    </Screen>
  );
}

const styles = StyleSheet.create({
  header: { backgroundColor: colors.accent },
  outcome: { minHeight: 300, alignItems: 'center', justifyContent: 'center', gap: space.m },
  advert: {
    height: 88,
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.xxs,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderColor: colors.line,
    borderRadius: radius.l,
  },
});
