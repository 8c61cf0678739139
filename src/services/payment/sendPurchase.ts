import { nameDialogOrigin, type DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showAlert } from '../../platform/alerts/dialogs';
import { errorMessageOf } from '../../platform/errorMessageOf';
import { minus } from '../formats/money';
import { extractAlipayPayload, launchAlipayNativePay } from './alipay';
import {
  begunPayments,
  couponsOf,
  letGo,
  updatePayment,
  type BegunPayment,
  type CounterPayment,
} from './begunPayments';
import { closeUnpayable } from './closeOrder';
import { buildAppWechatPayMiniQuery } from './counterMiniQuery';
import { called, counterPayments, openPage } from './counterPayments';
import {
  attachAppPayBridgeToMiniQuery,
  isWechatMiniProgramLaunchSupported,
  launchWechatMiniProgramPay,
  WECHAT_MINI_PAGE_APP_BRIDGE_WECHAT_PAY,
} from './payMiniProgram';
import { requestPayment } from './requestPayment';

/** The cashier at which it was pressed. */
interface Till {
  origin: DialogOrigin;
  /** Whoever has gone back has called off what isn't taken yet. */
  isHere: () => boolean;
  /** As it stands in the amount field. */
  amountText: string;
  smsCode?: string;
}

/**
 * Pays what has been noted as leaving. What may be paid by then, or can be in the other app, goes on on its own page; of
 * all else people read why it failed, and false comes back.
 */
export async function sendPurchase(begun: BegunPayment, till: Till): Promise<boolean> {
  const { payment } = begun.thing;
  const isOnItsWay = await WAYS[payment.kind](begun, till).finally(() => letGo(begun));
  // Of an order that nobody will open Alipay with any more, people have their coupons back.
  void closeUnpayable(till.isHere() ? payment : undefined);
  return isOnItsWay;
}

const failed = (begun: BegunPayment, { origin }: Till, title: string, reason: string): false => {
  showAlert(nameDialogOrigin(called(begun), begun.requestId, origin), title, reason);
  return false;
};

async function payByCoupons(begun: BegunPayment, till: Till): Promise<boolean> {
  const { isHere, smsCode } = till;
  const { orderNo, isRefused, message, serverText } = await requestPayment(begun, smsCode);
  if (isRefused) return failed(begun, till, '支付失败', message || '支付失败，请重试');
  if (isHere()) openPage(begun, { orderNo, said: serverText });
  else void counterPayments.waitFor(begun);
  return true;
}

/** Said when nobody has better ones. */
interface Words {
  notCreated: string;
  notOpened: string;
}

/** Wholly, or after the coupons. Before it is open nothing can be paid: whatever fails until then is a plain failure. */
async function payByAlipay(begun: BegunPayment, till: Till, words: Words): Promise<boolean> {
  const { isHere, smsCode } = till;
  const fail = (reason: string) => failed(begun, till, '支付失败', reason);
  const { orderNo, outcomeUnknown, serverText, isGivenUp, message, data } = await requestPayment(begun, smsCode);
  if (!isHere()) return false;
  if (!orderNo && outcomeUnknown) return fail(serverText ?? '没有收到回应，请重试');
  if (!orderNo) return fail(`${message || words.notCreated}${isGivenUp ? '\n如果要付款，请再点一次。' : ''}`);
  const payload = extractAlipayPayload(data?.lianlian);
  if (!payload) {
    await updatePayment(begun, { stage: 'given up' });
    return fail('未获取到支付宝支付参数，请稍后重试');
  }
  const opened = { ...begun, thing: { ...begun.thing, orderNo, stage: 'open' as const } };
  try {
    await counterPayments.handOver(opened, () => launchAlipayNativePay(payload));
  } catch (error) {
    return fail(errorMessageOf(error, words.notOpened));
  }
  openPage(opened);
  return true;
}

/** The mini-program makes the order, and takes the coupons, too. */
async function payByWechat(begun: BegunPayment, till: Till): Promise<boolean> {
  const { isHere, amountText } = till;
  const callOff = async (): Promise<false> => begunPayments.remove(begun).then(() => false);
  const refuse = (title: string, reason: string) => {
    failed(begun, till, title, reason);
    return callOff();
  };
  if (!isWechatMiniProgramLaunchSupported()) {
    return refuse('提示', '当前无法拉起微信小程序（请确认已安装微信，且 APP 已正确接入微信开放平台）');
  }
  const { share, amount } = begun.thing.payment;
  const couponAmount = couponsOf(begun);
  const query = buildAppWechatPayMiniQuery({
    share,
    amountStr: amountText,
    payMode: couponAmount > 0 ? 'combined' : 'aggregate',
    couponAmount,
    channelAmount: minus(amount, couponAmount),
  });
  const bridge = await attachAppPayBridgeToMiniQuery(query);
  if (!bridge.ok) return refuse('无法跳转', bridge.message);
  if (!isHere()) return callOff();
  const opened = { ...begun, thing: { ...begun.thing, stage: 'open' as const } };
  const launch = () => launchWechatMiniProgramPay({ miniPagePath: WECHAT_MINI_PAGE_APP_BRIDGE_WECHAT_PAY, query });
  try {
    await counterPayments.handOver(opened, launch);
  } catch (error) {
    return refuse('跳转失败', errorMessageOf(error, '无法打开微信小程序'));
  }
  openPage(opened);
  return true;
}

const WAYS: Record<CounterPayment['kind'], typeof payByCoupons> = {
  coupon: payByCoupons,
  combined: (begun, till) =>
    payByAlipay(begun, till, { notCreated: '创建组合支付订单失败', notOpened: '组合支付失败，请稍后重试' }),
  aggregate: (begun, till) =>
    payByAlipay(begun, till, { notCreated: '创建支付宝订单失败', notOpened: '支付宝支付创建失败' }),
  wechat: payByWechat,
};
