import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { apiService } from '../../../api/ApiService';
import type { LianlianCreatedPayment } from '../../../api/base/lianlian';
import { meansNotFound, REQUEST_FAILED_MESSAGE, type ApiResult } from '../../../api/core/ApiResult';
import { trimmed } from '../../../api/core/fields';
import { BASE_API_HOST } from '../../../config/settings';
import type { DialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showAlert, showConfirm } from '../../../platform/alerts/dialogs';
import { getUserErrorMessage } from '../../../platform/getUserErrorMessage';
import { log } from '../../../platform/log';
import { getLianlianIpayDeviceInfo } from '../../../services/device/lianlianDevice';
import { createUnconfirmedRequest } from '../../../services/exactlyOnce/unconfirmed';
import { formatYuan, roundToCents } from '../../../services/formats/money';
import { recheckCartItems } from '../../../services/mall/recheckCartItems';
import { getTotalPrice, type TerminalCartItem } from '../../../services/mall/terminalGoods';
import { loadMallOrders } from '../../../services/mall/terminalOrder';
import {
  findOrCreateWechatPayment,
  handleMallWechatReturn,
  mallPayments,
  registerCheckout,
  runPaymentUnlessBusy,
} from '../../../services/mall/terminalPayment';
import {
  buildMallOrderIfValid,
  buildMerchantMallLianlianCreatePayParams,
  buildMiniProgramCheckoutQuery,
  createOrderNumber,
  haveCommonGoods,
  isSamePurchase,
  PAY_EXPIRE_MINUTES,
  type OptionalItemField,
  type PaymentWay,
  type TerminalPurchase,
} from '../../../services/mall/terminalPurchase';
import {
  unconfirmedMallPayments,
  type MallAlipayPayment,
  type MallPayment,
} from '../../../services/mall/unconfirmedMallPayments';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { extractAlipayPayload, launchAlipayNativePay } from '../../../services/payment/alipay';
import { isLianlianIpayCreateSuccess } from '../../../services/payment/lianlianOrder';
import {
  attachAppPayBridgeToMiniQuery,
  buildMiniProgramPath,
  isWechatMiniProgramLaunchSupported,
  launchWechatMiniProgramPay,
  useWeChatMiniProgramReturnWhileFocused,
  WECHAT_LAUNCH_MINIPROGRAM_PATH_MAX_LEN,
  WECHAT_MP_SCENE_BUZ_TERMINAL,
  type MiniProgramQuery,
} from '../../../services/payment/payMiniProgram';
import { readPaymentsOrShowReason } from '../../../services/payment/readPaymentsOrShowReason';
import { currentUserUuid } from '../../../services/session/userUuid';

const MINI_PROGRAM_PAGE = 'packageBuz/pages/terminal-checkout/index';

type AlipayPayment = MallPayment & { info: MallAlipayPayment };

/**
 * Pays for an order of the materials mall, by Alipay or WeChat.
 *
 * Before each payment, earlier payments are checked and the products are loaded again, so that nobody pays twice or
 * pays an outdated price.
 */
