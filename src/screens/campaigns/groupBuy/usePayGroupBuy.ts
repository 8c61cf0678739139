import { useEffect, useEffectEvent, useState } from 'react';

import { apiService } from '../../../api/ApiService';
import { showAlert } from '../../../platform/alerts/alert';
import { ask } from '../../../platform/alerts/ask';
import { onForeground } from '../../../platform/device/foreground';
import { groupBuyHasReceiver, isGroupBuyPayable } from '../../../services/campaigns/groupBuyOrder';
import {
  beginGroupBuyPayment,
  checkGroupBuyPayment,
  confirmReturnedPayment,
  followGroupBuyPayment,
  groupBuyPayments,
  hasOpenPayment,
  nothingIsPaid,
} from '../../../services/campaigns/groupBuyPayments';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { useInFront } from '../../../services/navigation/useInFront';
import { extractAlipayPayload, launchAlipayNativePay } from '../../../services/payment/alipay';
import { isLianlianIpayCreateSuccess } from '../../../services/payment/lianlianOrder';
import {
  attachAppPayBridgeToMiniQuery,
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
export function usePayGroupBuy({ asParticipant, orderId, order, reload }: GroupBuy) {
  const navigation = useAppNavigation();
  const inFront = useInFront();

  const [creating, setCreating] = useState(false);

  // It can be paid outside the app, too, and nobody tells.
  const lookAgain = useEffectEvent(async (alsoReload: boolean) => {
    const mayBePaid =
      !asParticipant && orderId && ((order && isGroupBuyPayable(order)) || (await hasOpenPayment(orderId)));
    const state = mayBePaid ? await checkGroupBuyPayment(orderId) : 'open';
    if (alsoReload && (state === 'open' || state === 'unknown')) await reload();
  });
  const isKnown = order !== undefined;
  useEffect(() => {
    if (!inFront || !isKnown) return undefined;
    void lookAgain(false);
    return onForeground(() => void lookAgain(true));
  }, [inFront, isKnown]);

  // The end of a payment has changed the order; after the wait for it, it may have.
  const catchUp = useEffectEvent(() => {
    if (!groupBuyPayments.of(orderId ?? 0).processing) void reload();
  });
  useEffect(() => groupBuyPayments.subscribe(catchUp), []);

  useWeChatMiniProgramReturnWhileFocused(({ scene, paid }) => {
    const isPaid = [true, 'true', 1, '1'].includes(paid ?? false);
    if (scene === WECHAT_MP_SCENE_TALENT_GROUP_BUY && isPaid && !asParticipant && orderId)
      void confirmReturnedPayment(orderId);
  });

  const payByWechat = async (id: number) => {
    if (!isWechatMiniProgramLaunchSupported())
      return showAlert(
        '提示',
        '当前微信 SDK 不支持拉起小程序。请手动打开「Lumora」微信小程序，达人 → 拼团 → 我的发起，打开订单完成支付。',
      );
    const query: MiniProgramQuery = new Map<string, string | number>([
      ['id', String(id)],
      ['from_app', 1],
      ['auto_wechat_pay', 1],
      ['return_to_app', 1],
    ]);
    const bridge = await attachAppPayBridgeToMiniQuery(query);
    if (!bridge.ok) return showAlert('无法跳转', bridge.message);
    if (!navigation.isFocused()) return;
    const wasNeverOpened = await beginGroupBuyPayment(id);
    try {
      await launchWechatMiniProgramPay({ miniPagePath: MINI_PAGE, query, miniProgramType: 0 });
    } catch (error) {
      await wasNeverOpened();
      showAlert('跳转失败', (error as Error).message || '无法打开微信小程序');
    }
  };

  const runGroupBuyAlipayPay = async (id: number) => {
    const { success, message, data } = await apiService.createTalentGroupBuyPayOrder(id, 'alipay');
    const raw = data?.raw;
    if (!success || !isLianlianIpayCreateSuccess(raw)) {
      showAlert('创单失败', raw?.ret_msg || message || '支付创单失败');
      // It may have been paid or closed elsewhere.
      return reload();
    }
    const payload = extractAlipayPayload(raw);
    if (!payload) return showAlert('创单异常', '未解析到支付宝支付参数，请稍后重试');
    if (!navigation.isFocused()) return;
    const wasNeverOpened = await beginGroupBuyPayment(id);
    try {
      await launchAlipayNativePay(payload);
    } catch (error) {
      await wasNeverOpened();
      return showAlert('无法拉起支付宝', (error as Error).message || '请安装支付宝后重试');
    }
    void followGroupBuyPayment(id);
  };

  return {
    /** Another app is about to be opened. */
    creating,
    /** One step at a time: the screen runs it among its other actions. */
    handlePayGroupBuy: async () => {
      if (asParticipant) return;
      if (!orderId) return showAlert('提示', '缺少订单信息');
      if (order && !groupBuyHasReceiver(order))
        return showAlert('提示', '请先在下方「收货信息」中从收货地址列表选择收货地址，再支付。');
      const isAnother = await hasOpenPayment(orderId);
      if (!(await nothingIsPaid(orderId)) || (isAnother && !(await mayPayOnceMore()))) return;
      const way = await chooseWay();
      setCreating(way !== undefined);
      if (way === 'wechat') await payByWechat(orderId);
      if (way === 'alipay') await runGroupBuyAlipayPay(orderId);
      setCreating(false);
    },
  };
}

/** Money may arrive long after it was paid. */
const mayPayOnceMore = () =>
  ask('上一笔支付尚未到账', '如果刚才已经付款，请稍后再回来查看，不要重复支付。', {
    yes: '继续支付',
    no: '稍后查看',
    doubtful: true,
  });

const chooseWay = () =>
  new Promise<Way | undefined>((resolve) =>
    showAlert(
      '支付方式',
      '支付成功后拼团正式发起。微信支付将打开Lumora微信小程序，在同一账号下完成连连创单与付款（WECHAT_APPLET）；支付宝可在本 App 内直接拉起。',
      [
        { text: '取消', style: 'cancel', onPress: () => resolve(undefined) },
        { text: '微信支付', onPress: () => resolve('wechat') },
        { text: '支付宝', onPress: () => resolve('alipay') },
      ],
      { cancelable: true, onDismiss: () => resolve(undefined) },
    ),
  );
