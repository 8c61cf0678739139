/*
 * Tests storing and expiry of a scanned referral code. `at` fixes `Date.now`, so the age of the
 * code is exact.
 */
import { storage } from '../../platform/storage/storage';
import { getPendingReferralCode, PENDING_REFERRAL_TTL_MS, persistPendingReferralCode } from './pendingReferralCode';

const SCANNED_AT = 1_750_000_000_000;
const at = (time: number) => jest.spyOn(Date, 'now').mockReturnValue(time);

beforeEach(async () => {
  await storage.clear();
  at(SCANNED_AT);
});
afterEach(() => jest.restoreAllMocks());

test('keeps a scanned referral code for seven days', async () => {
  await persistPendingReferralCode('  TALENT88 ');
  // A blank code is ignored and doesn't overwrite the stored one.
  await persistPendingReferralCode('   ');
  // At exactly seven days the code is still valid; one millisecond later it is deleted.
  at(SCANNED_AT + PENDING_REFERRAL_TTL_MS);
  expect(await getPendingReferralCode()).toBe('TALENT88');

  at(SCANNED_AT + PENDING_REFERRAL_TTL_MS + 1);
  expect(await getPendingReferralCode()).toBeUndefined();
  expect(await storage.getAllKeys()).toEqual([]);
});

test('keeps a referral code if the date when it was saved is unreadable', async () => {
  await storage.multiSet([
    ['@life:pending_referral_code', 'TALENT88'],
    ['@life:pending_referral_ts', 'yesterday'],
  ]);
  // 'yesterday' becomes NaN, which fails `savedAt > 0`, so the expiry check is skipped.
  expect(await getPendingReferralCode()).toBe('TALENT88');
});
