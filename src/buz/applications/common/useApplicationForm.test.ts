/*
 * Exercises the application form hook together with the real draft store, while the signed-in user
 * is mocked. Most cases type into the form, let a save, a send or a photo reading overlap with
 * something else, and then compare the stored JSON or the form's values. State changes go through
 * act, and result.current has to be read again afterwards, because each render gives a new object.
 */
import { act, renderHook } from '@testing-library/react-native';

import { privateStorage } from '../../../platform/storage/privateStorage';
import { createApplicationDraftStore } from '../../../services/applications/applicationDrafts';
import { useAuth } from '../../../services/session/AuthContext';
import { sessionState } from '../../../services/session/session';
import { useApplicationForm } from './useApplicationForm';

// Replaces the module with automatic mocks, so useAuth returns nothing useful until signIn has set
// a session.
jest.mock('../../../services/session/AuthContext');
jest.mock('../../../services/session/session', () => ({ sessionState: jest.fn() }));

/**
 * The store writes under this key, so the tests can read or plant the raw JSON there without going
 * through the store.
 */
const KEY = 'test_apply_draft';
const drafts = createApplicationDraftStore(KEY);
const EMPTY = { agreed: false, step: 0, ocrLegalPersonName: '', subjectName: '', address: '', licenceUrl: '' };

/**
 * Gives the hook and the plain function the same session, so that both agree on the user.
 * signIn('chen') sets both keys to chen, while signIn(null, 'lin') means signed out with lin as
 * the last user.
 */
function signIn(userKey: string | null, lastUserKey = userKey) {
  const session = { userKey, lastUserKey };
  jest.mocked(useAuth).mockReturnValue(session as ReturnType<typeof useAuth>);
  jest.mocked(sessionState).mockReturnValue(session as ReturnType<typeof sessionState>);
}

async function open() {
  const opened = renderHook(() =>
    useApplicationForm({
      drafts,
      empty: EMPTY,
      // The address doesn't count as content here, so a form with only an address is treated as
      // empty.
      hasContent: ({ subjectName, licenceUrl }) => Boolean(subjectName || licenceUrl),
      // Starts from EMPTY so that fields missing in an older draft get a value. The trimming makes
      // the restored text differ from the stored one, which a later test relies on.
      restore: (draft) => ({ ...EMPTY, ...draft, subjectName: String(draft.subjectName).trim() }),
      accountValues: {},
    }),
  );
  // Wait until the form has checked whether there is a draft.
  await waitForPromises();
  return opened;
}
/**
 * The ref rather than its current value, so that helpers see the latest render each time they read
 * it.
 */
type Form = Awaited<ReturnType<typeof open>>['result'];

/**
 * A missing entry is read as the text 'null', which parses to null, so toBeNull means that nothing
 * is stored.
 */
const stored = async () => JSON.parse((await privateStorage.getItem(KEY)) ?? 'null');
/**
 * A timer of 0 ms fires only after the promise callbacks already queued, which lets pending
 * storage work go on before the test looks at it.
 */
const waitForPromises = () => act(async () => void (await new Promise((resolve) => setTimeout(resolve, 0))));

// Storage outlives a single test, so a draft left by one would otherwise show up in the next.
beforeEach(async () => {
  await privateStorage.removeItem(KEY);
  signIn('lin');
});

test('saves the draft for the user who typed it although another user has signed in', async () => {
  const { result, rerender, unmount } = await open();
  act(() => result.current.change({ subjectName: '面馆' }));
  signIn(null, 'lin');
  rerender({});
  // There is no rerender after this, so the form closes while the session already belongs to chen.
  // The draft still has to go to lin, who typed it.
  signIn('chen');
  unmount();
  await waitForPromises();
  expect(await stored()).toMatchObject({ subjectName: '面馆', owner: 'lin' });
});

test('deletes the draft of an application that was sent', async () => {
  const { result, unmount } = await open();
  act(() => result.current.change({ subjectName: '面馆' }));
  await act(async () => {
    // Deliberately not awaited: the save is still under way when the form is cleared, and it must
    // not bring the draft back.
    void result.current.save();
    await result.current.clearFormAndDraft();
  });
  expect(await stored()).toBeNull();
  expect(result.current.values).toEqual(EMPTY);

  // Clearing must not stop later saves, so the same form is filled in again and closed.
  act(() => result.current.change({ subjectName: '鱼馆' }));
  unmount();
  await waitForPromises();
  expect(await stored()).toMatchObject({ subjectName: '鱼馆' });
});

test.each([
  ['deletes the draft of a sent application if the next one is still empty', {}, null],
  [
    'keeps the draft of the next application when the previous one has been sent',
    { subjectName: '鱼馆' },
    { subjectName: '鱼馆' },
  ],
])('%s', async (_title, typed, left) => {
  const { result } = await open();
  act(() => result.current.change({ subjectName: '面馆' }));
  await act(async () => void (await result.current.save()));
  // Kept from before startOver, so that clearFormAndDraft can tell the application that was sent
  // from the one now in the form.
  const sent = result.current.values;
  act(() => result.current.startOver());
  act(() => result.current.change(typed));
  await act(async () => void (Object.keys(typed).length > 0 && (await result.current.save())));
  await act(() => result.current.clearFormAndDraft(sent));
  expect(await stored()).toEqual(left && expect.objectContaining(left));
});

