import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { apiService } from '../../../api/ApiService';
import { presentAlert } from '../../../platform/alerts/alert';
import type { DialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showAlert } from '../../../platform/alerts/dialogs';
import { onForeground } from '../../../platform/device/foreground';
import { getUserErrorMessage } from '../../../platform/getUserErrorMessage';
import {
  canStarterPayGroupBuy,
  groupBuyHasReceiver,
  type GroupBuyOrder,
} from '../../../services/campaigns/groupBuyOrder';
import {
  checkOrderOpenOrShowReason,
  findOrPreparePayment,
  findUnconfirmedPayments,
  groupBuyPayments,
  handleGroupBuyWechatReturn,
} from '../../../services/campaigns/groupBuyPayments';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { useIsScreenVisible } from '../../../services/navigation/useIsScreenVisible';
import { extractAlipayPayload, launchAlipayNativePay } from '../../../services/payment/alipay';
import { isLianlianIpayCreateSuccess } from '../../../services/payment/lianlianOrder';
import {
  attachAppPayBridgeToMiniQuery,
  claimsToBePaid,
  isWechatMiniProgramLaunchSupported,
  launchWechatMiniProgramPay,
  useWeChatMiniProgramReturnWhileFocused,
  WECHAT_MP_SCENE_TALENT_GROUP_BUY,
  type MiniProgramQuery,
} from '../../../services/payment/payMiniProgram';
import type { GroupBuy } from './useGroupBuy';

const MINI_PAGE = 'packageActivity/pages/dr-group-buy-detail/index';

type PaymentMethod = 'wechat' | 'alipay';

/**
 * Lets the user pay for a group buy that they are starting.
 *
 * WeChat or Alipay may not report whether the payment was made. Until the result is known, the app asks the server each
 * time the user comes back, and before the next payment.
 */
export function usePayGroupBuy({ isParticipant, orderId, order, isPaymentPending, reload }: GroupBuy) {
  const navigation = useAppNavigation();
  const isScreenVisible = useIsScreenVisible();

  const [isCreating, setIsCreating] = useState(false);

  // Asks the server whether the order is paid. The user may have paid on another phone, and the app gets no message
  // about that.
  const checkPayment = useEffectEvent(async () => {
    if (isParticipant || !orderId) return;
    if (!(order && canStarterPayGroupBuy(order)) && (await findUnconfirmedPayments(orderId)).length === 0) return;
    const { status } = await groupBuyPayments.checkAndReport(
      await findOrPreparePayment({ id: orderId, title: order?.title ?? '' }),
    );
    if (status === 'paid' || status === 'closed') await reload();
  });
  const isOrderLoaded = order !== undefined;
  useEffect(() => {
    if (!isScreenVisible || !isOrderLoaded) return undefined;
    void checkPayment();
    return onForeground(() => void checkPayment());
  }, [isScreenVisible, isOrderLoaded]);

  const wasPaymentPending = useRef(false);
  const reloadGroup = useEffectEvent(reload);
  useEffect(() => {
    if (wasPaymentPending.current && !isPaymentPending) void reloadGroup();
    wasPaymentPending.current = isPaymentPending;
  }, [isPaymentPending]);

  useWeChatMiniProgramReturnWhileFocused((record) => {
    if (record.scene === WECHAT_MP_SCENE_TALENT_GROUP_BUY && !isParticipant && orderId)
      void handleGroupBuyWechatReturn(orderId, claimsToBePaid(record));
  });

  const payByWechat = async (origin: DialogOrigin, orderToPay: GroupBuyOrder) => {
    if (!isWechatMiniProgramLaunchSupported())
      return showAlert(
        origin,
        '提示',
        '当前微信 SDK 不支持拉起小程序。请手动打开「Lumora」微信小程序，达人 → 拼团 → 我的发起，打开订单完成支付。',
      );
    const query: MiniProgramQuery = new Map<string, string | number>([
      ['id', String(orderToPay.id)],
      ['from_app', 1],
      ['auto_wechat_pay', 1],
      ['return_to_app', 1],
    ]);
    const bridge = await attachAppPayBridgeToMiniQuery(query);
    if (!bridge.ok) return showAlert(origin, '无法跳转', bridge.message);
    if (!navigation.isFocused()) return;
    const launch = () => launchWechatMiniProgramPay({ miniPagePath: MINI_PAGE, query, miniProgramType: 0 });
    try {
      await groupBuyPayments.payInOtherApp(await findOrPreparePayment(orderToPay), launch, origin);
    } catch (error) {
      showAlert(origin, '跳转失败', getUserErrorMessage(error, '无法打开微信小程序'));
    }
  };

  const runGroupBuyAlipayPay = async (origin: DialogOrigin, orderToPay: GroupBuyOrder) => {
    const { success, message, data } = await apiService.createTalentGroupBuyPayOrder(orderToPay.id, 'alipay');
    const raw = data?.raw;
    if (!success || !isLianlianIpayCreateSuccess(raw)) {
      showAlert(origin, '创单失败', raw?.ret_msg || message || '支付创单失败');
      // The order may have been paid or closed on another device, so load it again.
      return reload();
    }
    const payload = extractAlipayPayload(raw);
    if (!payload) return showAlert(origin, '创单异常', '未解析到支付宝支付参数，请稍后重试');
    if (!navigation.isFocused()) return;
    try {
      await groupBuyPayments.payInOtherApp(
        await findOrPreparePayment(orderToPay),
        () => launchAlipayNativePay(payload),
        origin,
      );
    } catch (error) {
      showAlert(origin, '无法拉起支付宝', getUserErrorMessage(error, '请安装支付宝后重试'));
    }
  };

  return {
    /** Whether the payment is being prepared, and WeChat or Alipay is about to open. */
    isCreating,
    /** The caller must make sure that no other action on the order is running. */
    handlePayGroupBuy: async (origin: DialogOrigin) => {
      if (isParticipant) return;
      if (!order) return presentAlert('提示', '缺少订单信息');
      if (!groupBuyHasReceiver(order))
        return presentAlert('提示', '请先在下方「收货信息」中从收货地址列表选择收货地址，再支付。');
      if (!(await checkOrderOpenOrShowReason(origin, order))) return;
      if (!(await groupBuyPayments.checkEarlierPayments(origin, await findUnconfirmedPayments(order.id)))) return;
      const method = await choosePaymentMethod(origin);
      // Check again: the order may have been paid on another phone while the user was choosing.
      if (!method || !(await checkOrderOpenOrShowReason(origin, order))) return reload();
      setIsCreating(true);
      if (method === 'wechat') await payByWechat(origin, order);
      if (method === 'alipay') await runGroupBuyAlipayPay(origin, order);
      setIsCreating(false);
    },
  };
}

/** Lets the user choose between WeChat and Alipay. Returns undefined if the user cancels or has left the page. */
const choosePaymentMethod = ({ isPageVisible }: DialogOrigin) =>
  new Promise<PaymentMethod | undefined>((resolve) => {
    if (!isPageVisible()) return resolve(undefined);
    return presentAlert(
      '支付方式',
      '支付成功后拼团正式发起。微信支付将打开Lumora微信小程序，在同一账号下完成连连创单与付款（WECHAT_APPLET）；支付宝可在本 App 内直接拉起。',
      [
        { text: '取消', style: 'cancel', onPress: () => resolve(undefined) },
        { text: '微信支付', onPress: () => resolve('wechat') },
        { text: '支付宝', onPress: () => resolve('alipay') },
      ],
      { cancelable: true, isStillRelevant: isPageVisible, onDismiss: () => resolve(undefined) },
    );
  });
