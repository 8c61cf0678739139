import type { OfflinePayStatus } from '../../api/base/counterPayment';
import type { ApiResult } from '../../api/core/ApiResult';
import { isOfflinePaidFromStatusApi, pollOfflinePayUntilSettled } from './pollOfflinePay';

const PENDING: OfflinePayStatus = { payment_status: 'pending', status: 0 };

test.each<[OfflinePayStatus, outcome: string, paidInWechat: boolean]>([
  [{ payment_status: 'SUCCESS', status: 3 }, 'success', true],
  [{ status: '1' }, 'success', true],
  [{ payment_status: 'closed' }, 'closed', false],
  [{ payment_status: 'Failed', status: 0 }, 'closed', false],
  [{ status: 3 }, 'closed', false],
  [{ payment_status: 'PAID', status: 0 }, 'timeout', true],
  [{ status: 2 }, 'timeout', false],
  [PENDING, 'timeout', false],
])('%j ends the poll with %s', async (data, outcome, paidInWechat) => {
  const fetchStatus = async () => ({ success: true, data });
  expect(await pollOfflinePayUntilSettled('LM1', fetchStatus, { intervalMs: 0, maxAttempts: 2 })).toMatchObject({
    outcome,
  });
  expect(isOfflinePaidFromStatusApi(data)).toBe(paidInWechat);
});

test('asks every two seconds, at most 45 times, whatever is answered', async () => {
  jest.useFakeTimers();
  const fetchStatus = jest
    .fn(async (_orderNo: string): Promise<ApiResult<OfflinePayStatus>> => ({ success: true }))
    .mockResolvedValueOnce({ success: false })
    .mockResolvedValueOnce({ success: true, data: PENDING });
  const poll = pollOfflinePayUntilSettled(' LM1 ', fetchStatus);
  await jest.advanceTimersByTimeAsync(87_999);
  expect(fetchStatus).toHaveBeenCalledTimes(44);
  await jest.advanceTimersByTimeAsync(1);
  expect(await poll).toEqual({ outcome: 'timeout', lastPaymentStatus: 'pending', lastStatus: 0 });
  expect(fetchStatus).toHaveBeenCalledTimes(45);
  expect(fetchStatus).toHaveBeenCalledWith('LM1');
  jest.useRealTimers();
});

test('a session that has ended ends the poll, too', async () => {
  const fetchStatus = jest.fn(async () => ({ success: false, requiresLogin: true }));
  expect(await pollOfflinePayUntilSettled('LM1', fetchStatus, { intervalMs: 0 })).toEqual({ outcome: 'timeout' });
  expect(fetchStatus).toHaveBeenCalledTimes(1);
});

test('nothing is asked about an order without a number', async () => {
  const fetchStatus = jest.fn();
  expect(await pollOfflinePayUntilSettled('  ', fetchStatus)).toEqual({ outcome: 'timeout' });
  expect(fetchStatus).not.toHaveBeenCalled();
});
