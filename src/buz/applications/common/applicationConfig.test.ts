/*
 * Checks what `usePendingOrApprovedCheck` makes of three answers in a row: a positive one, a
 * general failure and a failure saying that no application was found. Only the last may turn the
 * result to false.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';

import { useIsScreenVisible } from '../../../services/navigation/useIsScreenVisible';
import { useAuth } from '../../../services/session/AuthContext';
import { usePendingOrApprovedCheck } from './applicationConfig';

// Jest moves these calls above the imports, so the hook under test already gets the mocked
// modules.
jest.mock('../../../services/navigation/useIsScreenVisible');
jest.mock('../../../services/session/AuthContext');

test('lets a merchant apply again as soon as the server finds no current application', async () => {
  jest.mocked(useIsScreenVisible).mockReturnValue(true);
  jest.mocked(useAuth).mockReturnValue({ isLoggedIn: true, userKey: 'chen' } as ReturnType<typeof useAuth>);
  // The server sends 1, and the hook is expected to turn it into true.
  const check = jest.fn().mockResolvedValueOnce({ success: true, data: { hasPendingOrApproved: 1 } });
  const { result } = renderHook(() => usePendingOrApprovedCheck({ kind: 'merchant_apply', check }));
  await waitFor(() => expect(result.current.data).toEqual({ hasPendingOrApproved: true }));

  // Each queued answer serves one call, so it has to be set before `reload`. A busy server proves
  // nothing about the application, so the earlier result must remain.
  check.mockResolvedValueOnce({ success: false, message: '系统繁忙，请稍后再试' });
  await act(() => result.current.reload());
  expect(result.current.data).toEqual({ hasPendingOrApproved: true });
  check.mockResolvedValueOnce({ success: false, message: '未找到申请记录' });
  await act(() => result.current.reload());
  expect(result.current.data).toEqual({ hasPendingOrApproved: false });
});
