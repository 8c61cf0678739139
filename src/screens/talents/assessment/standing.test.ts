/*
 * Signs in a sandbox person, renders `useStanding` with mocked visibility and authentication, and
 * checks the standing once loading has ended. Someone who has yet to begin gets the default steps,
 * while a certified talent must not fall back to them.
 */
import { renderHook, waitFor } from '@testing-library/react-native';

import { sandboxForEachTest } from '../../../../tests/sandboxForEachTest';
import { useIsScreenVisible } from '../../../services/navigation/useIsScreenVisible';
import { useAuth } from '../../../services/session/AuthContext';
import { login } from '../../../services/session/session';
import { useStanding } from './standing';

jest.mock('../../../services/navigation/useIsScreenVisible');
jest.mock('../../../services/session/AuthContext');

// What this is about: the platform may refuse to tell of what nobody has begun.
const sandbox = sandboxForEachTest({ habits: { nothingYet: 'refused' } });

/** What the person with this phone number reads of their standing. */
async function standingOf(phone: string) {
  const { people } = sandbox.platform;
  const person = people.withPhone(phone)!;
  await login(people.signIn(person), { phone });
  jest.mocked(useIsScreenVisible).mockReturnValue(true);
  jest.mocked(useAuth).mockReturnValue({ isLoggedIn: true, userKey: phone } as ReturnType<typeof useAuth>);
  const { result } = renderHook(useStanding);
  // Loading covers the progress and, where needed, the account and the centre, so the data isn't
  // settled before it ends.
  await waitFor(() => expect(result.current.isLoading).toBe(false));
  return result.current;
}

test('whoever has yet to begin can learn and take the exam', async () => {
  const standing = await standingOf('13800000002');
  expect(standing).toMatchObject({ failure: undefined, data: { examPassed: false, certified: false } });
});

test('certified talents stay certified where the platform fails to tell how far they are', async () => {
  const path = '/api/public/talent-assessment/progress';
  sandbox.platform.faked.add({ path, body: { success: false, message: '获取考核进度失败' } });
  // A fallback to `BEGINNER` would also leave `failure` undefined, so `certified: true` is what
  // tells the two outcomes apart.
  expect(await standingOf('13800000004')).toMatchObject({ failure: undefined, data: { certified: true } });
});
