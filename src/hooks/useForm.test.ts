import { act, renderHook } from '@testing-library/react-native';

import { showAlert } from '../platform/alerts/alert';
import { useAuth } from '../services/session/AuthContext';
import { sessionState } from '../services/session/session';
import { useForm } from './useForm';

jest.mock('../platform/alerts/alert', () => ({ showAlert: jest.fn() }));
jest.mock('../services/session/AuthContext');
jest.mock('../services/session/session', () => ({ sessionState: jest.fn() }));

const EMPTY = { name: '', city: '' };

function signIn(personKey: string) {
  const session = { personKey };
  jest.mocked(useAuth).mockReturnValue(session as ReturnType<typeof useAuth>);
  jest.mocked(sessionState).mockReturnValue(session as ReturnType<typeof sessionState>);
}

beforeEach(() => signIn('lin'));

test('what is typed while a look-up runs stays, and a look-up sees it', async () => {
  const { result } = renderHook(() => useForm(EMPTY));
  const { change, field } = result.current;
  act(() => field('name').onChangeText('陈'));
  act(() => change(({ name }) => ({ city: `${name}的城市` })));
  expect(result.current.values).toEqual({ name: '陈', city: '陈的城市' });
});

test('what somebody has filled in, and what comes late for them, is not for the next person', () => {
  const { result, rerender } = renderHook(() => useForm(EMPTY));
  const { change, field } = result.current;
  act(() => field('name').onChangeText('陈'));
  signIn('chen');
  rerender({});
  act(() => change({ city: '贵阳' }));
  expect(result.current.values).toEqual(EMPTY);
});

test('two presses send one form, and none that has a problem', async () => {
  const { result } = renderHook(() => useForm(EMPTY, ({ name }) => (name ? undefined : '请填写姓名')));
  const send = jest.fn(async () => {});
  const press = () => result.current.submit(send);
  await act(press);
  expect(showAlert).toHaveBeenCalledWith('提示', '请填写姓名');
  act(() => result.current.field('name').onChangeText('陈'));
  await act(async () => void (await Promise.all([press(), press()])));
  expect(send.mock.calls).toEqual([[{ name: '陈', city: '' }]]);
});
