/*
 * Runs the hook against a small fake server and checks the rows, the flags and the number of pages
 * asked for. `load` cuts pages out of the shared `entries`, so a test changes that variable and
 * then makes the hook load again, by returning to the screen, refreshing or reloading. Tests about
 * failures, refusals or odd totals wrap `load` or build the answer themselves.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';

import { useIsScreenVisible } from '../services/navigation/useIsScreenVisible';
import { useAuth } from '../services/session/AuthContext';
import { useWholeList } from './useWholeList';

jest.mock('../services/navigation/useIsScreenVisible');
jest.mock('../services/session/AuthContext');

interface Entry {
  id: number;
  sum: number;
}

const PAGE_SIZE = 2;
let entries: Entry[];
let withTotal: boolean;
let pagesAsked: number;

const load = async (page: number) => {
  pagesAsked += 1;
  const list = entries.slice((page - 1) * PAGE_SIZE, page * PAGE_SIZE);
  // Spreading `false` adds nothing, so without `withTotal` the response has no `total` field at
  // all.
  return { success: true, data: { list, ...(withTotal && { total: entries.length }) } };
};

const setScreenVisible = (isScreenVisible: boolean) => jest.mocked(useIsScreenVisible).mockReturnValue(isScreenVisible);

const open = async () => {
  const list = renderHook(() => useWholeList(load, { keyOf: ({ id }) => String(id), pageSize: PAGE_SIZE }));
  await waitFor(() => expect(list.result.current.complete).toBe(true));
  const turnTo = (isScreenVisible: boolean) => {
    setScreenVisible(isScreenVisible);
    list.rerender({});
  };
  const comeBack = async () => {
    pagesAsked = 0;
    turnTo(false);
    turnTo(true);
    await waitFor(() => expect(pagesAsked).toBeGreaterThan(0));
    // The wait above ends as soon as the first page is requested. This lets the answers arrive
    // before the test looks at the list.
    await act(async () => new Promise(setImmediate));
  };
  return { list: () => list.result.current, turnTo, comeBack };
};

beforeEach(() => {
  jest.mocked(useAuth).mockReturnValue({ isLoggedIn: true, userKey: 'lin' } as ReturnType<typeof useAuth>);
  setScreenVisible(true);
  entries = [9, 8, 6, 5, 4, 3].map((id) => ({ id, sum: 10 }));
  withTotal = true;
});

test('when the user returns, shows an entry that was added in the middle of the list', async () => {
  const { list, comeBack } = await open();
  entries = [9, 8, 7, 6, 5, 4, 3].map((id) => ({ id, sum: 10 }));
  // Page 1 is still 9 and 8. With the four other known rows that makes 6 of 7, so loading goes on.
  // Page 2 brings 7 and 6, and 4 rows + 3 known ones match the total.
  await comeBack();
  expect(list().items.map(({ id }) => id)).toEqual([9, 8, 7, 6, 5, 4, 3]);
  entries = entries.filter(({ id }) => id !== 4);
  // Now the known rows would make 7 of 6, so they aren't reused, and the deleted 4 disappears.
  await comeBack();
  expect(list().items.map(({ id }) => id)).toEqual([9, 8, 7, 6, 5, 3]);
});

test.each([
  ['response with a total', true],
  ['response without a total', false],
])('after a new entry, reloads only the page that contains it: %s', async (_what, isTold) => {
  withTotal = isTold;
  const { list, comeBack } = await open();
  entries = [{ id: 10, sum: 10 }, ...entries];
  // Page 1 holds 10 and the known 9. With a total, these 2 rows + 5 known ones must make 7.
  // Without one, meeting a known row is enough.
  await comeBack();
  expect(pagesAsked).toBe(1);
  expect(list().items).toEqual(entries);
});

test('updates an old entry when the user pulls to refresh', async () => {
  const { list } = await open();
  // Entry 3 is on the last page. A reload that stops at known rows would end after page 1 and keep
  // the old sum.
  entries = entries.map((entry) => ({ ...entry, sum: entry.id === 3 ? 0 : entry.sum }));
  act(() => list().refresh());
  await waitFor(() => expect(list().refreshing).toBe(false));
  expect(list().items).toEqual(entries);
});

test('keeps the loaded entries visible while a failed page is loaded again', async () => {
  let online = false;
  const shown: number[] = [];
  const { result } = renderHook(() => {
    const list = useWholeList(
      async (page: number) => (page < 4 || online ? load(page) : { success: false, message: '网络连接失败' }),
      { keyOf: ({ id }: Entry) => String(id), pageSize: PAGE_SIZE },
    );
    shown.push(list.items.length);
    return list;
  });
  entries = [9, 8, 7, 6, 5, 4, 3, 2, 1].map((id) => ({ id, sum: 10 }));
  await waitFor(() => expect(result.current).toMatchObject({ incomplete: true, items: { length: 6 } }));
  online = true;
  act(() => result.current.loadMore());
  await waitFor(() => expect(result.current.complete).toBe(true));
  // The number of rows never falls: the retry loads the first six again, but replaces the shown
  // ones only once it has more than six.
  expect(shown).toEqual(shown.toSorted((a, b) => a - b));
  expect(result.current.items).toEqual(entries);
});

test.each([
  ['no data', undefined],
  ['no rows', { list: [], total: 6 }],
])('marks the list as incomplete if a later page has %s', async (_, data) => {
  const { result } = renderHook(() =>
    useWholeList(async (page: number) => (page < 2 ? load(page) : { success: true, data }), {
      keyOf: ({ id }: Entry) => String(id),
      pageSize: PAGE_SIZE,
    }),
  );
  // Page 1 announced 6 rows and brought 2, so a successful answer without rows isn't taken for the
  // end of the list.
  await waitFor(() => expect(result.current.incomplete).toBe(true));
  expect(result.current).toMatchObject({ complete: false, items: { length: 2 } });
});

test("completes the list even if the server's total is one too high", async () => {
  const all = { list: entries.slice(0, 3), total: 4 };
  const { result } = renderHook(() =>
    useWholeList(async (page: number) => ({ success: true, data: page === 1 ? all : { ...all, list: [] } }), {
      keyOf: ({ id }: Entry) => String(id),
      pageSize: 3,
    }),
  );
  // Page 2 adds no new row, which ends the load although the 3 rows never reach the total of 4.
  await waitFor(() => expect(result.current).toMatchObject({ complete: true, items: { length: 3 } }));
});

test("loads all entries even if the server's total is too low", async () => {
  const { result } = renderHook(() =>
    useWholeList(async (page: number) => ({ success: true, data: { ...(await load(page)).data, total: 1 } }), {
      keyOf: ({ id }: Entry) => String(id),
      pageSize: PAGE_SIZE,
    }),
  );
  // A total of 1 leaves no further pages to expect, so they are requested one at a time until the
  // fourth comes back empty.
  await waitFor(() => expect(result.current).toMatchObject({ complete: true, items: entries }));
});

test.each([
  ['some deleted', [6, 5, 4, 3]],
  ['all deleted', []],
  ['some added', [11, 10, 9, 8, 6, 5, 4, 3]],
])('shows the current entries if they change while the pages load: %s', async (_, ids) => {
  const { result } = renderHook(() =>
    useWholeList(
      async (page: number) => {
        const response = await load(page);
        // With the first case, page 1 brings 9 and 8 with a total of 6, then page 2 brings 4 and 3
        // with a total of 4. The changed total makes the load start again. Otherwise 6 and 5 would
        // be missing.
        entries = ids.map((id) => ({ id, sum: 10 }));
        return response;
      },
      { keyOf: ({ id }: Entry) => String(id), pageSize: PAGE_SIZE },
    ),
  );
  await waitFor(() => expect(result.current).toMatchObject({ complete: true, items: entries }));
});

test('finishes a refresh even if the user has opened another screen', async () => {
  const { list, turnTo } = await open();
  turnTo(false);
  act(() => list().refresh());
  expect(list().refreshing).toBe(true);
  await waitFor(() => expect(list().refreshing).toBe(false));
});

test('shows an empty list when the server answers that there are no entries', async () => {
  let isRefused = true;
  const { result } = renderHook(() =>
    useWholeList(async (page: number) => (isRefused ? { success: false, message: '暂无记录' } : load(page)), {
      keyOf: ({ id }: Entry) => String(id),
      whenRefused: 'none',
    }),
  );
  await waitFor(() => expect(result.current).toMatchObject({ complete: true, items: [], failure: undefined }));
  expect(result.current.refusalText).toBe('暂无记录');
  // Without `pageSize`, the hook takes page 1 for the whole list, so the entries must fit on one
  // page of `load`.
  entries = entries.slice(0, 1);
  isRefused = false;
  await act(async () => result.current.reload());
  expect(result.current.refusalText).toBeUndefined();
  isRefused = true;
  await act(async () => result.current.reload());
  // A refusal means an empty list only while there are no rows. Now it is a failure, and the
  // loaded row stays.
  expect(result.current).toMatchObject({ items: entries, failure: '暂无记录' });
});

test("loads all entries even if the server's total counts only the current page", async () => {
  const { result } = renderHook(() =>
    useWholeList(
      async (page: number) => {
        const { data } = await load(page);
        // Page 1 has 2 rows and a total of 2. Without `totalMayBePageCount`, the load would stop
        // there.
        return { success: true, data: { ...data, total: data.list.length } };
      },
      { keyOf: ({ id }) => String(id), pageSize: PAGE_SIZE, totalMayBePageCount: true },
    ),
  );
  await waitFor(() => expect(result.current.complete).toBe(true));
  expect(result.current.items).toEqual(entries);
});
