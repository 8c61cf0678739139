/*
 * Runs `useAssessmentProgress` against the sandbox server, from sign-in to the settled result, for
 * a user without progress and for a certified one whose progress request fails. Both cases expect
 * no failure, because a refused request still has to yield usable progress.
 */
import { renderHook, waitFor } from '@testing-library/react-native';

import { sandboxForEachTest } from '../../../../tests/sandboxForEachTest';
import { useIsScreenVisible } from '../../../services/navigation/useIsScreenVisible';
import { useAuth } from '../../../services/session/AuthContext';
import { login } from '../../../services/session/session';
import { useAssessmentProgress } from './assessmentProgress';

// `loadProgressOf` must give both mocked hooks their return values before it renders the hook
// under test.
jest.mock('../../../services/navigation/useIsScreenVisible');
jest.mock('../../../services/session/AuthContext');

// With this setting, the test server refuses requests for progress that doesn't exist yet.
const sandbox = sandboxForEachTest({ behaviour: { missingRecords: 'refused' } });

/** Signs in the user with this phone number, and returns the progress that the app loads. */
async function loadProgressOf(phone: string) {
  const { users } = sandbox.server;
  // The phone number must belong to a sandbox user, since `!` hides a missing one.
  const user = users.findByPhone(phone)!;
  await login(users.createToken(user), { phone });
  jest.mocked(useIsScreenVisible).mockReturnValue(true);
  jest.mocked(useAuth).mockReturnValue({ isLoggedIn: true, userKey: phone } as ReturnType<typeof useAuth>);
  const { result } = renderHook(useAssessmentProgress);
  await waitFor(() => expect(result.current.isLoading).toBe(false));
  return result.current;
}

test("opens the exam for talents (达人) without an error for a user who hasn't started it", async () => {
  const progress = await loadProgressOf('13800000002');
  expect(progress).toMatchObject({ failure: undefined, data: { examPassed: false, certified: false } });
});

test('shows a certified 达人 as certified although their progress fails to load', async () => {
  const path = '/api/public/talent-assessment/progress';
  sandbox.server.fakeReplies.add({ path, body: { success: false, message: '获取考核进度失败' } });
  // The progress request fails here, so `certified: true` can come only from the talent centre's
  // data, through the branch that returns `ALL_COMPLETED`.
  expect(await loadProgressOf('13800000004')).toMatchObject({ failure: undefined, data: { certified: true } });
});
