import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { showAlert } from '../../../platform/alerts/alert';
import { onForeground } from '../../../platform/device/foreground';
import { readAmount } from '../../../services/formats/money';
import { useInFront } from '../../../services/navigation/useInFront';
import { buildAppWechatPayMiniQuery, type WechatShare } from '../../../services/payment/counterMiniQuery';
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
  type OpenPayment,
} from '../../../services/payment/unsettledPayments';
import { refreshConsumerAccount } from '../../../services/session/consumerAccount';
import type { ResultScreen } from './useResult';

/** Shows the result of a payment once it is found; false when it isn't, or nobody waits any more. */
type FindPayment = (open: OpenPayment, isWaiting: () => boolean) => Promise<boolean>;

/** Nobody pays longer than this. */
const WAIT_MS = 360_000;

/**
 * Payments that the mini-program in WeChat takes. It may come back with the order's number, or without a word: then
 * the consumer's orders tell whether there was a payment.
 */
export function useWechatPayment({ wasLeft, replaceByResult }: ResultScreen, find: FindPayment) {
  /** When WeChat was opened; undefined while nothing is waited for. */
  const [handedOverAt, setHandedOverAt] = useState<number>();
  const waitingSince = useRef<number>(undefined);
  const syncing = useRef(false);
  const handedOver = useRef<OpenPayment>(undefined);
  const focused = useInFront();

  const wait = (since?: number) => {
    waitingSince.current = since;
    setHandedOverAt(since);
  };

  const handOver = async (payment: WechatShare, ordersBefore?: string[]) => {
    if (!isWechatMiniProgramLaunchSupported()) {
      return showAlert('提示', '当前无法拉起微信小程序（请确认已安装微信，且 APP 已正确接入微信开放平台）');
    }
    const query = buildAppWechatPayMiniQuery(payment);
    const bridge = await attachAppPayBridgeToMiniQuery(query);
    if (!bridge.ok) return showAlert('无法跳转', bridge.message);
    if (wasLeft()) return;
    const leftAt = Date.now();
    const amount = readAmount(payment.amountStr);
    // WeChat may push the app out of the phone's memory, and whoever scans again must hear of this payment.
    const open = await handPaymentOver(
      await beginPayment({ kind: 'wechat', share: payment.share, amount }, ordersBefore),
    );
    try {
      await launchWechatMiniProgramPay({ miniPagePath: WECHAT_MINI_PAGE_APP_BRIDGE_WECHAT_PAY, query });
      wait(leftAt);
      handedOver.current = open;
    } catch (error) {
      if (open.begunAt >= leftAt) await forgetPayment(open);
      showAlert('跳转失败', (error as Error).message || '无法打开微信小程序');
    }
  };

  const sync = async () => {
    const since = waitingSince.current;
    const open = handedOver.current;
    if (syncing.current || since === undefined || !open) return;
    if (Date.now() - since > WAIT_MS) return wait();
    syncing.current = true;
    void refreshConsumerAccount();
    if (await find(open, () => waitingSince.current !== undefined)) wait();
    syncing.current = false;
  };

  useWeChatMiniProgramReturnWhileFocused(({ scene, order_no, merchant_name }) => {
    const orderNo = String(order_no ?? '').trim();
    if (scene !== WECHAT_MP_SCENE_OFFLINE_CASHIER || !orderNo) return;
    if (handedOver.current) void handPaymentOver(handedOver.current, orderNo);
    replaceByResult({
      orderNo,
      merchantName: String(merchant_name ?? '').trim() || undefined,
      payMode: 'channel',
      amount: handedOver.current?.thing.payment.amount,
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
