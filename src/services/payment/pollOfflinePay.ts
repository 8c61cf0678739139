import type { OfflinePayStatus } from '../../api/base/counterPayment';
import type { ApiResult } from '../../api/core/ApiResult';

export const OFFLINE_PAY_POLL_INTERVAL_MS = 2000;
export const OFFLINE_PAY_POLL_MAX_ATTEMPTS = 45;

export type PayOutcome = 'success' | 'closed' | 'timeout';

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
 * Asks for an order's status until it is paid or closed, or the tries are used up. What isn't answered counts as a try.
 */
export async function pollOfflinePayUntilSettled(
  orderNo: string,
  fetchStatus: (orderNo: string) => Promise<ApiResult<OfflinePayStatus>>,
  {
    intervalMs = OFFLINE_PAY_POLL_INTERVAL_MS,
    maxAttempts = OFFLINE_PAY_POLL_MAX_ATTEMPTS,
    isWaiting = () => true,
  }: PollOptions = {},
): Promise<PollResult> {
  const wanted = orderNo.trim();
  let last: Omit<PollResult, 'outcome'> = {};
  for (let attempt = 0; attempt < (wanted ? maxAttempts : 0); attempt += 1) {
    if (attempt > 0) await new Promise((resolve) => setTimeout(resolve, intervalMs));
    if (!isWaiting()) break;
    const { success, data, requiresLogin } = await fetchStatus(wanted);
    // Each refusal opens the sign-in: one is enough.
    if (requiresLogin) break;
    if (!success || !data) continue;
    last = { lastPaymentStatus: data.payment_status, lastStatus: Number(data.status ?? 0) };
    const outcome = settledOutcome(data);
    if (outcome) return { outcome, ...last };
  }
  return { outcome: 'timeout', ...last };
}

const wordOf = ({ payment_status }: OfflinePayStatus) => String(payment_status ?? '').toLowerCase();

export const isOfflinePaidFromStatusApi = (data?: OfflinePayStatus): boolean =>
  data !== undefined && (Number(data.status) === 1 || ['success', 'paid'].includes(wordOf(data)));

/** How a counter payment has ended; undefined while it is open. */
export function settledOutcome(data: OfflinePayStatus): 'success' | 'closed' | undefined {
  if (isOfflinePaidFromStatusApi(data)) return 'success';
  return Number(data.status) === 3 || ['closed', 'failed'].includes(wordOf(data)) ? 'closed' : undefined;
}
