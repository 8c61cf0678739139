import { useEffect, useEffectEvent, useState } from 'react';

import type { OfflineOrder } from '../../../api/account/offlineOrders';
import { showAlert } from '../../../platform/alert';
import { findPayment } from '../../../services/payment/findPayment';
import { formatYuan, toCents } from '../../../services/payment/money';
import { rememberResultShown } from '../../../services/payment/shownResults';
import {
  forgetUnansweredPayment,
  restoreUnansweredPayment,
  unansweredPayment,
} from '../../../services/payment/unansweredPayment';
import type { Counter } from './usePayMerchant';
import type { ResultScreen } from './useResult';

/** A payment whose answer was lost may have gone through: nobody must pay once more because they can't know. */
export function useLostPayment(share: string, { name }: Counter, { wasLeft, replaceByResult }: ResultScreen) {
  const [openedAt] = useState(Date.now);

  const find = async (tell: (order: OfflineOrder) => void, looks?: number) => {
    await restoreUnansweredPayment();
    const lost = unansweredPayment(share);
    if (!lost) return;
    const isUnknown = () => unansweredPayment(share)?.requestId === lost.requestId;
    const order = await findPayment({
      since: lost.begunAt,
      looks,
      isWaiting: () => !wasLeft() && isUnknown(),
      fits: ({ shopName, amount }) => shopName === name && toCents(Number(amount)) === toCents(lost.payment.amount),
    });
    if (!order) return;
    forgetUnansweredPayment(lost);
    tell(order);
  };

  const showResult = ({ orderNumber, shopName }: OfflineOrder) =>
    replaceByResult({ orderNo: String(orderNumber), merchantName: shopName, payMode: 'channel' });

  /** For whoever may want to pay for something else now: the earlier payment must not look like this one. */
  const remind = ({ orderNumber, amount }: OfflineOrder) => {
    rememberResultShown(String(orderNumber));
    showAlert('上一笔付款已成功', `刚才已向「${name}」支付 ${formatYuan(Number(amount))}，无需重复付款。`);
  };
  const lookWhenOpened = useEffectEvent(() => void find(remind));
  useEffect(() => lookWhenOpened(), []);

  return {
    isLost: () => unansweredPayment(share) !== undefined,

    /** Right after the loss. */
    findLostPayment: () => void find(showResult),

    /** Before the next payment; the phone may have had no network until now. True when nothing is left to pay. */
    wasPaid: async (amount: number): Promise<boolean> => {
      const lost = unansweredPayment(share);
      const isSame = lost && lost.begunAt >= openedAt && lost.payment.amount === amount;
      await find(isSame ? showResult : remind, 1);
      return wasLeft() || unansweredPayment(share) !== lost;
    },
  };
}
