import type { OfflinePayStatus } from '../../api/base/counterPayment';
import type { ApiResult } from '../../api/core/ApiResult';
import { pollInForeground } from './pollInForeground';

export type PayOutcome = 'success' | 'closed' | 'refunded' | 'timeout';

interface PollOptions {
  intervalMs?: number;
  maxAttempts?: number;
  /** Called before each attempt. When this returns false, polling stops with the outcome `timeout`. */
  isWaiting?: () => boolean;
}

interface PollResult {
  outcome: PayOutcome;
  /** The server's own values, from its last response. */
  lastPaymentStatus?: string;
  lastStatus?: number;
}

/**
 * Polls the status of an order until it is final or all attempts are used up. An attempt without a response counts,
 * too.
 */
export async function pollOfflinePayUntilSettled(
  orderNo: string,
  fetchStatus: (orderNo: string) => Promise<ApiResult<OfflinePayStatus>>,
  { intervalMs, maxAttempts, isWaiting = () => true }: PollOptions = {},
): Promise<PollResult> {
  const wanted = orderNo.trim();
  if (!wanted) return { outcome: 'timeout' };
  let last: Omit<PollResult, 'outcome'> = {};
  const loadFinalOutcome = async (): Promise<PayOutcome | undefined> => {
    const { success, data, requiresLogin } = await fetchStatus(wanted);
    // Each refused request opens the login screen, so stop after the first.
    if (requiresLogin) return 'timeout';
    if (!success || !data) return undefined;
    last = { lastPaymentStatus: data.payment_status, lastStatus: Number(data.status ?? 0) };
    return finalOutcomeOf(data);
  };
  const outcome = await pollInForeground(loadFinalOutcome, { isWaiting, intervalMs, maxAttempts });
  return { outcome: outcome ?? 'timeout', ...last };
}

const statusTextOf = ({ payment_status }: OfflinePayStatus) => String(payment_status ?? '').toLowerCase();

export const isOfflinePaidFromStatusApi = (data?: OfflinePayStatus): boolean =>
  data !== undefined && (Number(data.status) === 1 || ['success', 'paid'].includes(statusTextOf(data)));

/** Returns how a payment at a shop has ended, or undefined while it is open. */
export function finalOutcomeOf(data: OfflinePayStatus): 'success' | 'closed' | 'refunded' | undefined {
  if (isOfflinePaidFromStatusApi(data)) return 'success';
  const word = statusTextOf(data);
  // Only the word "refunded" means a refund. The meaning of status 2 isn't documented, and a user who is wrongly told
  // of a refund would pay again.
  if (word === 'refunded') return 'refunded';
  return Number(data.status) === 3 || ['closed', 'failed'].includes(word) ? 'closed' : undefined;
}
