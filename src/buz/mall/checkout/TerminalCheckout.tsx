/*
 * Collects what a mall order needs, checks it on submission and hands it to useMallPayment. The
 * lines come from the navigation parameter or from the cart, until a recheck during the payment
 * replaces them. The product list, the total and the submitted purchase all use these same lines,
 * so the user sees the prices that are submitted. Payment runs in the hook, which also supplies
 * the order number shown here.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { ChoiceCard } from '../../../components/controls/ChoiceCard';
import { Icon } from '../../../components/icons/Icon';
import { DetailRow } from '../../../components/lists/DetailRow';
import { ListRow, Section } from '../../../components/lists/ListRow';
import { SignedOutState } from '../../../components/page/PageState';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { space } from '../../../components/tokens';
import { presentAlert } from '../../../platform/alerts/alert';
import { toDay } from '../../../services/formats/calendar';
import { formatTimeOfDay } from '../../../services/formats/clock';
import { getTotalPrice, type TerminalCartItem } from '../../../services/mall/terminalGoods';
import type { PaymentWay } from '../../../services/mall/terminalPurchase';
import { useParams } from '../../../services/navigation/useParams';
import { OrderCosts } from '../OrderCosts';
import { OrderedProducts } from '../OrderedProducts';
import { TotalBar } from '../TotalBar';
import { useMallPaymentsAndCheck } from '../useMallPaymentsAndCheck';
import { useMerchantCart } from '../useMerchantCart';
import { ReceiverChoice } from './ReceiverChoice';
import { useMallPayment } from './useMallPayment';
import { useReceiverChoice } from './useReceiverChoice';

/**
 * The constant assertion keeps each key a literal type, so that it can be passed to
 * setPaymentMethod as a PaymentWay.
 */
const PAYMENT_METHODS = [
  { key: 'wechat', label: '微信', icon: 'xweixin', color: 'wechat' },
  { key: 'alipay', label: '支付宝', icon: 'xzhifubaozhifu', color: 'alipay' },
] as const;

/** The checkout of the materials mall: the user chooses the receiver and the payment method, and pays. */
export function TerminalCheckout() {
  const params = useParams('TerminalCheckout');
  // The cart is asked for only if no items were passed, as they are when the user buys a product
  // directly.
  const { account, cart, merchantId } = useMerchantCart({ showsCart: !params.cartItems });
  const { busy } = useMallPaymentsAndCheck();
  // The initializer runs only on the first render, so the displayed order time doesn't move while
  // the page is open.
  const [openedAt] = useState(() => new Date());
  /** The items with their latest names and prices. Undefined unless something has changed since the page was opened. */
  const [recheckedItems, setRecheckedItems] = useState<TerminalCartItem[]>();
  const [paymentMethod, setPaymentMethod] = useState<PaymentWay>('alipay');
  const receiver = useReceiverChoice(account);
  // Rechecked items come first, as they carry the latest prices. An empty list also counts as a
  // value for ??, so passed items that are empty don't fall back to the cart.
  const lines = recheckedItems ?? params.cartItems ?? cart.cartItems;
  // If products have changed, the hook stops the payment and calls setRecheckedItems. The page
  // then shows the new lines, and the user has to submit again.
  const { orderNumber, pay } = useMallPayment(lines, setRecheckedItems);
  // Calculated from the current lines rather than read from the total parameter, so it follows a
  // recheck.
  const total = getTotalPrice(lines);

  const handleSubmitOrder = () => {
    const { source, receiver: to } = receiver;
    // A chosen source isn't enough: the name, phone and address must all be filled in too. This
    // check comes first, so a missing receiver is reported before a missing merchant or an empty
    // cart.
    if (!source || !to || !to.name || !to.phone || !to.address) {
      return presentAlert('提示', '请选择收货方式：使用店铺地址，或进入「收货地址」添加并选择一条地址。');
    }
    if (!merchantId) {
      // If the account has loaded but there is no merchant, the user is asked to sign in as one.
      // Otherwise the reason for the failed load is shown, or the receiver hint if there is none.
      return presentAlert('提示', account.data ? '请先登录商家账号' : (account.failure ?? receiver.hint));
    }
    if (lines.length === 0) return presentAlert('提示', '购物车为空');
    // The purchase holds the lines and receiver of this render, so later changes on the page don't
    // alter a payment in progress.
    return void pay({ merchantId, cartItems: lines, receiver: to, receiverSource: source }, paymentMethod);
  };

  // This return must stay below the hooks, because React needs the same hooks to run in the same
  // order on each render.
  if (account.isSignedOut) {
    return (
      <Screen header={<ScreenHeader title="确认订单" />}>
        <SignedOutState />
      </Screen>
    );
  }
  return (
    <Screen
      header={<ScreenHeader title="确认订单" />}
      footer={<TotalBar total={total} label="提交订单" busy={busy} onPress={handleSubmitOrder} />}
    >
      <Card unpadded style={styles.facts}>
        <DetailRow label="订单编号" value={orderNumber} />
        <DetailRow label="下单时间" value={`${toDay(openedAt).replaceAll('-', '/')} ${formatTimeOfDay(openedAt)}`} />
      </Card>
      <Section title="商品清单">
        {lines.length === 0 && <ListRow label="购物车为空" />}
        {lines.length > 0 && <OrderedProducts lines={lines.map((line) => ({ ...line, spec: line.specLabel }))} />}
      </Section>
      <Section hasNoCard title="收货信息">
        <ReceiverChoice {...receiver} />
      </Section>
      <Section hasNoCard title="支付方式">
        <View accessibilityRole="radiogroup" aria-label="支付方式" style={styles.part}>
          {PAYMENT_METHODS.map(({ key, label, icon, color }) => (
            <ChoiceCard
              onPage
              key={key}
              label={label}
              selected={key === paymentMethod}
              onPress={() => setPaymentMethod(key)}
            >
              <Icon name={icon} size={26} color={key === paymentMethod ? color : 'off'} />
              <AppText strong={key === paymentMethod}>{label}</AppText>
            </ChoiceCard>
          ))}
        </View>
      </Section>
      <OrderCosts total={total} />
    </Screen>
  );
}

const styles = StyleSheet.create({
  facts: { paddingVertical: space.xs },
  part: { gap: space.s },
});
