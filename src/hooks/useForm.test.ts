import { act, renderHook } from '@testing-library/react-native';
import { AppState } from 'react-native';

import { presentAlert } from '../platform/alerts/alert';
import { scrollToAndFocus } from '../platform/view/scrollToAndFocus';
import { clearFormDrafts } from '../services/forms/Draft';
import { unfinishedForms } from '../services/forms/unfinishedForms';
import { useAuth } from '../services/session/AuthContext';
import { sessionState } from '../services/session/session';
import { useForm } from './useForm';

jest.mock('../platform/alerts/alert', () => ({ presentAlert: jest.fn() }));
jest.mock('../platform/view/scrollToAndFocus', () => ({ scrollToAndFocus: jest.fn() }));
jest.mock('../services/session/AuthContext');
jest.mock('../services/session/session', () => ({ sessionState: jest.fn() }));

const SHOP = { kind: 'shop', recordId: 7 };
const EMPTY = { name: '', city: '' };

function signIn(userKey: string) {
  const session = { userKey };
  jest.mocked(useAuth).mockReturnValue(session as ReturnType<typeof useAuth>);
  jest.mocked(sessionState).mockReturnValue(session as ReturnType<typeof sessionState>);
}

const leaveApp = () => jest.mocked(AppState.addEventListener).mock.calls.forEach(([, hear]) => hear('background'));

beforeEach(async () => {
  signIn('lin');
  await clearFormDrafts();
});

test('what is typed while a look-up runs stays, and a look-up sees it', async () => {
  const { result } = renderHook(() => useForm(SHOP, EMPTY));
  const { change, field } = result.current;
  act(() => field('name').onChangeText('陈'));
  act(() => change(({ name }) => ({ city: `${name}的城市` })));
  expect(result.current.values).toEqual({ name: '陈', city: '陈的城市' });
});

test('what somebody has filled in, and what comes late for them, is not for the next person', () => {
  const { result, rerender } = renderHook(() => useForm(SHOP, EMPTY));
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
      useForm(SHOP, EMPTY, {
        check: ({ name, city }) => [
          [!name && '请填写姓名', 'name'],
          [!city && '请选择城市', 'city'],
        ],
      }),
    );
  const getErrors = ({ field }: ReturnType<typeof open>['result']['current']) => [
    field('name').formError,
    field('city').formError,
  ];

  test('tells the first thing, marks them all, and each until it is filled in', async () => {
    const { result } = open();
    const send = jest.fn();
    expect(getErrors(result.current)).toEqual([undefined, undefined]);
    await act(() => result.current.submit(send));
    expect(jest.mocked(presentAlert).mock.lastCall?.slice(0, 2)).toEqual(['提示', '请填写姓名']);
    expect(getErrors(result.current)).toEqual(['请填写姓名', '请选择城市']);
    act(() => result.current.field('name').onChangeText('陈'));
    expect(getErrors(result.current)).toEqual([undefined, '请选择城市']);
    expect(send).not.toHaveBeenCalled();
  });

  test('leads to it once people have read what is wrong', async () => {
    const { result } = open();
    const focus = jest.fn();
    result.current.field('name').ref({ focus });
    await act(() => result.current.submit(() => true));
    expect(scrollToAndFocus).not.toHaveBeenCalled();
    await act(async () => jest.mocked(presentAlert).mock.lastCall?.[2]?.[0]?.onPress?.());
    expect(scrollToAndFocus).toHaveBeenCalledWith({ focus });
  });

  test('keeps what the platform has refused in sight until something else stands there', () => {
    const { result } = open();
    act(() => result.current.field('name').onChangeText('陈'));
    act(() => result.current.showServerRejection('验证失败', '姓名不符', 'name'));
    expect(result.current.field('name').formError).toBe('姓名不符');
    act(() => result.current.field('name').onChangeText('陈建国'));
    expect(result.current.field('name').formError).toBeUndefined();
  });
});

test('two presses send one form', async () => {
  const { result } = renderHook(() => useForm(SHOP, EMPTY));
  const send = jest.fn(async () => true);
  const press = () => result.current.submit(send);
  act(() => result.current.field('name').onChangeText('陈'));
  await act(async () => void (await Promise.all([press(), press()])));
  expect(send.mock.calls).toEqual([[{ name: '陈', city: '' }, expect.anything()]]);
  expect(result.current.values.name).toBe('陈');
});

/** Submits the form. The returned function then lets the server accept it. */
function send(of: ReturnType<typeof openShop>) {
  let answer = (_isDone: boolean) => {};
  const answered = new Promise<boolean>((resolve) => (answer = resolve));
  let sending: Promise<void> | undefined;
  act(() => void (sending = of.result.current.submit(() => answered)));
  return () =>
    act(async () => {
      answer(true);
      await sending;
    });
}

