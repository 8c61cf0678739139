import type { OfflinePayStatus } from '../../api/base/counterPayment';
import type { ApiResult } from '../../api/core/ApiResult';
import { pollPayment, type PollOptions } from './pollPayment';

export const OFFLINE_PAY_POLL_INTERVAL_MS = 2000;
export const OFFLINE_PAY_POLL_MAX_ATTEMPTS = 45;

export type PayOutcome = 'success' | 'closed' | 'timeout';

interface PollResult {
  outcome: PayOutcome;
  /** As the platform last told them. */
  lastPaymentStatus?: string;
  lastStatus?: number;
}

/** Asks for an order's status until it is paid or closed, or the tries are used up. */
export async function pollOfflinePayUntilSettled(
  orderNo: string,
  fetchStatus: (orderNo: string) => Promise<ApiResult<OfflinePayStatus>>,
  {
    intervalMs = OFFLINE_PAY_POLL_INTERVAL_MS,
    maxAttempts = OFFLINE_PAY_POLL_MAX_ATTEMPTS,
    isWaiting,
  }: PollOptions = {},
): Promise<PollResult> {
  const wanted = orderNo.trim();
  if (!wanted) return { outcome: 'timeout' };

  let last: Omit<PollResult, 'outcome'> = {};
  const outcome = await pollPayment(
    () => fetchStatus(wanted),
    (status) => {
      last = { lastPaymentStatus: status.payment_status, lastStatus: Number(status.status ?? 0) };
      return settledOutcome(status);
    },
    { intervalMs, maxAttempts, isWaiting },
  );
  return { outcome: outcome ?? 'timeout', ...last };
}

export function settledOutcome({ payment_status, status }: OfflinePayStatus): PayOutcome | undefined {
  const word = String(payment_status ?? '').toLowerCase();
  const code = Number(status ?? 0);
  if (word === 'success' || code === 1) return 'success';
  if (word === 'closed' || word === 'failed' || code === 3) return 'closed';
  return undefined;
}

/** Whether an order counts as paid when the consumer is back from WeChat. Takes "paid", which the poll does not. */
export const isOfflinePaidFromStatusApi = (data?: OfflinePayStatus): boolean =>
  data !== undefined &&
  (Number(data.status) === 1 || ['success', 'paid'].includes(String(data.payment_status ?? '').toLowerCase()));