export function useMallPayment(lines: TerminalCartItem[], onItemsChanged: (lines: TerminalCartItem[]) => void) {
  const navigation = useAppNavigation();
  const [orderNumber, setOrderNumber] = useState(createOrderNumber);
  /** Whether the payment provider may already know this order number. It accepts each number only once. */
  const isNumberUsed = useRef(false);
  /**
   * Names of products that the user wants to buy although their stock is 0. The user is asked about each product only
   * once.
   */
  const acceptedWithoutStock = useRef<string[]>([]);

  // Removes the cart and the checkout from the history, so that the user can't go back and pay again.
  const goToOrders = useEffectEvent(() => {
    navigation.removeBelow('TerminalCart');
    navigation.removeBelow('TerminalCheckout');
    // If an old order list is open, it must be removed, too: it wouldn't show the new order.
    navigation.removeBelow('TerminalOrders');
    navigation.popTo('TerminalOrders');
  });
  useEffect(() => registerCheckout({ orderNumber, lines, goToOrders: () => goToOrders() }), [orderNumber, lines]);

  useWeChatMiniProgramReturnWhileFocused((record) => {
    if (record.scene === WECHAT_MP_SCENE_BUZ_TERMINAL) void handleMallWechatReturn(record);
  });

  /**
   * Returns whether the user may pay. Earlier unconfirmed payments for some of the same products are checked first, and
   * the user is asked if necessary.
   */
  const checkEarlierPayments = async (origin: DialogOrigin, purchase: TerminalPurchase, way: PaymentWay = 'wechat') => {
    const known = await readPaymentsOrShowReason(origin, unconfirmedMallPayments.list());
    if (!known) return false;
    return mallPayments.checkEarlierPayments(
      origin,
      known.filter(({ info }) => haveCommonGoods(info.purchase, purchase)),
      (payment) => way === 'alipay' && canReopenInAlipay(payment, purchase),
    );
  };

  const openAlipay = async (origin: DialogOrigin, payment: AlipayPayment) => {
    // Don't open Alipay if the user has left the page meanwhile.
    if (!navigation.isFocused()) return;
    try {
      await mallPayments.payInOtherApp(payment, () => launchAlipayNativePay(payment.info.link), origin);
    } catch (error) {
      log.warn('[TerminalCheckout] launchAlipayNativePay error', error);
      showAlert(origin, '无法拉起支付宝', getUserErrorMessage(error, '请安装支付宝后重试'));
    }
  };

  const payByAlipay = async (origin: DialogOrigin, purchase: TerminalPurchase, total: number) => {
    const number = isNumberUsed.current ? createOrderNumber() : orderNumber;
    setOrderNumber(number);
    const order = buildMallOrderIfValid(purchase, number)!;
    const payer = (await currentUserUuid()) || purchase.merchantId;
    const body = buildMerchantMallLianlianCreatePayParams({
      ...purchase,
      payerUserId: payer,
      txnSeqno: number,
      calculatedTotalYuan: total,
      selectedPayment: 'alipay',
      notifyUrl: `${BASE_API_HOST}/notify_for_merchant_shop`,
      device_info: await getLianlianIpayDeviceInfo(),
    });
    log.info('[TerminalCheckout][连连创单] 请求摘要', number, body.order_amount);
    const result = await apiService.createLianlianIpayOrder(body);
    const { success, data, outcomeUnknown } = result;
    const isCreated = success && isLianlianIpayCreateSuccess(data);
    isNumberUsed.current = isCreated || outcomeUnknown === true;
    // No message here: the user is already asked to sign in.
    if (result.requiresLogin) return;
    if (!data || !isCreated) {
      log.warn(`[TerminalCheckout][连连创单] 失败 ${number} ${data?.ret_code ?? ''}`, result);
      return showAlert(origin, '创单失败', getFailureMessage(result));
    }
    const link = extractAlipayPayload(data);
    if (!link) {
      log.warn(`[TerminalCheckout][连连创单] 无支付宝 payload ${number}`);
      return showAlert(
        origin,
        '创单异常',
        '未从连连返回中解析到支付宝支付串（payload）。\n\n控制台已打印完整 data，搜索：TerminalCheckout',
      );
    }
    const { ret_code, ret_msg, txn_seqno, platform_txno, order_amount } = data;
    const created = { ret_code, ret_msg, txn_seqno, platform_txno, order_amount };
    await openAlipay(
      origin,
      createUnconfirmedRequest({
        way: 'alipay' as const,
        orderNumber: number,
        purchase,
        total,
        payer,
        order,
        link,
        created,
      }),
    );
  };

  const payByWechat = async (origin: DialogOrigin, purchase: TerminalPurchase, total: number) => {
    const bridge: MiniProgramQuery = new Map();
    const buildFittingQuery = () =>
      [[], ['image'], ['image', 'specLabel']]
        .map(
          (without) => new Map([...buildMiniProgramCheckoutQuery(purchase, without as OptionalItemField[]), ...bridge]),
        )
        .find(
          (query) =>
            buildMiniProgramPath(MINI_PROGRAM_PAGE, query, true).length <= WECHAT_LAUNCH_MINIPROGRAM_PATH_MAX_LEN,
        );
    const showTooMuchData = () =>
      showAlert(
        origin,
        '提示',
        '当前购物车数据过大，无法通过跳转传递。请减少商品后再试，或在微信内打开Lumora小程序进入物料商城下单。',
      );
    if (!buildFittingQuery()) return showTooMuchData();
    const isSure = await showConfirm(
      origin,
      '微信支付',
      '将打开Lumora微信小程序确认订单页，请保持与 APP 同一账号登录，支付成功后返回 APP。',
      { yes: '打开小程序', no: '取消' },
    );
    if (!isSure || !(await checkEarlierPayments(origin, purchase))) return;
    const [isAsSeen, attached, before] = await Promise.all([
      checkItemsUnchanged(origin, purchase),
      attachAppPayBridgeToMiniQuery(bridge),
      loadMallOrders(purchase.merchantId),
    ]);
    if (!isAsSeen) return;
    if (!attached.ok) return showAlert(origin, '无法跳转', attached.message);
    // For a user who has never ordered anything, the server may respond that there is no data. The payment can continue
    // then.
    if (!before.data && !meansNotFound(before))
      return showAlert(origin, '无法跳转', before.message || REQUEST_FAILED_MESSAGE);
    const query = buildFittingQuery();
    if (!query) return showTooMuchData();
    if (!navigation.isFocused()) return;

    const ordersBefore = before.data?.map(({ id }) => id);
    const payment = await findOrCreateWechatPayment(purchase, { orderNumber, total, ordersBefore });
    const launch = () => launchWechatMiniProgramPay({ miniPagePath: MINI_PROGRAM_PAGE, query, isCompact: true });
    try {
      await mallPayments.payInOtherApp(payment, launch, origin);
    } catch (error) {
      showAlert(origin, '跳转失败', getUserErrorMessage(error, '无法打开微信小程序'));
    }
  };

  /**
   * Returns false if a product has changed or isn't available, and shows why. Also returns false if the user doesn't
   * want a product whose stock is 0.
   */
  const checkItemsUnchanged = async (origin: DialogOrigin, { cartItems, merchantId }: TerminalPurchase) => {
    const { data, message, requiresLogin } = await recheckCartItems(cartItems, merchantId);
    if (!data) {
      if (!requiresLogin) showAlert(origin, '提示', message || REQUEST_FAILED_MESSAGE);
      return false;
    }
    const { lines, changes, problems, namesWithoutStock } = data;
    if (changes.length + problems.length === 0) return confirmItemsWithoutStock(origin, namesWithoutStock);
    onItemsChanged(lines);
    const advice = problems.length > 0 ? '请返回修改后再提交。' : '请核对后重新提交。';
    showAlert(origin, '商品信息有变化', [...problems, ...changes, advice].join('\n'));
    return false;
  };

  const confirmItemsWithoutStock = async (origin: DialogOrigin, withoutStock: string[]) => {
    const names = [...new Set(withoutStock)].filter((name) => !acceptedWithoutStock.current.includes(name));
    if (names.length === 0) return true;
    const question = `${names.map((name) => `「${name}」`).join('、')}显示库存为 0，仍要购买？`;
    if (!(await showConfirm(origin, '提示', question, { yes: '继续购买', no: '取消' }))) return false;
    acceptedWithoutStock.current.push(...names);
    return true;
  };

  const pay = (purchase: TerminalPurchase, way: PaymentWay) =>
    runPaymentUnlessBusy(async (origin) => {
      if (way === 'wechat' && !isWechatMiniProgramLaunchSupported()) {
        return showAlert(
          origin,
          '提示',
          '当前环境无法拉起微信小程序。请使用「支付宝」在本页支付，或在微信内打开Lumora小程序进入物料商城结账。',
        );
      }
      if (!buildMallOrderIfValid(purchase, orderNumber)) {
        return showAlert(origin, '提示', '购物车数据异常，请返回购物车刷新后重试。');
      }
      if (
        !(await checkEarlierPayments(origin, purchase, way)) ||
        !(await checkItemsUnchanged(origin, purchase)) ||
        !navigation.isFocused()
      )
        return;

      const total = roundToCents(getTotalPrice(purchase.cartItems));
      if (way === 'wechat') return payByWechat(origin, purchase, total);
      const isSure = await showConfirm(origin, '确认订单', `支付方式：支付宝\n订单总额：${formatYuan(total)}`, {
        yes: '提交订单',
        no: '取消',
      });
      // Check again: while the dialog was open, an earlier payment may have succeeded, or a product may have sold out.
      if (
        !isSure ||
        !(await checkEarlierPayments(origin, purchase, way)) ||
        !(await checkItemsUnchanged(origin, purchase))
      )
        return;
      const same = (await unconfirmedMallPayments.list()).find((payment) => canReopenInAlipay(payment, purchase));
      if (!same) return payByAlipay(origin, purchase, total);
      isNumberUsed.current = true;
      setOrderNumber(same.info.orderNumber);
      await openAlipay(origin, same);
    });

  return { orderNumber, pay };
}

