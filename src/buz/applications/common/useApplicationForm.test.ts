import { act, renderHook } from '@testing-library/react-native';

import { privateStorage } from '../../../platform/storage/privateStorage';
import { createApplicationDraftStore } from '../../../services/applications/applicationDrafts';
import { useAuth } from '../../../services/session/AuthContext';
import { sessionState } from '../../../services/session/session';
import { useApplicationForm } from './useApplicationForm';

jest.mock('../../../services/session/AuthContext');
jest.mock('../../../services/session/session', () => ({ sessionState: jest.fn() }));

const KEY = 'test_apply_draft';
const drafts = createApplicationDraftStore(KEY, 'idCard');
const EMPTY = { agreed: false, step: 0, ocrLegalPersonName: '', subjectName: '', address: '', licenceUrl: '' };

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
      hasContent: ({ subjectName, licenceUrl }) => Boolean(subjectName || licenceUrl),
      restore: (draft) => ({ ...EMPTY, ...draft, subjectName: String(draft.subjectName).trim() }),
      accountValues: {},
    }),
  );
  // Wait until the form has checked whether there is a draft.
  await waitForPromises();
  return opened;
}
type Form = Awaited<ReturnType<typeof open>>['result'];

const stored = async () => JSON.parse((await privateStorage.getItem(KEY)) ?? 'null');
const waitForPromises = () => act(async () => void (await new Promise((resolve) => setTimeout(resolve, 0))));

beforeEach(async () => {
  await privateStorage.removeItem(KEY);
  signIn('lin');
});

test('what was typed last is stored when the form closes, for whom it belongs to', async () => {
  const { result, rerender, unmount } = await open();
  act(() => result.current.change({ subjectName: '面馆' }));
  signIn(null, 'lin');
  rerender({});
  signIn('chen');
  unmount();
  await waitForPromises();
  expect(await stored()).toMatchObject({ subjectName: '面馆', owner: 'lin' });
});

test('what was sent does not come back as a draft, and the next application is kept again', async () => {
  const { result, unmount } = await open();
  act(() => result.current.change({ subjectName: '面馆' }));
  await act(async () => {
    void result.current.save();
    await result.current.clearFormAndDraft();
  });
  expect(await stored()).toBeNull();
  expect(result.current.values).toEqual(EMPTY);

  act(() => result.current.change({ subjectName: '鱼馆' }));
  unmount();
  await waitForPromises();
  expect(await stored()).toMatchObject({ subjectName: '鱼馆' });
});

test.each([
  ['nothing yet', {}, null],
  ['another one', { subjectName: '鱼馆' }, { subjectName: '鱼馆' }],
])('what arrives after people have begun anew, and written %s, is no draft any more', async (_what, typed, left) => {
  const { result } = await open();
  act(() => result.current.change({ subjectName: '面馆' }));
  await act(async () => void (await result.current.save()));
  const sent = result.current.values;
  act(() => result.current.startOver());
  act(() => result.current.change(typed));
  await act(async () => void (Object.keys(typed).length > 0 && (await result.current.save())));
  await act(() => result.current.clearFormAndDraft(sent));
  expect(await stored()).toEqual(left && expect.objectContaining(left));
});

test.each([
  ['goes from', 'the same', {}, ''],
  ['leaves', 'another', { subjectName: '鱼馆' }, '鱼馆'],
])(
  'an application that arrives after its page was left %s the next page that shows %s',
  async (_does, _which, typed, left) => {
    const first = await open();
    act(() => first.result.current.change({ subjectName: '面馆', step: 3 }));
    first.unmount();
    await waitForPromises();
    const { result } = await open();
    await act(async () => result.current.replaceValues({ ...(await result.current.loadDraft())!, step: 1, ...typed }));
    await act(() => first.result.current.clearFormAndDraft());
    expect(result.current.values.subjectName).toBe(left);
  },
);

test('what was emptied in a refused application is empty in its draft, though another window has stored it first', async () => {
  const refused = { ...EMPTY, subjectName: '面馆', address: '花果街36号' };
  const { result } = await open();
  act(() => result.current.replaceValues(refused));
  await privateStorage.setItem(KEY, JSON.stringify({ ...refused, licenceUrl: 'beside.jpg', owner: 'lin' }));
  act(() => result.current.change({ address: '' }));
  await act(async () => void (await result.current.save()));
  expect(await stored()).toMatchObject({ subjectName: '面馆', address: '', licenceUrl: 'beside.jpg' });
});

test('an application that is open in two windows keeps what was written in each', async () => {
  const { result } = await open();
  const write = async (changes: Partial<typeof EMPTY>) => {
    act(() => result.current.change(changes));
    await act(async () => void (await result.current.save()));
  };
  await write({ subjectName: '面馆' });
  const writtenBeside = { ...(await stored()), address: '花果街36号' };
  await privateStorage.setItem(KEY, JSON.stringify(writtenBeside));
  await write({ licenceUrl: 'https://cdn/licence.jpg' });
  expect(await stored()).toMatchObject({
    ...writtenBeside,
    createdAt: expect.anything(),
    licenceUrl: 'https://cdn/licence.jpg',
  });

  // After starting over, nothing of the old draft may remain.
  act(() => result.current.startOver());
  await write({ licenceUrl: 'https://cdn/other.jpg' });
  expect(await stored()).toMatchObject({ subjectName: '', address: '', licenceUrl: 'https://cdn/other.jpg' });
});

test('an old draft is stored as it was restored, with the next change', async () => {
  await privateStorage.setItem(KEY, JSON.stringify({ ...EMPTY, subjectName: ' 面馆', owner: 'lin' }));
  const { result } = await open();
  await act(async () => result.current.replaceValues((await result.current.loadDraft())!));
  act(() => result.current.change({ address: '花果街36号' }));
  await act(async () => void (await result.current.save()));
  expect(await stored()).toMatchObject({ subjectName: '面馆', address: '花果街36号' });
});

describe('a photograph that is being read', () => {
  const fields = { subjectName: '执照上的名称', address: '花果街36号' };

  const read = async (
    form: Form,
    recognizedFields = fields,
    before = form.current.values,
    meanwhile = (_form: Form) => {},
  ) => {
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

  test('fills in what nobody has changed meanwhile, and marks it until it is', async () => {
    const form = await readWhile(({ current }) => current.change({ subjectName: '自己填写的' }));
    expect(form.values).toMatchObject({ subjectName: '自己填写的', address: '花果街36号' });
    expect([form.isFilledFromPhoto('subjectName'), form.isFilledFromPhoto('address')]).toEqual([false, true]);
  });

  test('leaves alone what was written while it was on its way, and replaces what another one has told', async () => {
    const { result } = await open();
    const before = result.current.values;
    act(() => result.current.change({ address: '自己填写的' }));
    await read(result, { ...fields, subjectName: '第一张' }, before);
    await read(result, { ...fields, subjectName: '第二张' }, before);
    expect(result.current.values).toMatchObject({ subjectName: '第二张', address: '自己填写的' });
  });

  test.each([
    ['was removed', (form: Form) => form.current.change({ licenceUrl: '' })],
    ['belongs to a form that was emptied', (form: Form) => form.current.startOver()],
  ])('says nothing when it %s', async (_why, meanwhile) => {
    expect((await readWhile(meanwhile)).values).toEqual(EMPTY);
  });
});

test('a draft that was cleared stays away until something else is changed', async () => {
  const { result, unmount } = await open();
  act(() => result.current.change({ subjectName: '面馆' }));
  await act(async () => void (await result.current.removeDraft()));
  unmount();
  await waitForPromises();
  expect(await stored()).toBeNull();
});
