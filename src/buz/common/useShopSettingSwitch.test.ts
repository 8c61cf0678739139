/*
 * Tests two switches that share one loaded shop, as neighbours on a screen would. `send` leaves
 * each change pending until the test settles it through `answers`, so a test chooses the order and
 * the outcome of the responses. What the server knows is kept in `shop`, which the mocked
 * `getMerchantAccount` returns.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';

import type { MerchantAccount } from '../../api/account/merchant';
import { apiService } from '../../api/ApiService';
import type { ApiResult } from '../../api/core/ApiResult';
import { useIsScreenVisible } from '../../services/navigation/useIsScreenVisible';
import { useAuth } from '../../services/session/AuthContext';
import { useMerchantAccount } from './useMerchantAccount';
import { useShopSettingSwitch } from './useShopSettingSwitch';

jest.mock('../../services/navigation/useIsScreenVisible');
jest.mock('../../services/session/AuthContext');

const LOST = { success: false, outcomeUnknown: true, message: '网络连接失败' };

let shop: MerchantAccount;
/**
 * Filled in the order of sending: `answers[0]` settles the first change of a test, `answers[1]`
 * the second.
 */
let answers: ((response: ApiResult) => void)[];
const send = () => new Promise<ApiResult>((resolve) => answers.push(resolve));

const useSwitches = () => {
  const account = useMerchantAccount();
  const open = useShopSettingSwitch(account, {
    readIsOn: ({ is_open }) => Boolean(is_open),
    getChanges: (on) => ({ is_open: on }),
    send,
    failureMessage: '更新失败',
  });
  const coupons = useShopSettingSwitch(account, {
    // A missing field counts as on here, whereas a missing `is_open` counts as off.
    readIsOn: (known) => known.universal_exchange_coupon_enabled !== false,
    getChanges: (on) => ({ universal_exchange_coupon_enabled: on }),
    send,
    failureMessage: '保存失败',
  });
  return { account, open, coupons };
};

const openSwitches = async () => {
  const { result } = renderHook(useSwitches);
  // Changes must wait for the first load, because until then both switches are undefined.
  await waitFor(() => expect(result.current.account.data).toEqual(shop));
  const getSwitchStates = () => [result.current.open.isOn, result.current.coupons.isOn];
  return { now: () => result.current, getSwitchStates };
};

/**
 * Declared outside `beforeEach` so that it keeps counting: the tests run as users "1", "2" and so
 * on, never twice as the same one.
 */
let userCount = 0;
beforeEach(() => {
  jest
    .mocked(useAuth)
    .mockReturnValue({ isLoggedIn: true, userKey: `${(userCount += 1)}` } as ReturnType<typeof useAuth>);
  jest.mocked(useIsScreenVisible).mockReturnValue(true);
  shop = { merchant_id: 7, is_open: false, universal_exchange_coupon_enabled: true };
  answers = [];
  // Reads `shop` at the time of the call, so a test changes the next answer by assigning a new
  // object.
  jest.spyOn(apiService, 'getMerchantAccount').mockImplementation(async () => ({ success: true, data: shop }));
});
afterEach(() => jest.restoreAllMocks());

test('keeps both changes if the merchant presses two switches quickly', async () => {
  const { now, getSwitchStates } = await openSwitches();
  const { open, coupons } = now();
  const turned = [open.switchTo(true), coupons.switchTo(false)];
  // The second change is answered first. Each success merges only its own field into the current
  // data, so the later answer doesn't undo the earlier one.
  await act(async () => answers[1]!({ success: true }));
  await act(async () => answers[0]!({ success: true }));
  expect(await Promise.all(turned)).toEqual([undefined, undefined]);
  expect(getSwitchStates()).toEqual([true, false]);
});

test("shows a shop setting as changed if only the server's response was lost", async () => {
  const { now, getSwitchStates } = await openSwitches();
  // The first check after the lost response still finds the old shop, with `is_open` false. Only
  // the next one gets the new `shop`, so the hook has to ask more than once.
  jest.mocked(apiService.getMerchantAccount).mockResolvedValueOnce({ success: true, data: shop });
  shop = { ...shop, is_open: true };
  const turned = now().open.switchTo(true);
  await act(async () => answers[0]!(LOST));
  await act(async () => expect(await turned).toBeUndefined());
  expect(getSwitchStates()).toEqual([true, true]);
});

test("after the merchant's change got no response, shows the switch as unknown until its state has loaded", async () => {
  const { now, getSwitchStates } = await openSwitches();
  // The check fails too, and without data polling stops. The hook then remembers the present
  // `serverData` as outdated.
  jest.mocked(apiService.getMerchantAccount).mockResolvedValue(LOST as ApiResult<MerchantAccount>);
  const turned = now().open.switchTo(true);
  await act(async () => answers[0]!(LOST));
  expect(await turned).toBe('暂未收到结果，请稍后查看');
  expect(getSwitchStates()).toEqual([undefined, true]);

  const other = now().coupons.switchTo(false);
  await act(async () => answers[1]!({ success: true }));
  await other;
  // The successful coupon change updates the shared data, but that says nothing new about
  // `is_open`, which stays unknown. Each switch has its own outdated mark, so the coupon switch
  // can still be read.
  expect(getSwitchStates()).toEqual([undefined, false]);

  // A new object, which no longer equals the one remembered as outdated, so the reload makes the
  // first switch readable again.
  shop = { merchant_id: 7, is_open: true, universal_exchange_coupon_enabled: false };
  jest.mocked(apiService.getMerchantAccount).mockResolvedValue({ success: true, data: shop });
  await act(async () => now().account.reload());
  expect(getSwitchStates()).toEqual([true, false]);
});
