import { useEffect, useEffectEvent } from 'react';
import { StyleSheet, View } from 'react-native';

import { Appear } from '../../components/base/Appear';
import { AppText } from '../../components/base/AppText';
import { Gradient } from '../../components/base/Gradient';
import { Button } from '../../components/controls/Button';
import { TextLink } from '../../components/controls/TextLink';
import { Drawing } from '../../components/drawings/Drawing';
import { Money } from '../../components/figures/Money';
import { Icon } from '../../components/icons/Icon';
import { ColouredHeader } from '../../components/page/ColouredHeader';
import { Loading } from '../../components/page/PageState';
import { Screen } from '../../components/page/Screen';
import { colors, radius, space } from '../../components/tokens';
import { useLatest } from '../../hooks/useLatest';
import { isInFront, onForeground } from '../../platform/device/foreground';
import { formatReceiptTime } from '../../services/formats/displayDate';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { useInFront } from '../../services/navigation/useInFront';
import { useParams } from '../../services/navigation/useParams';
import { settleOrder } from '../../services/payment/counterPayments';
import { orderNumbered } from '../../services/payment/findPayment';
import type { PayOutcome } from '../../services/payment/pollOfflinePay';
import { usePayOutcome } from './usePayOutcome';

const WORDS: Record<PayOutcome, { title: string; text: string }> = {
  success: { title: '支付成功', text: '感谢您的付款' },
  closed: { title: '订单已关闭', text: '该订单未支付成功或已关闭，如需付款请返回收银台重新发起' },
  refunded: { title: '订单已退款', text: '该订单已付款，商家已退款，款项原路退回' },
  timeout: { title: '支付结果确认中', text: '系统暂未收到支付成功通知，请稍后在订单中查看；若未扣款可重新支付' },
};

/** What comes up while people are on their way to another page isn't read. */
const READING_MS = 2000;

/** How a counter payment ended. Coupons are taken at once; what another app took is asked for until it is known. */
export function OfflineCashierPayResult() {
  const params = useParams('OfflineCashierPayResult');
  const { orderNo = '', merchantName, payMode, amount, at, isPaid, cashierIsAt } = params;
  const navigation = useAppNavigation();
  const byCoupons = payMode === 'coupon_only';
  const { outcome, isLong, checkAgain, isAsking, cancel } = usePayOutcome(
    orderNo,
    isPaid ? 'success' : byCoupons ? (orderNo.trim() ? 'success' : 'timeout') : undefined,
  );
  const paid = outcome === 'success';
  const paidAt = useLatest(paid ? { orderNo, at } : undefined, async (known) => {
    const { createdAt } = await orderNumbered(known.orderNo);
    return createdAt ?? known.at;
  });

  const inFront = useInFront();
  const isReadable = inFront && !isAsking && outcome !== undefined && outcome !== 'timeout';
  /** Until people have read how it ended, the cashier goes on asking, and reminds them. */
  const settle = () => {
    if (isReadable && isInFront()) void settleOrder(orderNo);
  };
  const onRead = useEffectEvent(settle);
  useEffect(() => {
    if (!isReadable) return undefined;
    let timer = setTimeout(() => onRead(), READING_MS);
    const stopListening = onForeground(() => {
      clearTimeout(timer);
      timer = setTimeout(() => onRead(), READING_MS);
    });
    return () => {
      clearTimeout(timer);
      stopListening();
    };
  }, [isReadable]);

  const returnHome = () => {
    settle();
    navigation.popTo('MainTabs', { screen: 'Home' });
  };
  /** People have only looked at it: what they were about to pay next is there as it was. */
  const isFormer = cashierIsAt === 'the next payment';
  const mayReturn = isFormer || (cashierIsAt && (outcome === 'closed' || outcome === 'refunded'));
  /** Not to a cashier that is ready to take the same amount again. */
  const leaveCounter = () => {
    settle();
    navigation.removeBelow('PayWithCoupon');
    navigation.goBack();
  };

  const cancelLink = <TextLink label="没有付款？取消支付" disabled={isAsking} onPress={cancel} />;

  return (
    <Screen
      ground="card"
      stepBack={paid && !isFormer ? leaveCounter : undefined}
      header={
        <ColouredHeader ground={colors.accent} title="支付结果" onBack={isFormer ? navigation.goBack : returnHome} />
      }
      footer={<Button label="返回首页" disabled={!outcome && !isLong} onPress={returnHome} />}
    >
      {paid && <Gradient name="success" style={styles.light} />}
      {outcome ? (
        <View style={styles.outcome}>
          <View style={styles.drawing}>
            <Appear key={outcome} rise={24} durationMs={600}>
              <Drawing scene={paid ? 'rising' : 'puzzled'} width={248} />
            </Appear>
          </View>
          <View style={styles.title}>
            {paid ? (
              <View style={styles.tick}>
                <Icon name="check" size={16} color="card" strokeWidth={3} />
              </View>
            ) : (
              <Icon name="xbangzhuzhongxin" size={24} color="textFaint" />
            )}
            <AppText kind="heading" accessibilityRole="header">
              {WORDS[outcome].title}
            </AppText>
          </View>
          {/* An amount that isn't paid would pass for one that is when the phone is held up at the till. */}
          {paid && amount !== undefined && <Money size="l" value={amount} style={styles.amount} />}
          <AppText color="textSoft" center>
            {paid && byCoupons ? '消费券已扣款成功' : WORDS[outcome].text}
          </AppText>
          {outcome === 'timeout' && (
            <Button label="重新查询" kind="outline" size="medium" style={styles.again} onPress={checkAgain} />
          )}
          {outcome === 'timeout' && !byCoupons && cancelLink}
          {mayReturn && (
            <Button label="返回收银台" kind="outline" size="medium" style={styles.again} onPress={navigation.goBack} />
          )}
        </View>
      ) : (
        <View style={styles.outcome}>
          <Loading label="正在确认支付结果，请稍候…" />
          {isLong && cancelLink}
        </View>
      )}
      {(merchantName || orderNo) && (
        <View style={styles.facts}>
          {merchantName && (
            <AppText kind="title" center>
              商家：{merchantName}
            </AppText>
          )}
          {(paid || !outcome) && (
            <AppText kind="lead">{paid && paidAt.latest ? formatReceiptTime(paidAt.latest) : '\u00a0'}</AppText>
          )}
          {Boolean(orderNo) && (
            <AppText selectable kind="small" color="textSoft" center>
              订单号：{orderNo}
            </AppText>
          )}
        </View>
      )}
      <View style={styles.advert}>
        <AppText kind="small" color="textSoft">
          广告位
        </AppText>
        <AppText kind="caption" color="textFaint">
          此处预留给后续投放
        </AppText>
      </View>
    </Screen>
  );
}

const styles = StyleSheet.create({
  light: { position: 'absolute', top: 0, left: 0, right: 0, height: 340 },
  outcome: { flexGrow: 1, alignItems: 'center', gap: space.xs },
  drawing: { flexGrow: 1, justifyContent: 'center' },
  title: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  tick: {
    width: 24,
    height: 24,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.full,
    backgroundColor: colors.success,
  },
  amount: { marginTop: space.xs },
  again: { marginTop: space.m },
  facts: {
    alignItems: 'center',
    gap: space.xs,
    padding: space.l,
    borderRadius: radius.l,
    backgroundColor: colors.background,
  },
  advert: {
    minHeight: 48,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignContent: 'center',
    alignItems: 'center',
    justifyContent: 'center',
    columnGap: space.s,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderColor: colors.idle,
    borderRadius: radius.l,
  },
});
