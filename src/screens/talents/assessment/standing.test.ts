import { renderHook, waitFor } from '@testing-library/react-native';

import { sandboxForEachTest } from '../../../../tests/sandboxForEachTest';
import { useInFront } from '../../../services/navigation/useInFront';
import { useAuth } from '../../../services/session/AuthContext';
import { login } from '../../../services/session/session';
import { useStanding } from './standing';

jest.mock('../../../services/navigation/useInFront');
jest.mock('../../../services/session/AuthContext');

// What this is about: the platform may refuse to tell of what nobody has begun.
const sandbox = sandboxForEachTest({ habits: { nothingYet: 'refused' } });

test('whoever has yet to begin can learn and take the exam', async () => {
  const { people } = sandbox.platform;
  const newcomer = people.withPhone('13800000002')!;
  await login(people.signIn(newcomer), { phone: newcomer.profile.phone });
  jest.mocked(useInFront).mockReturnValue(true);
  jest.mocked(useAuth).mockReturnValue({ isLoggedIn: true, personKey: 'own' } as ReturnType<typeof useAuth>);

  const { result } = renderHook(useStanding);
  await waitFor(() => expect(result.current.coming).toBe(false));
  expect(result.current).toMatchObject({ failure: undefined, data: { examPassed: false, certified: false } });
});
