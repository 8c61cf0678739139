import { useEffect, useEffectEvent } from 'react';

import type { OfflineOrder } from '../../../api/account/offlineOrders';
import { showAlert } from '../../../platform/alert';
import { findPayment } from '../../../services/payment/findPayment';
import { formatYuan, toCents } from '../../../services/payment/money';
import { forgetUnansweredPayment, unansweredPayment } from '../../../services/payment/requestPayment';
import { rememberResultShown } from '../../../services/payment/shownResults';
import type { Counter } from './usePayMerchant';
import type { ResultScreen } from './useResult';

/**
 * A payment whose answer was lost may have gone through. Looks for it when the cashier opens again, before somebody
 * pays once more in another way; and when the returned function is called, right after the loss.
 */
export function useLostPayment(share: string, { name }: Counter, { wasLeft, replaceByResult }: ResultScreen) {
  const find = async (tell: (order: OfflineOrder) => void) => {
    const lost = unansweredPayment(share);
    if (!lost) return;
    const order = await findPayment({
      since: lost.sentAt,
      isWaiting: () => !wasLeft() && unansweredPayment(share) === lost,
      fits: ({ shopName, amount }) => shopName === name && toCents(Number(amount)) === toCents(lost.payment.amount),
    });
    if (!order) return;
    forgetUnansweredPayment();
    tell(order);
  };

  // Whoever opens the cashier may want to pay for something else now: the earlier payment must not look like this one.
  const remind = useEffectEvent(() =>
    find(({ orderNumber, amount }) => {
      rememberResultShown(String(orderNumber));
      showAlert('上一笔付款已成功', `刚才已向「${name}」支付 ${formatYuan(Number(amount))}，无需重复付款。`);
    }),
  );
  useEffect(() => void remind(), []);

  return () =>
    void find(({ orderNumber, shopName }) =>
      replaceByResult({ orderNo: String(orderNumber), merchantName: shopName, payMode: 'channel' }),
    );
}
