/*
 * Tests the address change of `useChangeAddressOrJoin` without opening an address book. The
 * chooser hook is mocked, so each test takes the callback that the hook registered and calls it
 * with an address. The cases cover the order of sending, a session that ends while saving, and the
 * immediate update of the shown order.
 */
import { renderHook } from '@testing-library/react-native';

import type { ShippingAddress } from '../../../api/account/addresses';
import { apiService } from '../../../api/ApiService';
import { useChooserScreen } from '../../../hooks/useChooserScreen';
import { presentAlert } from '../../../platform/alerts/alert';
import { groupBuyHasReceiver, groupBuyOrderFromApi } from '../../../services/campaigns/groupBuyOrder';
import { login } from '../../../services/session/session';
import { useChangeAddressOrJoin } from './useChangeAddressOrJoin';

jest.mock('../../../hooks/useChooserScreen', () => ({ useChooserScreen: jest.fn() }));
jest.mock('../../../platform/alerts/alert', () => ({ presentAlert: jest.fn() }));

const ORDER = groupBuyOrderFromApi({ id: 7 });

test.each([
  ['the same user', '13800000001', ['陈', '林']],
  ['only the first one if another user has signed in', '13800000002', ['陈']],
])('sends two quickly chosen delivery addresses one after the other: %s', async (_what, phone, expected) => {
  await login('token', { phone: '13800000001' });
  // Holds back the first request until the test releases it, so that the second address has to
  // wait in the queue.
  let letFirstArrive = () => {};
  const isSlow = new Promise<void>((resolve) => (letFirstArrive = resolve));
  const arrived: string[] = [];
  jest.spyOn(apiService, 'updateTalentGroupBuyOrderReceiver').mockImplementation(async (_id, { receiver_name }) => {
    if (receiver_name === '陈') await isSlow;
    arrived.push(receiver_name);
    return { success: true };
  });
  renderHook(() => useChangeAddressOrJoin(ORDER, jest.fn()));
  // The hook registers two choosers per render, first the address change and then joining. The
  // last call but one is therefore the address change, and swapping the two in the hook would
  // break this lookup.
  const [, choose] = jest.mocked(useChooserScreen).mock.calls.at(-2)!;
  // Both addresses are chosen before the next login, so both remember the first user.
  const chosen = ['陈', '林'].map((receiver_name) => choose({ receiver_name } as ShippingAddress as never));
  // The phone decides the case: with the same number the waiting address is still sent, with
  // another number it is dropped.
  await login('later token', { phone });
  letFirstArrive();
  await Promise.all(chosen);
  expect(arrived).toEqual(expected);
});

test('shows no error over the sign-in screen if the session ends while an address is saved', async () => {
  const response = { success: false, message: '登录已过期，请重新登录', requiresLogin: true };
  jest.spyOn(apiService, 'updateTalentGroupBuyOrderReceiver').mockResolvedValue(response);
  // Forgets calls from the tests before, which would otherwise count in the last check.
  jest.mocked(presentAlert).mockClear();
  renderHook(() => useChangeAddressOrJoin(ORDER, jest.fn()));
  const [, choose] = jest.mocked(useChooserScreen).mock.calls.at(-2)!;
  expect(await choose({} as never)).toBe(false);
  expect(presentAlert).not.toHaveBeenCalled();
});

test('shows the new delivery address before the order has loaded again', async () => {
  jest.spyOn(apiService, 'updateTalentGroupBuyOrderReceiver').mockResolvedValue({ success: true });
  // Stands in for the screen's data; the callback below applies each change to it.
  let group = { order: ORDER, isJoined: false };
  renderHook(() => useChangeAddressOrJoin(ORDER, (change) => (group = change(group))));
  const [, choose] = jest.mocked(useChooserScreen).mock.calls.at(-2)!;
  await choose({ receiver_name: '陈', mobile: '13800000001', detail_address: '宽窄巷子1号' } as never);
  expect(groupBuyHasReceiver(group.order)).toBe(true);
});
