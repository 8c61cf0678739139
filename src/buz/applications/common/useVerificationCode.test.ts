/*
 * Runs the hook against a fake server that accepts each phone number at most once, so a second
 * success has to come from the proof that the hook remembers.
 */
import { renderHook } from '@testing-library/react-native';

import { useVerificationCode } from './useVerificationCode';

test('accepts a verified code again for ten minutes without asking the server', async () => {
  jest.useFakeTimers();
  const used = new Set<string>();
  const verify = async (phone: string, code: string) => {
    const isGood = code === '604218' && !used.has(phone);
    used.add(phone);
    return { success: isGood };
  };
  const { result } = renderHook(() => useVerificationCode({ send: async () => ({ success: true }), verify }));
  const isProven = async (phone: string, code = '604218') => (await result.current.verify(phone, code)).success;
  expect([await isProven('13800000001'), await isProven('13800000001')]).toEqual([true, true]);
  // Refused codes leave the remembered proof in place, so the first number still passes below.
  expect([await isProven('13800000001', '111111'), await isProven('13800000002', '111111')]).toEqual([false, false]);
  expect(await isProven('13800000001')).toBe(true);
  // At exactly 600,000 ms the proof has lapsed, because the hook compares with a strict less-than.
  jest.advanceTimersByTime(600_000);
  expect(await isProven('13800000001')).toBe(false);
  jest.useRealTimers();
});
