import { apiService } from '../../api/ApiService';
import { refreshConsumerAccount } from '../session/consumerAccount';
import { paymentOf, updatePayment, type BegunPayment } from './begunPayments';
import { standingOf } from './findPayment';
import type { Standing } from './outsidePayment';

/**
 * Closes an order that people have not paid, so that its coupons come back, unless its money is there. Tells how it
 * stands then; what can't be closed now is tried again later.
 */
export async function cancelOrder(orderNo: string, known?: BegunPayment): Promise<Standing> {
  const begun = known ?? (await paymentOf(orderNo));
  if (begun) await updatePayment(begun, { orderNo, stage: 'given up' });
  const order = { orderNumber: orderNo, status: 'pending' };
  let { standing } = await standingOf(order);
  if (standing !== 'paid' && standing !== 'closed') {
    await apiService.closeOfflinePayTimeout(orderNo, 'user_leave_cashier', true);
    ({ standing } = await standingOf(order));
  }
  void refreshConsumerAccount();
  return standing;
}
