/*
 * Checks that the start-up hook reaches `running` for a user who has already accepted the
 * agreement, even while the update check is still pending.
 */
import { renderHook, waitFor } from '@testing-library/react-native';

import { saveAgreementAccepted } from '../services/session/agreement';
import { startServices } from './startServices';
import { checkAndPromptAppUpdateOnce } from './update/appUpdate';
import { useStartUp } from './useStartUp';

jest.mock('./startServices', () => ({ startServices: jest.fn(async () => {}) }));
jest.mock('./update/appUpdate', () => ({ checkAndPromptAppUpdateOnce: jest.fn() }));

test('opens the app without waiting for the check for updates', async () => {
  await saveAgreementAccepted();
  // This promise never settles. If `openApp` awaited the check before showing the app, the phase
  // would stay `checking` and the wait below would time out.
  jest.mocked(checkAndPromptAppUpdateOnce).mockReturnValue(new Promise(() => {}));
  const { result } = renderHook(useStartUp);
  expect(result.current.phase).toBe('checking');
  await waitFor(() => expect(result.current.phase).toBe('running'));
  expect(startServices).toHaveBeenCalledTimes(1);
  expect(checkAndPromptAppUpdateOnce).toHaveBeenCalledTimes(1);
});
