/*
 * Tests what the record form sends and which typed text it keeps. `open` renders the form for
 * record 7, and a different `kind` gives each test a form ID of its own. The tests type through
 * `field`, then call `send` with a callback that reports a chosen result, and read the values that
 * were sent or that a newly opened form shows.
 */
import { act, renderHook } from '@testing-library/react-native';

import { presentAlert } from '../platform/alerts/alert';
import type { DialogOrigin } from '../platform/alerts/dialogOrigin';
import type { ActionResult, ShowResult } from '../services/exactlyOnce/exactlyOnceAction';
import { useAuth } from '../services/session/AuthContext';
import { sessionState } from '../services/session/session';
import { useRecordForm } from './useRecordForm';

jest.mock('../platform/alerts/alert', () => ({ presentAlert: jest.fn() }));
jest.mock('../services/session/AuthContext');
jest.mock('../services/session/session', () => ({ sessionState: jest.fn() }));

beforeEach(() => {
  // Both mocks return the same object, so the two sources of the session can't disagree about the
  // user.
  const session = { userKey: 'chen' };
  jest.mocked(useAuth).mockReturnValue(session as ReturnType<typeof useAuth>);
  jest.mocked(sessionState).mockReturnValue(session as ReturnType<typeof sessionState>);
});

const STORED = { name: '辣子鸡', price: '39.9', note: '' };
const open = (kind: string, loadCurrent?: () => Promise<{ success: boolean; data: typeof STORED }>) =>
  renderHook(({ stored }: { stored: typeof STORED }) => useRecordForm({ kind, recordId: 7 }, stored, { loadCurrent }), {
    initialProps: { stored: STORED },
  });

test("before sending a form, loads the newest values of the fields that the user hasn't changed", async () => {
  const { result, rerender } = open('follows', async () => ({ success: true, data: { ...STORED, price: '48' } }));
  act(() => result.current.field('note').onChangeText('现炒'));
  act(() => result.current.field('name').onChangeText('鸡'));
  // Typing the original name again makes the field count as unchanged, so it follows the new
  // stored name below, while the note keeps what was typed.
  act(() => result.current.field('name').onChangeText('辣子鸡'));
  rerender({ stored: { ...STORED, name: '花溪辣子鸡', price: '45' } });
  expect(result.current.values).toEqual({ name: '花溪辣子鸡', price: '45', note: '现炒' });

  const settle = jest.fn(async (_sent: typeof STORED, showResult: ShowResult<unknown, boolean>, origin: DialogOrigin) =>
    showResult({ outcome: 'done' }, origin),
  );
  await act(() => result.current.send(settle, () => {}));
  // The sent values start from the loaded record, not from the rerendered one: the name is '辣子鸡'
  // again, and the price is 48 instead of 45. Only the typed note is laid over them.
  expect(settle.mock.lastCall?.[0]).toEqual({ name: '辣子鸡', price: '48', note: '现炒' });
});

test.each<[string, ActionResult<unknown>]>([
  ['refused by the server', { outcome: 'refused', message: '含有敏感词' }],
  ['no response', { outcome: 'unknown', message: '暂未收到结果' }],
  ['an earlier attempt succeeded', { outcome: 'earlier' }],
  ['held back by the app', { outcome: 'heldBack' }],
])('keeps the typed text of a form that the user has left if sending it fails: %s', async (_what, actionResult) => {
  const { result, unmount } = open('left');
  act(() => result.current.field('note').onChangeText('现炒'));
  let answer = () => {};
  // Holds the result back until the form has been unmounted.
  const answered = new Promise<void>((resolve) => (answer = resolve));
  let sending: Promise<void> | undefined;
  // The sending is started but not awaited here, because it can't finish before `answer` is
  // called.
  act(() => {
    sending = result.current.send(
      (_sent, showResult, origin) => answered.then(() => showResult(actionResult, origin)),
      () => {},
    );
  });
  unmount();
  answer();
  await sending;
  // Only 'refused' and 'unknown' carry a message that the hint can be added to. The typed text
  // must survive in all four cases.
  if ('message' in actionResult) expect(jest.mocked(presentAlert).mock.lastCall?.[1]).toContain('已为您保留');

  const again = open('left');
  expect(again.result.current.values.note).toBe('现炒');
  // `reset` discards the kept text, so the next form opens with the empty stored note.
  act(() => again.result.current.reset());
  again.unmount();
  expect(open('left').result.current.values.note).toBe('');
});
