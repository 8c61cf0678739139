/*
 * Checks how the bill treats the coupon balance in the store: fractions of a cent, and an account
 * that hasn't loaded yet.
 */
import { act, renderHook } from '@testing-library/react-native';

import type { ConsumerAccount } from '../../../api/account/profile';
import { store } from '../../../store/store';
import { clearConsumerAccount, setConsumerAccount } from '../../../store/user';
import { useBill } from './useBill';

// With 100 to pay, 30.4567 is cut to 30.45 and leaves 69.55. The second balance is 30.3 with a
// floating-point error and must not drop to 30.29. The third is less than a cent, so no coupons
// are offered.
test.each([
  [30.4567, { mode: 'combined', coupons: 30.45, rest: 69.55 }],
  [30.299999999999997, { mode: 'combined', coupons: 30.3, rest: 69.7 }],
  [0.0067, { mode: 'noCoupons', coupons: 0, rest: 100 }],
])('pays only whole cents from the coupon balance: %s', (balance, bill) => {
  store.dispatch(setConsumerAccount({ coupon_balance: balance } as ConsumerAccount));
  expect(renderHook(() => useBill(true, 100)).result.current.bill).toMatchObject(bill);
});

test("doesn't show the coupon balance as 0 before the account has loaded", () => {
  store.dispatch(clearConsumerAccount());
  const { result } = renderHook(() => useBill(true));
  expect(result.current.isBalanceMissing).toBe(true);
  // An account without a balance field counts as loaded, with a balance of 0.
  act(() => store.dispatch(setConsumerAccount({} as ConsumerAccount)));
  expect(result.current).toMatchObject({ isBalanceMissing: false, bill: { balance: 0 } });
});
