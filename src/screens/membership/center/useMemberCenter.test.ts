/*
 * Checks how the hook merges three sources: the loaded member data, the response of a check-in,
 * and later reloads. Screen visibility and login are mocked, while the requests are replaced by
 * spies on the shared service object, so each test decides what the server sends.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';

import type { MemberCenterData } from '../../../api/account/membership';
import { apiService } from '../../../api/ApiService';
import { reportServerDataChange } from '../../../api/core/lastChange';
import { useIsScreenVisible } from '../../../services/navigation/useIsScreenVisible';
import { useAuth } from '../../../services/session/AuthContext';
import { useMemberCenter } from './useMemberCenter';

jest.mock('../../../services/navigation/useIsScreenVisible');
jest.mock('../../../services/session/AuthContext');

beforeEach(() => {
  jest.mocked(useIsScreenVisible).mockReturnValue(true);
  jest.mocked(useAuth).mockReturnValue({ isLoggedIn: true, userKey: 'lin' } as ReturnType<typeof useAuth>);
  // An unsuccessful answer makes the hook skip applying levels from the server.
  jest.spyOn(apiService, 'getMemberLevelConfig').mockResolvedValue({ success: false });
});

test('shows a new member 0 diamonds and 0 growth points', async () => {
  // Both numbers are left out on purpose, as the server does for a new member.
  const response = { success: true, data: { checkin_status: { today_checked: false } } as MemberCenterData };
  jest.spyOn(apiService, 'getMemberCenter').mockResolvedValue(response);
  const { result } = renderHook(() => useMemberCenter(async () => {}));
  // Before the response arrives, the values must be null and not 0, so that screens can tell
  // "unknown" from "none".
  expect([result.current.exp, result.current.diamonds]).toEqual([null, null]);
  await waitFor(() => expect([result.current.exp, result.current.diamonds]).toEqual([0, 0]));
});

test('right after the daily check-in, shows it as done although the server still sends the old state', async () => {
  // Can be called again in the middle of a test: the later resolved value replaces the earlier one
  // for all following requests.
  const mockMemberCenter = (diamond_balance: number, today_checked: boolean) => {
    const data = { diamond_balance, checkin_status: { today_checked } } as MemberCenterData;
    jest.spyOn(apiService, 'getMemberCenter').mockResolvedValue({ success: true, data });
  };
  // Reports the change before the response returns, so the hook has to cope with that order, too.
  jest.spyOn(apiService, 'memberCheckin').mockImplementation(async () => {
    reportServerDataChange();
    return { success: true, data: { diamond_balance: 1290, vip_exp: 5 } };
  });
  mockMemberCenter(1280, false);
  const { result } = renderHook(() => useMemberCenter(async () => {}));
  await waitFor(() => expect(result.current.isCheckedIn).toBe(false));
  await act(async () => void (await result.current.handleCheckin()));
  // 1290 comes from the check-in response. The mocked server still answers with 1280 and
  // unchecked, and that must not win.
  expect([result.current.isCheckedIn, result.current.diamonds]).toEqual([true, 1290]);

  // Right after the check-in, the user spends 20 diamonds on a lottery.
  mockMemberCenter(1270, true);
  // Now the server itself contains the check-in, so its 1270 must replace the 1290.
  await act(() => result.current.center.reload());
  expect([result.current.isCheckedIn, result.current.diamonds]).toEqual([true, 1270]);
});