test.each([
  ['if it still shows', 'the same application', {}, ''],
  ['not if it shows', 'another application', { subjectName: '鱼馆' }, '鱼馆'],
])('empties a form that the user reopened while it was being sent: %s %s', async (_does, _which, typed, left) => {
  const first = await open();
  act(() => first.result.current.change({ subjectName: '面馆', step: 3 }));
  first.unmount();
  await waitForPromises();
  const { result } = await open();
  // The second form loads the draft that the first one saved on closing, but stands at step 1
  // instead of 3. The different step alone must not make it count as another application.
  await act(async () => result.current.replaceValues({ ...(await result.current.loadDraft())!, step: 1, ...typed }));
  await act(() => first.result.current.clearFormAndDraft());
  expect(result.current.values.subjectName).toBe(left);
});

test('when the user starts a new application, its draft contains nothing of the old one', async () => {
  const { result } = await open();
  const changeAndSave = async (changes: Partial<typeof EMPTY>) => {
    act(() => result.current.change(changes));
    await act(async () => void (await result.current.save()));
  };
  await changeAndSave({ subjectName: '面馆', address: '花果街36号' });
  act(() => result.current.startOver());
  await changeAndSave({ licenceUrl: 'https://cdn/other.jpg' });
  expect(await stored()).toMatchObject({ subjectName: '', address: '', licenceUrl: 'https://cdn/other.jpg' });
});

test("asks before a new application replaces a stored draft, even if the draft can't be read", async () => {
  await drafts.save('lin', { ...EMPTY, subjectName: '面馆' });
  const { result } = await open();
  // Fails only the next read, and is set after open, whose own check for a draft has finished by
  // then.
  jest.spyOn(privateStorage, 'getItem').mockRejectedValueOnce(new Error('The phone is locked.'));
  expect(await act(() => result.current.hasUndecidedDraft())).toBe(true);
});

test('keeps the text of a restored draft when the user fills in another field', async () => {
  // Written straight to storage with a leading space, so that restore has something to change: '
  // 面馆' becomes '面馆', and that has to survive the change of address.
  await privateStorage.setItem(KEY, JSON.stringify({ ...EMPTY, subjectName: ' 面馆', owner: 'lin' }));
  const { result } = await open();
  await act(async () => result.current.replaceValues((await result.current.loadDraft())!));
  act(() => result.current.change({ address: '花果街36号' }));
  await act(async () => void (await result.current.save()));
  expect(await stored()).toMatchObject({ subjectName: '面馆', address: '花果街36号' });
});

describe('text recognition of a photo', () => {
  const fields = { subjectName: '执照上的名称', address: '花果街36号' };

  // Starts a recognition, runs meanwhile while it is still open, and only then delivers the
  // fields. The values in before are the ones from which the form can tell what the user has
  // changed since.
  const read = async (
    form: Form,
    recognizedFields = fields,
    before = form.current.values,
    meanwhile = (_form: Form) => {},
  ) => {
    // A placeholder until the promise hands over its resolve function, which lets the test decide
    // when the reading ends.
    let finishRecognition = (_reading: { fields: typeof fields }) => {};
    const recognition = new Promise<{ fields: typeof fields }>((resolve) => {
      finishRecognition = resolve;
    });
    let done: Promise<unknown> | undefined;
    act(() => {
      done = form.current.fillFromPhoto('licenceUrl', 'https://cdn/licence.jpg', () => recognition, before);
    });
    act(() => meanwhile(form));
    await act(async () => {
      finishRecognition({ fields: recognizedFields });
      await done;
    });
  };
  const readWhile = async (meanwhile: (form: Form) => void) => {
    const { result } = await open();
    await read(result, fields, result.current.values, meanwhile);
    return result.current;
  };

  test('fills in from a photo only fields that the user has not changed', async () => {
    const form = await readWhile(({ current }) => current.change({ subjectName: '自己填写的' }));
    expect(form.values).toMatchObject({ subjectName: '自己填写的', address: '花果街36号' });
    expect([form.isFilledFromPhoto('subjectName'), form.isFilledFromPhoto('address')]).toEqual([false, true]);
  });

  // Both readings get the same before, taken while the form was empty. The address has been typed
  // since then and stays, whereas 第一张 came from a photo and gives way to 第二张.
  test('replaces text from an earlier photo, but not what the user has typed', async () => {
    const { result } = await open();
    const before = result.current.values;
    act(() => result.current.change({ address: '自己填写的' }));
    await read(result, { ...fields, subjectName: '第一张' }, before);
    await read(result, { ...fields, subjectName: '第二张' }, before);
    expect(result.current.values).toMatchObject({ subjectName: '第二张', address: '自己填写的' });
  });

  // Comparing with EMPTY also shows that the late reading doesn't put the photo's address back.
  test.each([
    ['the user has removed the photo', (form: Form) => form.current.change({ licenceUrl: '' })],
    ['the user has emptied the form', (form: Form) => form.current.startOver()],
  ])('fills in nothing from a photo if %s', async (_why, meanwhile) => {
    expect((await readWhile(meanwhile)).values).toEqual(EMPTY);
  });
});

// Closing normally saves what was typed, as the first test shows, so a removed draft must not be
// written again then.
test('a deleted draft stays deleted when the form closes', async () => {
  const { result, unmount } = await open();
  act(() => result.current.change({ subjectName: '面馆' }));
  await act(async () => void (await result.current.removeDraft()));
  unmount();
  await waitForPromises();
  expect(await stored()).toBeNull();
});
