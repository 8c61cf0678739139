/*
 * Takes one mounted hook through four sign-in states (chen, nobody, chen again, lin) and checks
 * whose text each of them shows.
 */
import { act, renderHook } from '@testing-library/react-native';

import { useAuth } from '../services/session/AuthContext';
import { sessionState } from '../services/session/session';
import { useUserScopedState } from './useUserScopedState';

jest.mock('../services/session/AuthContext');
jest.mock('../services/session/session', () => ({ sessionState: jest.fn() }));

const signIn = (userKey?: string) => {
  // Both mocks get the same key, because `change` ignores an edit when `sessionState()` names
  // another user than the last render did.
  const session = { userKey };
  jest.mocked(useAuth).mockReturnValue(session as ReturnType<typeof useAuth>);
  jest.mocked(sessionState).mockReturnValue(session as ReturnType<typeof sessionState>);
};

test('restores the typed text when the same user signs in again', () => {
  signIn('chen');
  const { result, rerender } = renderHook(() => useUserScopedState({ name: '' }));
  const [, change] = result.current;
  act(() => change(() => ({ name: '辣子鸡' })));

  signIn();
  rerender({});
  // This edit goes to the signed-out state, so chen's stored text survives it.
  act(() => result.current[1]((old) => ({ ...old })));
  expect(result.current[0]).toEqual({ name: '' });

  signIn('chen');
  rerender({});
  expect(result.current[0]).toEqual({ name: '辣子鸡' });

  signIn('lin');
  rerender({});
  expect(result.current[0]).toEqual({ name: '' });
});
