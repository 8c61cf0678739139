/*
 * Renders `useForm` on its own and checks what its values, error messages and drafts do when the
 * user types, submits, leaves or signs in. The drafts and their store are real, while the session,
 * the alert and the scrolling are mocked. A draft belongs to a user and a form id rather than to a
 * rendered hook, so tests unmount one form and open another to see what survived. `signIn` sets
 * the user for the next render, and `leaveApp` stands for closing the app.
 */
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

/**
 * Sets the user both for `useAuth`, which the hook reads while it renders, and for `sessionState`.
 * A form that is already open only notices the new user after `rerender`.
 */
function signIn(userKey: string | null) {
  const session = { userKey };
  jest.mocked(useAuth).mockReturnValue(session as ReturnType<typeof useAuth>);
  jest.mocked(sessionState).mockReturnValue(session as ReturnType<typeof sessionState>);
}

/**
 * Calls the handlers that were passed to `AppState.addEventListener`, whatever event they were
 * added for. The mock's record also keeps handlers that have been removed since.
 */
const leaveApp = () => jest.mocked(AppState.addEventListener).mock.calls.forEach(([, hear]) => hear('background'));

// Drafts outlive the hook that edited them. Without clearing them, text from one test would appear
// in the next, because most tests open the same shop as the same user.
beforeEach(async () => {
  signIn('lin');
  await clearFormDrafts();
});

test('fills in a second field at once from the text that the user types into the first', async () => {
  const { result } = renderHook(() => useForm(SHOP, EMPTY));
  // Both functions come from the first render, whose `values` stay empty. The second field can
  // still use the new name because `change` passes the draft's present values to its function: `{
  // name: '陈', city: '' }` gives the city '陈的城市'.
  const { change, field } = result.current;
  act(() => field('name').onChangeText('陈'));
  act(() => change(({ name }) => ({ city: `${name}的城市` })));
  expect(result.current.values).toEqual({ name: '陈', city: '陈的城市' });
});

test('shows an empty form after another user has signed in', () => {
  const { result, rerender } = renderHook(() => useForm(SHOP, EMPTY));
  // This `change` stays bound to the draft of 'lin'. Called after 'chen' has signed in, it must
  // not put the city into the form that 'chen' sees.
  const { change, field } = result.current;
  act(() => field('name').onChangeText('陈'));
  signIn('chen');
  rerender({});
  act(() => change({ city: '贵阳' }));
  expect(result.current.values).toEqual(EMPTY);
});

test('keeps what a guest has typed when they sign in to send the form', () => {
  signIn(null);
  const { result, rerender } = renderHook(() => useForm(SHOP, EMPTY));
  act(() => result.current.field('name').onChangeText('陈'));
  signIn('chen');
  rerender({});
  expect(result.current.values).toEqual({ name: '陈', city: '' });
  // A second sign-in runs the layout effect in `useFormDraft` again. The guest's draft must be
  // empty by then, or its text would be copied to this user too.
  signIn('lin');
  rerender({});
  expect(result.current.values).toEqual(EMPTY);
});

test("discards the user's older draft if they have typed something new before signing in", () => {
  signIn('chen');
  const older = renderHook(() => useForm(SHOP, EMPTY));
  act(() => older.result.current.change({ name: '陈', city: '贵阳' }));
  older.unmount();
  signIn(null);
  const { result, rerender } = renderHook(() => useForm(SHOP, { ...EMPTY }));
  act(() => result.current.field('name').onChangeText('陈晨'));
  signIn('chen');
  rerender({});
  // The empty city matters here: the guest's values are completed with `initial` before they go
  // into the draft, so '' replaces the older '贵阳'.
  expect(result.current.values).toEqual({ name: '陈晨', city: '' });
});

