/*
 * Runs the sign-out hook inside the real `AuthProvider`, with alerts and navigation replaced,
 * first with a storage failure and then without one.
 */
import { act, renderHook } from '@testing-library/react-native';

import { presentAlert } from '../../platform/alerts/alert';
import { secureStorage } from '../../platform/storage/secureStorage';
import { rootNavigationRef } from '../../services/navigation/rootNavigationRef';
import { AuthProvider } from '../../services/session/AuthProvider';
import { useSignOut } from './useSignOut';

jest.mock('../../platform/alerts/alert', () => ({ presentAlert: jest.fn() }));

test('shows the reason and stays on the page if signing out fails', async () => {
  const resetRoot = jest.spyOn(rootNavigationRef, 'resetRoot').mockImplementation(() => {});
  const { result } = renderHook(useSignOut, { wrapper: AuthProvider });
  const signOut = () => act(() => result.current.signOut({ title: '退出失败', message: '请稍后重试' }));

  // Fails just once, so the second attempt uses the normal storage. That attempt also proves that
  // a failure doesn't block signing out later.
  jest.spyOn(secureStorage, 'removeItem').mockRejectedValueOnce(new Error('存储空间已满'));
  await signOut();
  // The error's own text is expected here, not the fallback "请稍后重试" passed to `signOut`.
  expect(presentAlert).toHaveBeenCalledWith('退出失败', '存储空间已满', expect.anything(), expect.anything());
  expect(resetRoot).not.toHaveBeenCalled();

  await signOut();
  expect(resetRoot).toHaveBeenCalledWith({ index: 0, routes: [{ name: 'Login' }] });
});
