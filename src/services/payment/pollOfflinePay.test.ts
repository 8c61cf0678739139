/*
 * Checks when polling for a payment at a shop ends and with which outcome. Each test passes its
 * own `fetchStatus` in place of the server call, so the result depends only on the replies and the
 * options.
 */
import type { OfflinePayStatus } from '../../api/base/counterPayment';
import type { ApiResult } from '../../api/core/ApiResult';
import { pollOfflinePayUntilSettled } from './pollOfflinePay';

const PENDING: OfflinePayStatus = { payment_status: 'pending', status: 0 };

// A paid word or status 1 is looked for first, so SUCCESS with status 3 is a success. Status 2
// without the word "refunded" stays open, and two open replies use up both attempts.
test.each<[OfflinePayStatus, outcome: string]>([
  [{ payment_status: 'SUCCESS', status: 3 }, 'success'],
  [{ payment_status: 'PAID', status: 0 }, 'success'],
  [{ status: '1' }, 'success'],
  [{ payment_status: 'closed' }, 'closed'],
  [{ payment_status: 'Failed', status: 0 }, 'closed'],
  [{ status: 3 }, 'closed'],
  [{ payment_status: 'refunded', status: 2 }, 'refunded'],
  [{ payment_status: 'processing', status: 2 }, 'timeout'],
  [PENDING, 'timeout'],
])('reads the payment status %j as %s', async (data, outcome) => {
  const fetchStatus = async () => ({ success: true, data });
  expect(await pollOfflinePayUntilSettled('LM1', fetchStatus, { intervalMs: 0, maxAttempts: 2 })).toMatchObject({
    outcome,
  });
});

test('checks the status of a payment every two seconds, at most 45 times', async () => {
  jest.useFakeTimers();
  // A failed reply and a reply without data both leave the last known values alone, so `pending`
  // and 0 from the second reply survive the 43 empty ones after it.
  const fetchStatus = jest
    .fn(async (_orderNo: string): Promise<ApiResult<OfflinePayStatus>> => ({ success: true }))
    .mockResolvedValueOnce({ success: false })
    .mockResolvedValueOnce({ success: true, data: PENDING });
  const poll = pollOfflinePayUntilSettled(' LM1 ', fetchStatus);
  // The first check runs at once and the 45th after 44 × 2000 = 88,000 ms, so one millisecond
  // earlier there have been 44.
  await jest.advanceTimersByTimeAsync(87_999);
  expect(fetchStatus).toHaveBeenCalledTimes(44);
  await jest.advanceTimersByTimeAsync(1);
  expect(await poll).toEqual({ outcome: 'timeout', lastPaymentStatus: 'pending', lastStatus: 0 });
  expect(fetchStatus).toHaveBeenCalledTimes(45);
  expect(fetchStatus).toHaveBeenCalledWith('LM1');
  jest.useRealTimers();
});

test('stops checking a payment when the session has ended', async () => {
  const fetchStatus = jest.fn(async () => ({ success: false, requiresLogin: true }));
  expect(await pollOfflinePayUntilSettled('LM1', fetchStatus, { intervalMs: 0 })).toEqual({ outcome: 'timeout' });
  expect(fetchStatus).toHaveBeenCalledTimes(1);
});

test('sends no payment check for an order without a number', async () => {
  const fetchStatus = jest.fn();
  // Blanks are trimmed away first, and an empty number returns before any polling starts.
  expect(await pollOfflinePayUntilSettled('  ', fetchStatus)).toEqual({ outcome: 'timeout' });
  expect(fetchStatus).not.toHaveBeenCalled();
});