/** Two minutes less than the link is valid, so that the user has enough time to pay. */
const LINK_LIFETIME_MS = (PAY_EXPIRE_MINUTES - 2) * 60 * 1000;

/**
 * Whether the payment link of an earlier attempt can be opened again. This is safe, since Alipay charges each link only
 * once.
 */
const canReopenInAlipay = (payment: MallPayment, purchase: TerminalPurchase): payment is AlipayPayment =>
  payment.info.way === 'alipay' &&
  !payment.info.paid &&
  Date.now() - payment.begunAt < LINK_LIFETIME_MS &&
  isSamePurchase(payment.info.purchase, purchase);

function getFailureMessage({ data, message }: ApiResult<LianlianCreatedPayment>): string {
  const reason = trimmed(data?.ret_msg);
  const facts = [
    trimmed(data?.ret_code) && `ret_code：${data?.ret_code}`,
    reason && `ret_msg：${reason}`,
    trimmed(message) && trimmed(message) !== reason && `接口：${trimmed(message)}`,
  ].filter(Boolean);
  if (facts.length === 0) return '连连创单失败，请稍后重试。\n\n控制台搜索：TerminalCheckout';
  return `${facts.join('\n')}\n\n详细请求/响应已打印到 Metro / Xcode / Logcat 控制台，搜索：TerminalCheckout`;
}
