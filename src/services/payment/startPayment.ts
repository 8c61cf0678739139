import { nameDialogOrigin, type DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showAlert } from '../../platform/alerts/dialogs';
import { getUserErrorMessage } from '../../platform/getUserErrorMessage';
import { subtractYuan } from '../formats/money';
import { extractAlipayPayload, launchAlipayNativePay } from './alipay';
import { closeAbandonedOrders } from './closeOrder';
import { buildAppWechatPayMiniQuery } from './counterMiniQuery';
import { counterPayments, describePayment, openResultPage } from './counterPayments';
import {
  attachAppPayBridgeToMiniQuery,
  isWechatMiniProgramLaunchSupported,
  launchWechatMiniProgramPay,
  WECHAT_MINI_PAGE_APP_BRIDGE_WECHAT_PAY,
} from './payMiniProgram';
import { sendStoredPayment } from './sendStoredPayment';
import {
  reservedCouponsOf,
  unconfirmedPayments,
  unmarkAsSending,
  type CounterPayment,
  type UnconfirmedPayment,
} from './unconfirmedPayments';

/** The cashier screen on which the user pressed the payment button. */
interface CashierContext {
  origin: DialogOrigin;
  /** If this returns false, the user has left the cashier, so Alipay or WeChat isn't opened any more. */
  isCashierVisible: () => boolean;
  /** The amount exactly as the user typed it. */
  amountText: string;
  smsCode?: string;
}

/**
 * Sends a payment that `saveAsSending` has stored, and opens Alipay or WeChat if needed.
 *
 * Returns true if the money was taken or still may be: the result page or a later dialog then shows the result. Returns
 * false if nothing was paid. A dialog says why, unless the user has left the cashier during a payment by Alipay.
 */
export async function startPayment(attempt: UnconfirmedPayment, cashier: CashierContext): Promise<boolean> {
  const { payment } = attempt.info;
  const isUnderWay = await PAY_BY_KIND[payment.kind](attempt, cashier).finally(() => unmarkAsSending(attempt));
  // If Alipay wasn't opened for the order, close it, so that its coupons are returned.
  if (!isUnderWay) void closeAbandonedOrders();
  return isUnderWay;
}

const showFailure = (attempt: UnconfirmedPayment, { origin }: CashierContext, title: string, reason: string): false => {
  showAlert(nameDialogOrigin(describePayment(attempt), attempt.requestId, origin), title, reason);
  return false;
};

async function payByCoupons(attempt: UnconfirmedPayment, cashier: CashierContext): Promise<boolean> {
  const { isCashierVisible, smsCode } = cashier;
  const { orderNo, isRefused, message, serverText } = await sendStoredPayment(attempt, smsCode);
  if (isRefused) return showFailure(attempt, cashier, '支付失败', message || '支付失败，请重试');
  if (isCashierVisible()) openResultPage(attempt, { orderNo, serverText });
  else void counterPayments.waitForResult(attempt);
  return true;
}

/** Shown if neither the server nor the phone gives a reason. */
interface FailureMessages {
  notCreated: string;
  notOpened: string;
}

/**
 * Takes the whole amount by Alipay, or the rest after the coupons. Nothing can be paid before Alipay opens, so an error
 * until then simply means that the payment failed.
 */
async function payByAlipay(
  attempt: UnconfirmedPayment,
  cashier: CashierContext,
  messages: FailureMessages,
): Promise<boolean> {
  const { isCashierVisible, smsCode } = cashier;
  const fail = (reason: string) => showFailure(attempt, cashier, '支付失败', reason);
  const { orderNo, outcomeUnknown, serverText, message, data } = await sendStoredPayment(attempt, smsCode);
  if (!isCashierVisible()) return false;
  if (!orderNo && outcomeUnknown) return fail(serverText ?? '没有收到回应，请重试');
  if (!orderNo) return fail(message || messages.notCreated);
  const payload = extractAlipayPayload(data?.lianlian);
  if (!payload) return fail('未获取到支付宝支付参数，请稍后重试');
  const opened = { ...attempt, info: { ...attempt.info, orderNo, stage: 'open' as const } };
  try {
    await counterPayments.payInOtherApp(opened, () => launchAlipayNativePay(payload));
  } catch (error) {
    return fail(getUserErrorMessage(error, messages.notOpened));
  }
  openResultPage(opened);
  return true;
}

/** Opens WeChat's mini-program, which creates the order and also takes the coupons. */
async function payByWechat(attempt: UnconfirmedPayment, cashier: CashierContext): Promise<boolean> {
  const { isCashierVisible, amountText } = cashier;
  const removePayment = async (): Promise<false> => unconfirmedPayments.remove(attempt).then(() => false);
  const refuse = (title: string, reason: string) => {
    showFailure(attempt, cashier, title, reason);
    return removePayment();
  };
  if (!isWechatMiniProgramLaunchSupported()) {
    return refuse('提示', '当前无法拉起微信小程序（请确认已安装微信，且 APP 已正确接入微信开放平台）');
  }
  const { share, amount } = attempt.info.payment;
  const couponAmount = reservedCouponsOf(attempt);
  const query = buildAppWechatPayMiniQuery({
    share,
    amountStr: amountText,
    payMode: couponAmount > 0 ? 'combined' : 'aggregate',
    couponAmount,
    channelAmount: subtractYuan(amount, couponAmount),
  });
  const bridge = await attachAppPayBridgeToMiniQuery(query);
  if (!bridge.ok) return refuse('无法跳转', bridge.message);
  if (!isCashierVisible()) return removePayment();
  const opened = { ...attempt, info: { ...attempt.info, stage: 'open' as const } };
  const launch = () => launchWechatMiniProgramPay({ miniPagePath: WECHAT_MINI_PAGE_APP_BRIDGE_WECHAT_PAY, query });
  try {
    await counterPayments.payInOtherApp(opened, launch);
  } catch (error) {
    return refuse('跳转失败', getUserErrorMessage(error, '无法打开微信小程序'));
  }
  openResultPage(opened);
  return true;
}

const PAY_BY_KIND: Record<CounterPayment['kind'], typeof payByCoupons> = {
  coupon: payByCoupons,
  combined: (attempt, cashier) =>
    payByAlipay(attempt, cashier, { notCreated: '创建组合支付订单失败', notOpened: '组合支付失败，请稍后重试' }),
  aggregate: (attempt, cashier) =>
    payByAlipay(attempt, cashier, { notCreated: '创建支付宝订单失败', notOpened: '支付宝支付创建失败' }),
  wechat: payByWechat,
};
