import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { showAlert } from '../../../platform/alerts/alert';
import { onForeground } from '../../../platform/device/foreground';
import { readAmount } from '../../../services/formats/money';
import { useInFront } from '../../../services/navigation/useInFront';
import { buildAppWechatPayMiniQuery, type WechatShare } from '../../../services/payment/counterMiniQuery';
import { findPayment } from '../../../services/payment/findPayment';
import {
  attachAppPayBridgeToMiniQuery,
  isWechatMiniProgramLaunchSupported,
  launchWechatMiniProgramPay,
  useWeChatMiniProgramReturnWhileFocused,
  WECHAT_MINI_PAGE_APP_BRIDGE_WECHAT_PAY,
  WECHAT_MP_SCENE_OFFLINE_CASHIER,
} from '../../../services/payment/payMiniProgram';
import {
  beginPayment,
  forgetPayment,
  handPaymentOver,
  type WechatPayment,
} from '../../../services/payment/unsettledPayments';
import { refreshConsumerAccount } from '../../../services/session/consumerAccount';
import type { ResultScreen } from './useResult';

/** Nobody pays longer than this. */
const WAIT_MS = 360_000;

/**
 * Payments that the mini-program in WeChat takes. It may come back with the order's number, or without a word: then
 * the consumer's orders tell whether there was a payment.
 */
export function useWechatPayment({ wasLeft, replaceByResult, showResult }: ResultScreen) {
  /** When WeChat was opened; undefined while nothing is waited for. */
  const [handedOverAt, setHandedOverAt] = useState<number>();
  const waitingSince = useRef<number>(undefined);
  const syncing = useRef(false);
  const handedOver = useRef<WechatPayment>(undefined);
  const focused = useInFront();

  const wait = (since?: number) => {
    waitingSince.current = since;
    setHandedOverAt(since);
  };

  const handOver = async (payment: WechatShare) => {
    if (!isWechatMiniProgramLaunchSupported()) {
      return showAlert('提示', '当前无法拉起微信小程序（请确认已安装微信，且 APP 已正确接入微信开放平台）');
    }
    const query = buildAppWechatPayMiniQuery(payment);
    const bridge = await attachAppPayBridgeToMiniQuery(query);
    if (!bridge.ok) return showAlert('无法跳转', bridge.message);
    if (wasLeft()) return;
    try {
      await launchWechatMiniProgramPay({ miniPagePath: WECHAT_MINI_PAGE_APP_BRIDGE_WECHAT_PAY, query });
      wait(Date.now());
      // WeChat may push the app out of the phone's memory, and whoever scans again must hear of this payment.
      handedOver.current = { kind: 'wechat', share: payment.share, amount: readAmount(payment.amountStr) };
      await handPaymentOver(handedOver.current);
    } catch (error) {
      showAlert('跳转失败', (error as Error).message || '无法打开微信小程序');
    }
  };

  const sync = async () => {
    const since = waitingSince.current;
    if (syncing.current || since === undefined) return;
    if (Date.now() - since > WAIT_MS) return wait();
    syncing.current = true;
    void refreshConsumerAccount();
    const isWaiting = () => !wasLeft() && waitingSince.current !== undefined;
    const { state, order } = await findPayment({ since, isWaiting });
    syncing.current = false;
    if (state !== 'paid') return;
    wait();
    if (handedOver.current) await forgetPayment(await beginPayment(handedOver.current));
    showResult({
      orderNo: String(order.orderNumber),
      merchantName: order.shopName,
      payMode: 'channel',
      amount: Number(order.amount),
      paidAt: order.createdAt,
    });
  };

  useWeChatMiniProgramReturnWhileFocused(({ scene, order_no, merchant_name }) => {
    const orderNo = String(order_no ?? '').trim();
    if (scene !== WECHAT_MP_SCENE_OFFLINE_CASHIER || !orderNo) return;
    if (handedOver.current) void handPaymentOver(handedOver.current, orderNo);
    replaceByResult({
      orderNo,
      merchantName: String(merchant_name ?? '').trim() || undefined,
      payMode: 'channel',
      amount: handedOver.current?.amount,
    });
    void refreshConsumerAccount();
  });

  const lookNow = useEffectEvent(() => void sync());
  useEffect(() => onForeground(lookNow), []);
  useEffect(() => {
    if (focused) lookNow();
  }, [focused]);

  const giveUp = useEffectEvent(() => wait());
  useEffect(() => {
    if (handedOverAt === undefined) return undefined;
    const timer = setTimeout(giveUp, WAIT_MS);
    return () => clearTimeout(timer);
  }, [handedOverAt]);

  return { handOver, waiting: handedOverAt !== undefined, sync: () => void sync() };
}