describe('form errors', () => {
  const open = () =>
    renderHook(() =>
      useForm(SHOP, EMPTY, {
        // A filled field yields `false` instead of a message, which counts as no problem. The name
        // comes first, so its message is the one in the alert when both are missing.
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

  test('marks all missing fields when the user submits the form', async () => {
    const { result } = open();
    const send = jest.fn();
    expect(getErrors(result.current)).toEqual([undefined, undefined]);
    await act(() => result.current.submit(send));
    // The third argument holds the alert's buttons, which the next test presses.
    expect(jest.mocked(presentAlert).mock.lastCall?.slice(0, 2)).toEqual(['提示', '请填写姓名']);
    expect(getErrors(result.current)).toEqual(['请填写姓名', '请选择城市']);
    act(() => result.current.field('name').onChangeText('陈'));
    expect(getErrors(result.current)).toEqual([undefined, '请选择城市']);
    expect(send).not.toHaveBeenCalled();
  });

  test('moves to the missing field when the user closes the error message', async () => {
    const { result } = open();
    const focus = jest.fn();
    // A plain object takes the place of the text input. The same object must later reach
    // `scrollToAndFocus`.
    result.current.field('name').ref({ focus });
    await act(() => result.current.submit(() => true));
    expect(scrollToAndFocus).not.toHaveBeenCalled();
    // Presses the first button of the alert. If there is no such button, nothing happens here and
    // the next expectation fails.
    await act(async () => jest.mocked(presentAlert).mock.lastCall?.[2]?.[0]?.onPress?.());
    expect(scrollToAndFocus).toHaveBeenCalledWith({ focus });
  });

  test("shows the server's error at a field until the user changes the text", () => {
    const { result } = open();
    act(() => result.current.field('name').onChangeText('陈'));
    // `check` accepts this name, so the error comes from this call alone and has to stay until the
    // text changes.
    act(() => result.current.showServerRejection('验证失败', '姓名不符', 'name'));
    expect(result.current.field('name').formError).toBe('姓名不符');
    act(() => result.current.field('name').onChangeText('陈建国'));
    expect(result.current.field('name').formError).toBeUndefined();
  });
});

test('sends the form only once when the user taps the button twice', async () => {
  const { result } = renderHook(() => useForm(SHOP, EMPTY));
  const send = jest.fn(async () => true);
  const press = () => result.current.submit(send);
  act(() => result.current.field('name').onChangeText('陈'));
  // Both presses happen before React can render `busy`, so the second one must be ignored without
  // relying on a disabled button.
  await act(async () => void (await Promise.all([press(), press()])));
  expect(send.mock.calls).toEqual([[{ name: '陈', city: '' }, expect.anything()]]);
  expect(result.current.values.name).toBe('陈');
});

/** Submits the form. The returned function then lets the server accept it. */
function send(of: ReturnType<typeof openShop>) {
  let answer = (_isDone: boolean) => {};
  const answered = new Promise<boolean>((resolve) => (answer = resolve));
  let sending: Promise<void> | undefined;
  // Starts submitting without waiting for the end, which would never come before `answer` is
  // called. `void` keeps the promise from `act`, which would otherwise have to be awaited.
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
/**
 * Reads the state that the page sees through the form's handle. An effect updates it after each
 * render.
 */
const getUnsaved = ({ result }: ReturnType<typeof openShop>) => result.current.field('name').form.state.unsaved;

/** Returns the form values that are still stored after a restart of the app. */
async function readStoredValues(person: string) {
  // Leaving the app makes open drafts store their values. Tests that check whether a draft was
  // stored earlier must read `unfinishedForms` directly instead.
  leaveApp();
  return unfinishedForms.read(JSON.stringify([person, 'shop', 7]));
}

test.each([
  ['form that keeps its text', false, '陈'],
  ['form that is emptied after sending', true, ''],
])(
  'marks a form as saved even if the user left and reopened it while it was being sent: %s',
  async (_how, clearsAfterSubmit, reads) => {
    const first = openShop({ clearsAfterSubmit });
    write(first, '陈');
    const arrive = send(first);
    // The submission goes on after this and marks the draft as saved. The reopened form uses the
    // same draft, so it sees the result although another hook sent it.
    first.unmount();

    const again = openShop({ clearsAfterSubmit });
    expect(again.result.current.values.name).toBe('陈');
    expect(getUnsaved(again)).toBe('values');
    await arrive();
    expect(getUnsaved(again)).toBeUndefined();
    expect(again.result.current.values.name).toBe(reads);
    expect(await readStoredValues('lin')).toBe('');
  },
);

test('stores the draft at least once per second while the user keeps typing', async () => {
  jest.useFakeTimers();
  const form = renderHook(() => useForm({ kind: 'shop', recordId: 'typing' }, EMPTY));
  // The texts are typed at 0, 300, 600, 900 and 1200 ms. Saving after one second finds the fourth
  // text, and the fifth is still waiting at 1500 ms. A delay that restarted with each change would
  // have stored nothing yet.
  for (const typed of ['陈', '陈建', '陈建国', '陈建国的', '陈建国的店']) {
    write(form, typed);
    act(() => jest.advanceTimersByTime(300));
  }
  jest.useRealTimers();
  expect(await unfinishedForms.read(JSON.stringify(['lin', 'shop', 'typing']))).toBe('{"name":"陈建国的"}');
});

test('stores the draft at once when the server refuses the form', async () => {
  const form = openShop();
  write(form, '陈');
  await act(() => form.result.current.submit(() => false));
  // Only changed fields are stored, so the empty city is missing from the text.
  expect(await unfinishedForms.read(JSON.stringify(['lin', 'shop', 7]))).toBe('{"name":"陈"}');
});

test('text typed while the form is being sent still counts as unsaved', async () => {
  const form = openShop();
  write(form, '陈');
  const arrive = send(form);
  // `submit` remembers the version that it sent. This change makes a newer one, so the answer for
  // '陈' can't mark '陈建国' as saved.
  write(form, '陈建国');
  await arrive();
  expect(getUnsaved(form)).toBe('values');
  expect(await readStoredValues('lin')).toBe('{"name":"陈建国"}');
});

test.each(['sent', 'discarded'])('marks a form as unsaved when the user retypes a text that was %s', async (end) => {
  const form = openShop();
  write(form, '谢谢惠顾');
  if (end === 'sent') await send(form)();
  act(() => form.result.current.reset());
  expect(getUnsaved(form)).toBeUndefined();
  // The text equals the one that was sent or discarded, but typing it again is a new change.
  // Comparing only the texts would lose it.
  write(form, '谢谢惠顾');
  expect(getUnsaved(form)).toBe('values');
  form.unmount();
  expect(openShop().result.current.values.name).toBe('谢谢惠顾');
});

test("doesn't restore text that the user has deleted", async () => {
  const form = openShop();
  write(form, '谢谢惠顾');
  // Stores the text first, so that the deletion has a stored draft to remove.
  leaveApp();
  write(form, '');
  form.unmount();
  expect(await readStoredValues('lin')).toBe('');
});

test('keeps a separate draft for each record', () => {
  const { result, rerender } = renderHook(
    ({ of: recordId }: { of: number }) => useForm({ kind: 'rating', recordId }, EMPTY),
    {
      initialProps: { of: 1 },
    },
  );
  act(() => result.current.field('name').onChangeText('很耐心'));
  // The hook stays mounted and only its record changes, so it must switch drafts in both
  // directions.
  rerender({ of: 2 });
  expect(result.current.values).toEqual(EMPTY);
  rerender({ of: 1 });
  expect(result.current.values.name).toBe('很耐心');
});

test('deletes the draft when the user signs out while the form is open', async () => {
  const form = openShop();
  write(form, '陈');
  // The form is still open and holds its text. Neither closing it nor leaving the app may store
  // that text again.
  await act(clearFormDrafts);
  form.unmount();
  expect(await readStoredValues('lin')).toBe('');
  expect(openShop().result.current.values).toEqual(EMPTY);
});

test("a response for a form that the user has closed doesn't change the next form", async () => {
  const first = openShop();
  write(first, '陈');
  // These functions belong to the first form and are called after it has closed, as a late
  // response would do.
  const { change, reset, markSaved } = first.result.current;
  act(() => first.result.current.field('name').form.state.discard());
  first.unmount();
  act(() => change({ city: '贵阳' }));

  const again = openShop();
  expect(again.result.current.values).toEqual(EMPTY);
  write(again, '林');
  act(() => reset());
  // Unlike `change` and `reset`, `markSaved` also works after unmounting. It passes the version of
  // the first form, which doesn't cover the newer '林'.
  act(() => markSaved());
  expect(again.result.current.values.name).toBe('林');
  expect(getUnsaved(again)).toBe('values');
});