const openShop = (options?: { clearsAfterSubmit: boolean }) => renderHook(() => useForm(SHOP, EMPTY, options));
const write = ({ result }: ReturnType<typeof openShop>, name: string) =>
  act(() => result.current.field('name').onChangeText(name));
const getUnsaved = ({ result }: ReturnType<typeof openShop>) => result.current.field('name').form.state.unsaved;

/** Returns the form values that are still stored after a restart of the app. */
async function takeStoredValues(person: string) {
  leaveApp();
  return unfinishedForms.take(JSON.stringify([person, 'shop', 7]));
}

test.each([
  ['stays, as the record reads now', false, '陈'],
  ['leaves it empty for the next', true, ''],
])(
  'what arrives after its page was left is nothing to lose where the form was opened again, and %s',
  async (_how, clearsAfterSubmit, reads) => {
    const first = openShop({ clearsAfterSubmit });
    write(first, '陈');
    const arrive = send(first);
    first.unmount();

    const again = openShop({ clearsAfterSubmit });
    expect(again.result.current.values.name).toBe('陈');
    expect(getUnsaved(again)).toBe('values');
    await arrive();
    expect(getUnsaved(again)).toBeUndefined();
    expect(again.result.current.values.name).toBe(reads);
    expect(await takeStoredValues('lin')).toBe('');
  },
);

test('whoever types on without a pause loses at most a second of it with a page that breaks down', async () => {
  jest.useFakeTimers();
  const form = renderHook(() => useForm({ kind: 'shop', recordId: 'typing' }, EMPTY));
  for (const typed of ['陈', '陈建', '陈建国', '陈建国的', '陈建国的店']) {
    write(form, typed);
    act(() => jest.advanceTimersByTime(300));
  }
  jest.useRealTimers();
  expect(await unfinishedForms.take(JSON.stringify(['lin', 'shop', 'typing']))).toBe('{"name":"陈建国的"}');
});

test('what was refused is kept at once, wherever people are by then', async () => {
  const form = openShop();
  write(form, '陈');
  await act(() => form.result.current.submit(() => false));
  expect(await unfinishedForms.take(JSON.stringify(['lin', 'shop', 7]))).toBe('{"name":"陈"}');
});

test('what is typed while the form is sent has yet to leave, also after a reload', async () => {
  const form = openShop();
  write(form, '陈');
  const arrive = send(form);
  write(form, '陈建国');
  await arrive();
  expect(getUnsaved(form)).toBe('values');
  expect(await takeStoredValues('lin')).toBe('{"name":"陈建国"}');
});

test.each(['sent', 'given up'])('words that were %s are asked about when they are written again', async (end) => {
  const form = openShop();
  write(form, '谢谢惠顾');
  if (end === 'sent') await send(form)();
  act(() => form.result.current.reset());
  expect(getUnsaved(form)).toBeUndefined();
  write(form, '谢谢惠顾');
  expect(getUnsaved(form)).toBe('values');
  form.unmount();
  expect(openShop().result.current.values.name).toBe('谢谢惠顾');
});

test('words that were taken back do not return, though they were kept while another app was in front', async () => {
  const form = openShop();
  write(form, '谢谢惠顾');
  leaveApp();
  write(form, '');
  form.unmount();
  expect(await takeStoredValues('lin')).toBe('');
});

test('what was written about one thing stands in no form about another', () => {
  const { result, rerender } = renderHook(
    ({ of: recordId }: { of: number }) => useForm({ kind: 'rating', recordId }, EMPTY),
    {
      initialProps: { of: 1 },
    },
  );
  act(() => result.current.field('name').onChangeText('很耐心'));
  rerender({ of: 2 });
  expect(result.current.values).toEqual(EMPTY);
  rerender({ of: 1 });
  expect(result.current.values.name).toBe('很耐心');
});

test('nothing of it outlives a sign-out, though its page goes later', async () => {
  const form = openShop();
  write(form, '陈');
  await act(clearFormDrafts);
  form.unmount();
  expect(await takeStoredValues('lin')).toBe('');
  expect(openShop().result.current.values).toEqual(EMPTY);
});

test('what comes late for a form that was left stands in no later one, and takes nothing from it', async () => {
  const first = openShop();
  write(first, '陈');
  const { change, reset, markSaved } = first.result.current;
  act(() => first.result.current.field('name').form.state.discard());
  first.unmount();
  act(() => change({ city: '贵阳' }));

  const again = openShop();
  expect(again.result.current.values).toEqual(EMPTY);
  write(again, '林');
  act(() => reset());
  act(() => markSaved());
  expect(again.result.current.values.name).toBe('林');
  expect(getUnsaved(again)).toBe('values');
});
