/*
 * Runs a withdrawal whose response gets lost, and expects it to be recognized as done from the
 * list of records. Both mocks share that list: applying adds a record but reports an unknown
 * outcome, and the paged query serves the record from then on.
 */
import { apiService } from '../../api/ApiService';
import { createDialogOrigin } from '../../platform/alerts/dialogOrigin';
import { storage } from '../../platform/storage/storage';
import { login } from '../session/session';
import { withdraw } from './withdraw';

const application = { role: 'merchant', amount: 100, bankCardId: 1, paymentPassword: '123456' } as const;

const record = (day: number, amount = 100) => ({
  applicationUuid: `of day ${day}`,
  applyTime: `2026-12-${String(day).padStart(2, '0')} 10:00:00`,
  amount,
  status: 'approved',
});

test.each([
  ['newest first', false],
  ['oldest first', true],
])('after a lost response, finds the withdrawal in the records: %s', async (_which, isOldestFirst) => {
  await storage.clear();
  await login('token', { phone: '13800000002' });
  // There are 25 records, and a page contains 20 of them.
  let records = Array.from({ length: 25 }, (_, index) => record(index + 1, index % 2 ? 100 : 36));
  jest.spyOn(apiService, 'getWithdrawUnifiedRecords').mockImplementation(async ({ page, pageSize }) => {
    const listed = isOldestFirst ? records : records.toReversed();
    return {
      success: true,
      data: { list: listed.slice((page - 1) * pageSize, page * pageSize), total: listed.length },
    };
  });
  // Day 24 already has a withdrawal of 100, so an equal amount alone doesn't identify the new one.
  // With the oldest first, the new record of day 26 is on the second page.
  jest.spyOn(apiService, 'applyWithdrawUnified').mockImplementation(async () => {
    records = [...records, record(26)];
    return { success: false, outcomeUnknown: true };
  });
  const settled = await withdraw(application, { actionName: '提现 ¥100.00' }, (end) => end, createDialogOrigin());
  expect(settled).toEqual({ outcome: 'done' });
});
