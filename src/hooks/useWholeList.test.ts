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

test('an entry that was written further down meanwhile is found, and one that was removed goes', async () => {
  const { list, comeBack } = await open();
  entries = [9, 8, 7, 6, 5, 4, 3].map((id) => ({ id, sum: 10 }));
  await comeBack();
  expect(list().items.map(({ id }) => id)).toEqual([9, 8, 7, 6, 5, 4, 3]);
  entries = entries.filter(({ id }) => id !== 4);
  await comeBack();
  expect(list().items.map(({ id }) => id)).toEqual([9, 8, 7, 6, 5, 3]);
});

test.each([true, false])('only as many pages come as there is news, whether a total is told: %s', async (isTold) => {
  withTotal = isTold;
  const { list, comeBack } = await open();
  entries = [{ id: 10, sum: 10 }, ...entries];
  await comeBack();
  expect(pagesAsked).toBe(1);
  expect(list().items).toEqual(entries);
});

test('a pull brings what has changed in an old entry', async () => {
  const { list } = await open();
  entries = entries.map((entry) => ({ ...entry, sum: entry.id === 3 ? 0 : entry.sum }));
  act(() => list().refresh());
  await waitFor(() => expect(list().refreshing).toBe(false));
  expect(list().items).toEqual(entries);
});

test('after a page that did not come, those before it stay while all of it is asked for again', async () => {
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
  expect(shown).toEqual(shown.toSorted((a, b) => a - b));
  expect(result.current.items).toEqual(entries);
});

test.each([
  ['no data', undefined],
  ['no rows', { list: [], total: 6 }],
])('a later page with %s leaves open what the platform has counted besides', async (_, data) => {
  const { result } = renderHook(() =>
    useWholeList(async (page: number) => (page < 2 ? load(page) : { success: true, data }), {
      keyOf: ({ id }: Entry) => String(id),
      pageSize: PAGE_SIZE,
    }),
  );
  await waitFor(() => expect(result.current.incomplete).toBe(true));
  expect(result.current).toMatchObject({ complete: false, items: { length: 2 } });
});

test('what the platform counts and lists nowhere is not waited for', async () => {
  const all = { list: entries.slice(0, 3), total: 4 };
  const { result } = renderHook(() =>
    useWholeList(async (page: number) => ({ success: true, data: page === 1 ? all : { ...all, list: [] } }), {
      keyOf: ({ id }: Entry) => String(id),
      pageSize: 3,
    }),
  );
  await waitFor(() => expect(result.current).toMatchObject({ complete: true, items: { length: 3 } }));
});

test('a total that the rows have passed ends nothing', async () => {
  const { result } = renderHook(() =>
    useWholeList(async (page: number) => ({ success: true, data: { ...(await load(page)).data, total: 1 } }), {
      keyOf: ({ id }: Entry) => String(id),
      pageSize: PAGE_SIZE,
    }),
  );
  await waitFor(() => expect(result.current).toMatchObject({ complete: true, items: entries }));
});

test.each([
  ['have gone', [6, 5, 4, 3]],
  ['have all gone', []],
  ['have come', [11, 10, 9, 8, 6, 5, 4, 3]],
])('the sums are those of all rows, also where some %s while the pages came', async (_, ids) => {
  const { result } = renderHook(() =>
    useWholeList(
      async (page: number) => {
        const answer = await load(page);
        entries = ids.map((id) => ({ id, sum: 10 }));
        return answer;
      },
      { keyOf: ({ id }: Entry) => String(id), pageSize: PAGE_SIZE },
    ),
  );
  await waitFor(() => expect(result.current).toMatchObject({ complete: true, items: entries }));
});

test('a list that is loaded again behind another page has come to rest when people return', async () => {
  const { list, turnTo } = await open();
  turnTo(false);
  act(() => list().refresh());
  expect(list().refreshing).toBe(true);
  await waitFor(() => expect(list().refreshing).toBe(false));
});

test('a refusal means that there is none where the list may be refused, and takes no known rows away', async () => {
  let isRefused = true;
  const { result } = renderHook(() =>
    useWholeList(async (page: number) => (isRefused ? { success: false, message: '暂无记录' } : load(page)), {
      keyOf: ({ id }: Entry) => String(id),
      whenRefused: 'none',
    }),
  );
  await waitFor(() => expect(result.current).toMatchObject({ complete: true, items: [], message: undefined }));
  expect(result.current.refusalText).toBe('暂无记录');
  entries = entries.slice(0, 1);
  isRefused = false;
  await act(async () => result.current.reload());
  expect(result.current.refusalText).toBeUndefined();
  isRefused = true;
  await act(async () => result.current.reload());
  expect(result.current).toMatchObject({ items: entries, message: '暂无记录' });
});

test('a total that counts the page alone ends no list', async () => {
  const { result } = renderHook(() =>
    useWholeList(
      async (page: number) => {
        const { data } = await load(page);
        return { success: true, data: { ...data, total: data.list.length } };
      },
      { keyOf: ({ id }) => String(id), pageSize: PAGE_SIZE, totalMayBePageCount: true },
    ),
  );
  await waitFor(() => expect(result.current.complete).toBe(true));
  expect(result.current.items).toEqual(entries);
});
