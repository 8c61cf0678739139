import type { DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showAlert } from '../../platform/alerts/dialogs';
import { getUserErrorMessage } from '../../platform/getUserErrorMessage';

/**
 * Waits for the earlier payments that the phone has stored. If they can't be read, the user could pay twice: tells them
 * why they can't pay now, and returns undefined.
 */
export const readPaymentsOrShowReason = <Payment>(
  origin: DialogOrigin,
  payments: Promise<Payment[]>,
): Promise<Payment[] | void> =>
  payments.catch((error: unknown) => showAlert(origin, '支付失败', getUserErrorMessage(error, '请稍后重试')));
