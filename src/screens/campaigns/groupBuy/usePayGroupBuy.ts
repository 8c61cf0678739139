import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { apiService } from '../../../api/ApiService';
import { presentAlert } from '../../../platform/alerts/alert';
import type { DialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showAlert } from '../../../platform/alerts/dialogs';
import { onForeground } from '../../../platform/device/foreground';
import { errorMessageOf } from '../../../platform/errorMessageOf';
import { groupBuyHasReceiver, isGroupBuyPayable, type GroupBuyOrder } from '../../../services/campaigns/groupBuyOrder';
import {
  begunFor,
  groupBuyPayments,
  hearFromWechat,
  nothingIsPaid,
  paymentOf,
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

type Way = 'wechat' | 'alipay';

/**
 * The payment with which a group begins. WeChat and Alipay may come back with word of it, without, or not at all: as long
 * as its end isn't known, the platform is asked whenever people come back, and before anything else is paid.
 */
export function usePayGroupBuy({ asParticipant, orderId, order, isAwaited, reload }: GroupBuy) {
  const navigation = useAppNavigation();
  const isScreenVisible = useIsScreenVisible();

  const [creating, setCreating] = useState(false);

  // It can be paid outside the app, too, and nobody tells.
  const lookAgain = useEffectEvent(async () => {
    if (asParticipant || !orderId) return;
    if (!(order && isGroupBuyPayable(order)) && (await begunFor(orderId)).length === 0) return;
    const { status } = await groupBuyPayments.checkAndReport(
      await paymentOf({ id: orderId, title: order?.title ?? '' }),
    );
    if (status === 'paid' || status === 'closed') await reload();
  });
  const isKnown = order !== undefined;
  useEffect(() => {
    if (!isScreenVisible || !isKnown) return undefined;
    void lookAgain();
    return onForeground(() => void lookAgain());
  }, [isScreenVisible, isKnown]);

  const wasAwaited = useRef(false);
  const catchUp = useEffectEvent(reload);
  useEffect(() => {
    if (wasAwaited.current && !isAwaited) void catchUp();
    wasAwaited.current = isAwaited;
  }, [isAwaited]);

  useWeChatMiniProgramReturnWhileFocused((record) => {
    if (record.scene === WECHAT_MP_SCENE_TALENT_GROUP_BUY && !asParticipant && orderId)
      void hearFromWechat(orderId, claimsToBePaid(record));
  });

  const payByWechat = async (origin: DialogOrigin, paid: GroupBuyOrder) => {
    if (!isWechatMiniProgramLaunchSupported())
      return showAlert(
        origin,
        '提示',
        '当前微信 SDK 不支持拉起小程序。请手动打开「Lumora」微信小程序，达人 → 拼团 → 我的发起，打开订单完成支付。',
      );
    const query: MiniProgramQuery = new Map<string, string | number>([
      ['id', String(paid.id)],
      ['from_app', 1],
      ['auto_wechat_pay', 1],
      ['return_to_app', 1],
    ]);
    const bridge = await attachAppPayBridgeToMiniQuery(query);
    if (!bridge.ok) return showAlert(origin, '无法跳转', bridge.message);
    if (!navigation.isFocused()) return;
    const launch = () => launchWechatMiniProgramPay({ miniPagePath: MINI_PAGE, query, miniProgramType: 0 });
    try {
      await groupBuyPayments.payInOtherApp(await paymentOf(paid), launch, origin);
    } catch (error) {
      showAlert(origin, '跳转失败', errorMessageOf(error, '无法打开微信小程序'));
    }
  };

  const runGroupBuyAlipayPay = async (origin: DialogOrigin, paid: GroupBuyOrder) => {
    const { success, message, data } = await apiService.createTalentGroupBuyPayOrder(paid.id, 'alipay');
    const raw = data?.raw;
    if (!success || !isLianlianIpayCreateSuccess(raw)) {
      showAlert(origin, '创单失败', raw?.ret_msg || message || '支付创单失败');
      // It may have been paid or closed elsewhere.
      return reload();
    }
    const payload = extractAlipayPayload(raw);
    if (!payload) return showAlert(origin, '创单异常', '未解析到支付宝支付参数，请稍后重试');
    if (!navigation.isFocused()) return;
    try {
      await groupBuyPayments.payInOtherApp(await paymentOf(paid), () => launchAlipayNativePay(payload), origin);
    } catch (error) {
      showAlert(origin, '无法拉起支付宝', errorMessageOf(error, '请安装支付宝后重试'));
    }
  };

  return {
    /** Another app is about to be opened. */
    creating,
    /** One step at a time: the screen runs it among its other actions. */
    handlePayGroupBuy: async (origin: DialogOrigin) => {
      if (asParticipant) return;
      if (!order) return presentAlert('提示', '缺少订单信息');
      if (!groupBuyHasReceiver(order))
        return presentAlert('提示', '请先在下方「收货信息」中从收货地址列表选择收货地址，再支付。');
      if (!(await nothingIsPaid(origin, order))) return;
      if (!(await groupBuyPayments.checkEarlierPayments(origin, await begunFor(order.id)))) return;
      const way = await chooseWay(origin);
      // It may have been paid on another phone while they were choosing.
      if (!way || !(await nothingIsPaid(origin, order))) return reload();
      setCreating(true);
      if (way === 'wechat') await payByWechat(origin, order);
      if (way === 'alipay') await runGroupBuyAlipayPay(origin, order);
      setCreating(false);
    },
  };
}

/** Whoever has left the group meanwhile isn't asked. */
const chooseWay = ({ isPageVisible }: DialogOrigin) =>
  new Promise<Way | undefined>((resolve) => {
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
