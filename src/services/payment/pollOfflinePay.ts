import type { OfflinePayStatus } from '../../api/base/counterPayment';
import type { ApiResult } from '../../api/core/ApiResult';
import { lookUntilKnown } from './lookUntilKnown';

export type PayOutcome = 'success' | 'closed' | 'refunded' | 'timeout';

interface PollOptions {
  intervalMs?: number;
  maxAttempts?: number;
  /** Asked before each try: the poll ends without an outcome as soon as it says no. */
  isWaiting?: () => boolean;
}

interface PollResult {
  outcome: PayOutcome;
  /** As the platform last told them. */
  lastPaymentStatus?: string;
  lastStatus?: number;
}

/**
 * Asks for an order's status until it has an end, or the tries are used up. What isn't answered counts as a try.
 */
export async function pollOfflinePayUntilSettled(
  orderNo: string,
  fetchStatus: (orderNo: string) => Promise<ApiResult<OfflinePayStatus>>,
  { intervalMs, maxAttempts, isWaiting = () => true }: PollOptions = {},
): Promise<PollResult> {
  const wanted = orderNo.trim();
  if (!wanted) return { outcome: 'timeout' };
  let last: Omit<PollResult, 'outcome'> = {};
  const look = async (): Promise<PayOutcome | undefined> => {
    const { success, data, requiresLogin } = await fetchStatus(wanted);
    // Each refusal opens the sign-in: one is enough.
    if (requiresLogin) return 'timeout';
    if (!success || !data) return undefined;
    last = { lastPaymentStatus: data.payment_status, lastStatus: Number(data.status ?? 0) };
    return settledOutcome(data);
  };
  const outcome = await lookUntilKnown(look, { isWaiting, intervalMs, mostQuestions: maxAttempts });
  return { outcome: outcome ?? 'timeout', ...last };
}

const wordOf = ({ payment_status }: OfflinePayStatus) => String(payment_status ?? '').toLowerCase();

export const isOfflinePaidFromStatusApi = (data?: OfflinePayStatus): boolean =>
  data !== undefined && (Number(data.status) === 1 || ['success', 'paid'].includes(wordOf(data)));

/** How a counter payment has ended; undefined while it is open. */
export function settledOutcome(data: OfflinePayStatus): 'success' | 'closed' | 'refunded' | undefined {
  if (isOfflinePaidFromStatusApi(data)) return 'success';
  const word = wordOf(data);
  // Only by this word: nobody has said what the number 2 means, and whoever reads of a refund pays again.
  if (word === 'refunded') return 'refunded';
  return Number(data.status) === 3 || ['closed', 'failed'].includes(word) ? 'closed' : undefined;
}
