import { useEffect, useEffectEvent, useState } from 'react';

import { apiService } from '../../../api/ApiService';
import { showAlert } from '../../../platform/alerts/alert';
import { ask } from '../../../platform/alerts/ask';
import { formatYuan } from '../../../services/formats/money';
import { useInFront } from '../../../services/navigation/useInFront';
import { lookUpPayment, type FoundOrder } from '../../../services/payment/findPayment';
import { rememberResultShown } from '../../../services/payment/shownResults';
import {
  forgetPayment,
  handPaymentOver,
  isSamePayment,
  unsettledAt,
  type OpenPayment,
} from '../../../services/payment/unsettledPayments';
import { refreshConsumerAccount } from '../../../services/session/consumerAccount';
import { isRecent, mayStillCome } from '../../../services/settle/unsettled';
import type { Counter } from './usePayMerchant';
import type { ResultScreen } from './useResult';

type Payment = OpenPayment['thing']['payment'];

/** A payment without a known outcome may have gone through: nobody must pay once more because they can't know. */
export function useLostPayment(share: string, { name }: Counter, { wasLeft, replaceByResult }: ResultScreen) {
  const [openedAt] = useState(Date.now);
  const inFront = useInFront();
  const isOfThisVisit = ({ begunAt }: OpenPayment) => begunAt >= openedAt;

  /** The payment stays open until that page has told of it. */
  const showResult = async ({ orderNumber, shopName, amount, createdAt }: FoundOrder, open: OpenPayment) => {
    await handPaymentOver(open, String(orderNumber));
    replaceByResult({
      orderNo: String(orderNumber),
      merchantName: shopName,
      payMode: 'channel',
      amount: Number(amount),
      paidAt: createdAt,
    });
  };

  /** For whoever may want to pay for something else now: the earlier payment must not look like this one. */
  const remind = ({ orderNumber, amount }: FoundOrder) => {
    void rememberResultShown(String(orderNumber));
    showAlert('上一笔付款已成功', `刚才已向「${name}」支付 ${formatYuan(Number(amount))}，无需重复付款。`);
  };

  /** Looks how a payment stands, and tells of it once it is paid. */
  const check = async (
    open: OpenPayment,
    tell: (order: FoundOrder, open: OpenPayment) => unknown,
    { looks, isWaiting = () => true }: { looks?: number; isWaiting?: () => boolean } = {},
  ) => {
    const finding = await lookUpPayment(open, name, { looks, isWaiting: () => !wasLeft() && isWaiting() });
    const { state, order } = finding;
    const isOver = state === 'paid' || state === 'closed' || (state === 'none' && !isRecent(open));
    if (isOver && (await forgetPayment(open)) && state === 'paid') await tell(order, open);
    return finding;
  };

  /** Closes an order that Alipay was never opened for, so that its coupons come back. */
  const cancel = async (open: OpenPayment, orderNo: string): Promise<boolean> => {
    await apiService.closeOfflinePayTimeout(orderNo, 'user_leave_cashier', true);
    const { state } = await check({ ...open, thing: { ...open.thing, orderNo } }, remind, { looks: 1 });
    void refreshConsumerAccount();
    return state === 'closed';
  };

  const lookAround = useEffectEvent(async () => {
    for (const open of await unsettledAt(share)) {
      if (!isOfThisVisit(open)) await check(open, remind);
      // Whoever lost the answer, or has just been to WeChat, is already being looked after.
      else if (open.thing.orderNo) await check(open, showResult);
    }
  });
  useEffect(() => {
    if (inFront) void lookAround();
  }, [inFront]);

  return {
    /** Looks for a payment that was made in WeChat, as long as it is waited for. True once its result is shown. */
    findWechatPayment: async (open: OpenPayment, isWaiting: () => boolean): Promise<boolean> =>
      (await check(open, showResult, { isWaiting })).state === 'paid',

    /** Right after the loss. True when the payment went through after all. */
    findLostPayment: async (payment: Payment, looks?: number): Promise<boolean> => {
      const lost = (await unsettledAt(share)).find((open) => isSamePayment(open, payment));
      return lost !== undefined && (await check(lost, showResult, { looks })).state === 'paid';
    },

    /** Whether the next payment may begin; the phone may have had no network until now. */
    nothingIsPaid: async (next: Payment): Promise<boolean> => {
      for (const open of await unsettledAt(share)) {
        const { payment, orderNo } = open.thing;
        const isMeant = isOfThisVisit(open) && payment.amount === next.amount;
        const { state, order } = await check(open, isMeant ? showResult : remind, { looks: 1 });
        if (state === 'paid' || wasLeft()) return false;
        // The platform recognises it, and takes the money once.
        const isRepeat = next.kind !== 'wechat' && isSamePayment(open, next);
        const isGone = state === 'none' && !(payment.kind === 'coupon' && mayStillCome(open));
        if (isRepeat || isGone || state === 'closed') continue;
        const wasNeverOpened = !orderNo && (payment.kind === 'combined' || payment.kind === 'aggregate');
        if (order && wasNeverOpened && (await cancel(open, String(order.orderNumber)))) continue;
        const text = `刚才向「${name}」支付的 ${formatYuan(payment.amount)} 还没有收到结果，可能已经付款成功。现在付款可能会重复扣款，建议先在订单中查看。`;
        if (!(await ask('上一笔付款结果未知', text, { yes: '仍要付款', no: '暂不付款', doubtful: true }))) return false;
      }
      return true;
    },
  };
}
