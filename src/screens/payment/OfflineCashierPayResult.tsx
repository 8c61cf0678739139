import { useEffect, useEffectEvent } from 'react';
import { StyleSheet, View } from 'react-native';

import { Appear } from '../../components/base/Appear';
import { AppText } from '../../components/base/AppText';
import { Gradient } from '../../components/base/Gradient';
import { Button } from '../../components/controls/Button';
import { TextLink } from '../../components/controls/TextLink';
import { Drawing } from '../../components/drawings/Drawing';
import { Money } from '../../components/figures/Money';
import { withSums } from '../../components/figures/withSums';
import { Icon } from '../../components/icons/Icon';
import { ColouredHeader } from '../../components/page/ColouredHeader';
import { Loading } from '../../components/page/PageState';
import { Screen } from '../../components/page/Screen';
import { SpokenNote } from '../../components/page/SpokenNote';
import { colors, radius, space } from '../../components/tokens';
import { useLatest } from '../../hooks/useLatest';
import { formatReceiptTime } from '../../services/formats/displayDate';
import { formatClock } from '../../services/formats/formatTime';
import { formatYuan } from '../../services/formats/money';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { useParams } from '../../services/navigation/useParams';
import { NAMELESS_SHOP, type BegunPayment } from '../../services/payment/begunPayments';
import { orderNumbered } from '../../services/payment/findPayment';
import type { PayOutcome } from '../../services/payment/pollOfflinePay';
import { PaymentProof } from './proof/PaymentProof';
import { usePaymentProof } from './proof/usePaymentProof';
import { usePayOutcome } from './usePayOutcome';

const WORDS: Record<PayOutcome, { title: string; text: string }> = {
  success: { title: '支付成功', text: '感谢您的付款' },
  closed: { title: '订单已关闭', text: '该订单未支付成功或已关闭，如需付款请返回收银台重新发起' },
  refunded: { title: '订单已退款', text: '该订单已付款，商家已退款，款项原路退回' },
  timeout: { title: '支付结果确认中', text: '系统暂未收到支付成功通知，请稍后在订单中查看；若未扣款可重新支付' },
};

/** How a payment at a counter ended. Coupons are taken at once; what another app took is asked for until it is known. */
export function OfflineCashierPayResult() {
  const params = useParams('OfflineCashierPayResult');
  const { merchantName, payMode, amount, begun, isEarlier } = params;
  const navigation = useAppNavigation();
  const proof = usePaymentProof(navigation.isFocused);
  const payment = usePayOutcome(params);
  const { outcome, orderNo, isLong, isGivenUp, busy, isChecking, note, settle, checkAgain, cancel, sendAgain } =
    payment;
  const byCoupons = payMode === 'coupon_only';
  const paid = outcome === 'success';
  const paidAt = useLatest(paid && orderNo ? { orderNo, begunAt: begun?.begunAt } : undefined, async (known) => {
    const { createdAt } = await orderNumbered(known.orderNo);
    return createdAt ?? (known.begunAt && new Date(known.begunAt).toISOString());
  });

  const returnHome = () => {
    settle();
    navigation.popTo('MainTabs', { screen: 'Home' });
  };
  /** Not to the cashier that has taken it, and is ready to do so again. */
  const leaveCounter = () => {
    settle();
    if (!isEarlier) navigation.removeBelow('PayWithCoupon');
    navigation.goBack();
  };

  /** Its answer was lost: whoever sends it again proves once more who they are. */
  const lost = byCoupons && (!outcome || outcome === 'timeout') ? begun : undefined;
  const onKnown = useEffectEvent(proof.cancel);
  useEffect(() => {
    // Nobody reads the result beneath a sheet that asks for the password.
    if (!lost) onKnown();
  }, [lost]);
  const cancelLink = begun && !byCoupons && <TextLink label="没有付款？取消支付" disabled={busy} onPress={cancel} />;
  const isOver = outcome === 'closed' || outcome === 'refunded';
  const mayPayAgain = begun && !paid && (lost || isGivenUp || isOver);
  const cashierButton = (mayPayAgain || (paid && isEarlier)) && (
    <Button label="返回收银台" kind="outline" size="medium" onPress={paid ? leaveCounter : navigation.goBack} />
  );

  return (
    <Screen
      ground="card"
      stepBack={paid ? leaveCounter : undefined}
      header={<ColouredHeader ground={colors.accent} title="支付结果" onBack={isEarlier ? leaveCounter : returnHome} />}
      footer={<Button label="返回首页" disabled={!outcome && !lost && !isLong} onPress={returnHome} />}
    >
      {paid && <Gradient name="success" style={styles.light} />}
      {outcome || lost ? (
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
              {WORDS[outcome ?? 'timeout'].title}
            </AppText>
          </View>
          {/* An amount that isn't paid would pass for one that is when the phone is held up at the till. */}
          {paid && amount !== undefined && <Money size="l" value={amount} style={styles.amount} />}
          {lost && note && <SpokenNote color="danger">{note}</SpokenNote>}
          <AppText color="textSoft" center>
            {lost ? withSums(lostWords(lost)) : paid && byCoupons ? '消费券已扣款成功' : WORDS[outcome!].text}
          </AppText>
          {lost && (
            <Button
              label="重试这笔付款"
              kind="ink"
              size="medium"
              busy={busy}
              style={styles.again}
              onPress={() => void proof.askFor(lost.thing.payment, sendAgain)}
            />
          )}
          <View style={styles.ways}>
            {(lost || outcome === 'timeout') && (
              <Button label="重新查询" kind="outline" size="medium" busy={isChecking} onPress={checkAgain} />
            )}
            {cashierButton}
          </View>
          {outcome === 'timeout' && cancelLink}
        </View>
      ) : (
        <View style={styles.outcome}>
          <Loading label="正在确认支付结果，请稍候…" />
          {isLong && cancelLink}
          {cashierButton}
        </View>
      )}
      {(merchantName || orderNo) && (
        <View style={styles.facts}>
          {merchantName && (
            <AppText kind="title" center>
              商家：{merchantName}
            </AppText>
          )}
          {(paid || !(outcome || lost)) && (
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
      <PaymentProof proof={proof} shop={merchantName ?? NAMELESS_SHOP} />
    </Screen>
  );
}

const lostWords = ({ begunAt, thing: { payment } }: BegunPayment) =>
  `${formatClock(begunAt / 1000)} 支付的 ${formatYuan(payment.amount)} 还没有结果，可能已经付款成功。重试不会重复扣款。`;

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
  ways: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', gap: space.s, marginTop: space.s },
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
