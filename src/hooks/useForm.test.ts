import { act, renderHook, waitFor } from '@testing-library/react-native';
import { AppState } from 'react-native';

import { showAlert } from '../platform/alerts/alert';
import { bringIntoSight } from '../platform/view/bringIntoSight';
import { useAuth } from '../services/session/AuthContext';
import { sessionState } from '../services/session/session';
import { useForm } from './useForm';

jest.mock('../platform/alerts/alert', () => ({ showAlert: jest.fn() }));
jest.mock('../platform/view/bringIntoSight', () => ({ bringIntoSight: jest.fn() }));
jest.mock('../services/session/AuthContext');
jest.mock('../services/session/session', () => ({ sessionState: jest.fn() }));

const EMPTY = { name: '', city: '' };

function signIn(personKey: string) {
  const session = { personKey };
  jest.mocked(useAuth).mockReturnValue(session as ReturnType<typeof useAuth>);
  jest.mocked(sessionState).mockReturnValue(session as ReturnType<typeof sessionState>);
}

const leaveApp = () => jest.mocked(AppState.addEventListener).mock.calls.forEach(([, hear]) => hear('background'));

beforeEach(() => signIn('lin'));

test('what is typed while a look-up runs stays, and a look-up sees it', async () => {
  const { result } = renderHook(() => useForm('shop', EMPTY));
  const { change, field } = result.current;
  act(() => field('name').onChangeText('陈'));
  act(() => change(({ name }) => ({ city: `${name}的城市` })));
  expect(result.current.values).toEqual({ name: '陈', city: '陈的城市' });
});

test('what somebody has filled in, and what comes late for them, is not for the next person', () => {
  const { result, rerender } = renderHook(() => useForm('shop', EMPTY));
  const { change, field } = result.current;
  act(() => field('name').onChangeText('陈'));
  signIn('chen');
  rerender({});
  act(() => change({ city: '贵阳' }));
  expect(result.current.values).toEqual(EMPTY);
});

describe('a form with something missing', () => {
  const open = () =>
    renderHook(() =>
      useForm('shop', EMPTY, {
        check: ({ name, city }) => [
          [!name && '请填写姓名', 'name'],
          [!city && '请选择城市', 'city'],
        ],
      }),
    );
  const marksOf = ({ field }: ReturnType<typeof open>['result']['current']) => [field('name').mark, field('city').mark];

  test('tells the first thing, marks them all, and each until it is filled in', async () => {
    const { result } = open();
    const send = jest.fn();
    expect(marksOf(result.current)).toEqual([undefined, undefined]);
    await act(() => result.current.submit(send));
    expect(jest.mocked(showAlert).mock.lastCall?.slice(0, 2)).toEqual(['提示', '请填写姓名']);
    expect(marksOf(result.current)).toEqual(['请填写姓名', '请选择城市']);
    act(() => result.current.field('name').onChangeText('陈'));
    expect(marksOf(result.current)).toEqual([undefined, '请选择城市']);
    expect(send).not.toHaveBeenCalled();
  });

  test('leads to it once people have read what is wrong', async () => {
    const { result } = open();
    const focus = jest.fn();
    result.current.field('name').ref({ focus });
    await act(() => result.current.submit(() => true));
    expect(bringIntoSight).not.toHaveBeenCalled();
    await act(async () => jest.mocked(showAlert).mock.lastCall?.[2]?.[0]?.onPress?.());
    expect(bringIntoSight).toHaveBeenCalledWith({ focus });
  });

  test('keeps what the platform has refused in sight until something else stands there', () => {
    const { result } = open();
    act(() => result.current.field('name').onChangeText('陈'));
    act(() => result.current.refuse('验证失败', '姓名不符', 'name'));
    expect(result.current.field('name').mark).toBe('姓名不符');
    act(() => result.current.field('name').onChangeText('陈建国'));
    expect(result.current.field('name').mark).toBeUndefined();
  });
});

test('two presses send one form', async () => {
  const { result } = renderHook(() => useForm('shop', EMPTY));
  const send = jest.fn(async () => true);
  const press = () => result.current.submit(send);
  act(() => result.current.field('name').onChangeText('陈'));
  await act(async () => void (await Promise.all([press(), press()])));
  expect(send.mock.calls).toEqual([[{ name: '陈', city: '' }]]);
  expect(result.current.values.name).toBe('陈');
});

test.each([
  ['stays, as the record reads now', false, '陈'],
  ['leaves it empty for the next', true, ''],
])(
  'what arrives after its page was left is nothing to lose where the form was opened again, and %s',
  async (_how, makesNew, reads) => {
    const open = () => renderHook(() => useForm('shop', EMPTY, { makesNew }));
    const first = open();
    act(() => first.result.current.field('name').onChangeText('陈'));
    let arrive = (_isDone: boolean) => {};
    const answer = new Promise<boolean>((resolve) => (arrive = resolve));
    let sending: Promise<void> | undefined;
    await act(async () => void (sending = first.result.current.submit(() => answer)));
    first.unmount();

    const { result } = open();
    const { form } = result.current.field('name');
    await waitFor(() => expect(result.current.values.name).toBe('陈'));
    expect(form.hold.loss).toBe('words');
    await act(async () => {
      arrive(true);
      await sending;
    });
    expect(form.hold.loss).toBeUndefined();
    expect(result.current.values.name).toBe(reads);
  },
);

test('words that were given up come back when they are written again', async () => {
  const open = () => renderHook(() => useForm('reply', EMPTY));
  const first = open();
  const write = () => act(() => first.result.current.field('name').onChangeText('谢谢惠顾'));
  write();
  act(() => first.result.current.restart());
  write();
  first.unmount();
  const { result } = open();
  await waitFor(() => expect(result.current.values.name).toBe('谢谢惠顾'));
});

test('words that were taken back do not return, though they were kept while another app was in front', async () => {
  const open = () => renderHook(() => useForm('feedback', EMPTY));
  const first = open();
  const write = (text: string) => act(() => first.result.current.field('name').onChangeText(text));
  write('谢谢惠顾');
  await act(async () => leaveApp());
  write('');
  first.unmount();
  const { result } = open();
  await act(async () => {});
  expect(result.current.values.name).toBe('');
});
