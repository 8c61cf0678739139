/*
 * Hands a begun payment to the WeChat mini-program and keeps track of the wait for it. `handOver`
 * builds the query, attaches the bridge to it and launches through `counterPayments`; only after a
 * successful launch is the payment kept in `handedOver` and `waiting` turned on. Later events are
 * matched against that ref: a return with an order number goes on to `awaitResult`, and a reported
 * end stops the waiting. A timeout and a press on `sync` cover the case that nothing comes back.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { showAlert } from '../../../platform/alerts/alert';
import { errorWords } from '../../../platform/errorWords';
import { minus } from '../../../services/formats/money';
import { couponsOf, updatePayment, type BegunPayment } from '../../../services/payment/begunPayments';
import { buildAppWechatPayMiniQuery } from '../../../services/payment/counterMiniQuery';
import { counterPayments } from '../../../services/payment/counterPayments';
import { ONE_VISIT_MS } from '../../../services/payment/outsidePayment';
import {
  attachAppPayBridgeToMiniQuery,
  isWechatMiniProgramLaunchSupported,
  launchWechatMiniProgramPay,
  useWeChatMiniProgramReturnWhileFocused,
  WECHAT_MINI_PAGE_APP_BRIDGE_WECHAT_PAY,
  WECHAT_MP_SCENE_OFFLINE_CASHIER,
} from '../../../services/payment/payMiniProgram';
import { refreshConsumerAccount } from '../../../services/session/consumerAccount';
import type { PresentPayment } from './usePresentPayment';

/**
 * Payments that the mini-program in WeChat takes. It may come back with the order's number, or without a word: then
 * the consumer's orders tell whether there was a payment.
 */
export function useWechatPayment({ isHere, awaitResult }: PresentPayment) {
  const [waiting, setWaiting] = useState(false);
  const [note, setNote] = useState('');
  // Giving up the wait doesn't empty this, so a mini-program that returns late still leads to the
  // result.
  const handedOver = useRef<BegunPayment>(undefined);

  /** True once WeChat is open. The amount goes there as it was typed. */
  const handOver = async (begun: BegunPayment, amountStr: string): Promise<boolean> => {
    // Its `false` is also the answer of `handOver`, so every refusal shows an alert and returns in
    // one step.
    const fail = (title: string, reason: string) => {
      showAlert(title, reason);
      return false;
    };
    if (!isWechatMiniProgramLaunchSupported()) {
      return fail('提示', '当前无法拉起微信小程序（请确认已安装微信，且 APP 已正确接入微信开放平台）');
    }
    const { share, amount } = begun.thing.payment;
    // With an amount of 100 and coupons worth 30, the mode is `combined` and 70 is left for the
    // channel. Without coupons the mode is `aggregate` and the channel takes the full 100.
    const couponAmount = couponsOf(begun);
    const payMode = couponAmount > 0 ? 'combined' : 'aggregate';
    const channelAmount = minus(amount, couponAmount);
    const query = buildAppWechatPayMiniQuery({ share, amountStr, payMode, couponAmount, channelAmount });
    const bridge = await attachAppPayBridgeToMiniQuery(query);
    if (!bridge.ok) return fail('无法跳转', bridge.message);
    // The user may have left while the bridge was being attached. WeChat must not open then, and
    // no alert is due.
    if (!isHere()) return false;
    const launch = () => launchWechatMiniProgramPay({ miniPagePath: WECHAT_MINI_PAGE_APP_BRIDGE_WECHAT_PAY, query });
    try {
      await counterPayments.handOver(begun, launch);
      setWaiting(true);
      setNote('');
      handedOver.current = begun;
      return true;
    } catch (error) {
      return fail('跳转失败', errorWords(error, '无法打开微信小程序'));
    }
  };

  useWeChatMiniProgramReturnWhileFocused(({ scene, order_no }) => {
    // A missing or blank number becomes an empty string, which the check below treats as a return
    // without news.
    const orderNo = String(order_no ?? '').trim();
    const begun = handedOver.current;
    if (scene !== WECHAT_MP_SCENE_OFFLINE_CASHIER || !orderNo || !begun) return;
    // Only the page that opens now knows how it ended.
    void updatePayment(begun, { orderNo });
    awaitResult(begun, orderNo);
    void refreshConsumerAccount();
  });

  useEffect(
    () =>
      counterPayments.onEnd(({ requestId }) => {
        // Other payments may end meanwhile, so only the end of the one handed over stops the
        // waiting.
        if (requestId === handedOver.current?.requestId) setWaiting(false);
      }),
    [],
  );
  const giveUp = useEffectEvent(() => setWaiting(false));
  useEffect(() => {
    if (!waiting) return undefined;
    const timer = setTimeout(giveUp, ONE_VISIT_MS);
    return () => clearTimeout(timer);
  }, [waiting]);

  return {
    handOver,
    waiting,
    /** What a press on `sync` has found: nothing yet. */
    note,
    sync: async () => {
      setNote('正在查询…');
      void refreshConsumerAccount();
      await counterPayments.lookAround();
      setNote('暂未查到这笔付款的结果。如果没有付款，可以直接重新付款。');
    },
  };
}
