/*
 * Runs the paged list hook against made-up servers and checks which rows, phase and failure it
 * then shows. A shared helper opens the list and waits for the first page, and the tests then call
 * `loadMore`, `refresh` or `reload` inside `act`. Sign-in and screen visibility come from mocks,
 * so a change to them reaches the hook only at its next render. Local variables and held-back
 * promises let a test change or delay the server's answer between two loads.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';

import type { ApiResult } from '../api/core/ApiResult';
import { presentAlert } from '../platform/alerts/alert';
import { useIsScreenVisible } from '../services/navigation/useIsScreenVisible';
import { useAuth } from '../services/session/AuthContext';
import { usePagedList } from './usePagedList';

jest.mock('../platform/alerts/alert', () => ({ presentAlert: jest.fn() }));
jest.mock('../services/navigation/useIsScreenVisible');
jest.mock('../services/session/AuthContext');

interface Order {
  id: number;
}

type Reply = ApiResult<Order[] | { list: Order[]; total?: string; has_more?: boolean; sum?: number }>;

const OFFLINE: Reply = { success: false, message: '网络连接失败' };
const orders = (...ids: number[]) => ids.map((id) => ({ id }));
const ok = (data: Reply['data']): Reply => ({ success: true, data });

/**
 * The phone number becomes the `userKey`, which is part of the key that the rows belong to.
 * Another number therefore starts a new list.
 */
const signIn = (phone: string) =>
  jest
    .mocked(useAuth)
    .mockReturnValue({ isLoading: false, isLoggedIn: true, userKey: phone } as ReturnType<typeof useAuth>);

const setScreenVisible = (isScreenVisible: boolean) => jest.mocked(useIsScreenVisible).mockReturnValue(isScreenVisible);

beforeEach(() => {
  signIn('13800000001');
  setScreenVisible(true);
});

/**
 * Pages hold two rows here, so a page with two rows counts as full and one with a single row as
 * short.
 */
const open = async (load: (page: number, key: string) => Promise<Reply>, totalMayBePageCount = false) => {
  const list = renderHook(
    ({ key }: { key: string }) =>
      usePagedList<Order, { sum: number }, string>(key, (tab, page) => load(page, tab), {
        keyOf: ({ id }) => String(id),
        pageSize: 2,
        totalMayBePageCount,
      }),
    { initialProps: { key: 'all' } },
  );
  await waitFor(() => expect(list.result.current.phase).not.toBe('loading'));
  return { ...list, ids: () => list.result.current.items.map(({ id }) => id) };
};

// Each case gives the pages in the order in which they are requested. A total of 1 after two rows
// is ignored, so the full page decides that more follows. In the last case page 2 brings nothing
// new, so one `loadMore` goes on to page 3, and the empty page 4 ends the list.
test.each<[string, Reply['data'][], number[]]>([
  [
    'a total',
    [
      { list: orders(1, 2), total: '3' },
      { list: orders(3), total: '3' },
    ],
    [1, 2, 3],
  ],
  [
    'a total that is too low',
    [
      { list: orders(1, 2), total: '1' },
      { list: orders(3), total: '1' },
    ],
    [1, 2, 3],
  ],
  [
    'a total that is too high',
    [
      { list: orders(1), total: '9' },
      { list: [], total: '9' },
    ],
    [1],
  ],
  [
    'a field that says whether more rows follow',
    [
      { list: orders(1), has_more: true },
      { list: orders(2), has_more: false },
    ],
    [1, 2],
  ],
  ['no total', [orders(1, 2), orders(3)], [1, 2, 3]],
  [
    'the same row twice on a page',
    [
      { list: orders(1, 1), total: '3' },
      { list: orders(2, 3), total: '3' },
    ],
    [1, 2, 3],
  ],
  ['no data', [undefined], []],
  ['rows that have moved to the next page in the meantime', [orders(1, 2), orders(1, 2), orders(2, 3), []], [1, 2, 3]],
])('loads every row once if the pages have %s', async (_, pages, all) => {
  const load = jest.fn(async (page: number) => ok(pages[page - 1]));
  const { result, ids } = await open(load);
  while (result.current.hasNextPage) await act(async () => result.current.loadMore());
  expect(ids()).toEqual(all);
  expect(result.current.phase).toBe('ready');
  expect(load).toHaveBeenCalledTimes(pages.length);
});

test("loads all pages even if the server's total counts only the current page", async () => {
  const pages = [orders(1, 2), orders(3, 4), orders(5)];
  // The first total is 2 and equals the loaded rows, which would end the list without
  // `totalMayBePageCount`. On page 3 the total of 1 is below the 5 loaded rows and ignored, and
  // the short page ends the list.
  const load = async (page: number) => ok({ list: pages[page - 1]!, total: String(pages[page - 1]!.length) });
  const { result, ids } = await open(load, true);
  while (result.current.hasNextPage) await act(async () => result.current.loadMore());
  expect(ids()).toEqual([1, 2, 3, 4, 5]);
});

test('shows an empty list when the server answers that there are no orders yet', async () => {
  let reply: Reply = { success: false, message: '系统繁忙，请稍后再试' };
  const { result } = renderHook(() =>
    usePagedList(async () => reply, { keyOf: ({ id }) => String(id), whenRefused: 'none' }),
  );
  await waitFor(() => expect(result.current.phase).toBe('failed'));
  // This refusal doesn't say that there are no rows, so the list stays failed and shows the
  // message.
  reply = { success: false, message: '获取提现记录失败' };
  await act(async () => result.current.refresh());
  expect(result.current).toMatchObject({ phase: 'failed', failure: '获取提现记录失败' });
  reply = { success: false, message: '您还没有订单' };
  await act(async () => result.current.refresh());
  expect(result.current).toMatchObject({ phase: 'ready', items: [], failure: undefined });

  // Once rows are loaded, the same refusal no longer counts as an empty list: the rows stay and
  // the message is reported as a failure.
  const rows = orders(1);
  reply = ok(rows);
  await act(async () => result.current.reload());
  reply = { success: false, message: '您还没有订单' };
  await act(async () => result.current.reload());
  expect(result.current).toMatchObject({ phase: 'ready', items: rows, failure: '您还没有订单' });
});

test('stops loading when the server sends the same page again', async () => {
  // `has_more` stays true, so only the limit of five pages without a new row ends the search,
  // after page 6.
  const { result, ids } = await open(async () => ok({ list: orders(1, 2), has_more: true }));
  await act(async () => result.current.loadMore());
  expect(ids()).toEqual([1, 2]);
  expect(result.current.hasNextPage).toBe(false);
});

test('after a network error, loads the missing page at the next try', async () => {
  let online = true;
  const { result, ids } = await open(async (page) =>
    online ? ok({ list: orders(page), total: '3', sum: 7 }) : OFFLINE,
  );
  online = false;
  await act(async () => result.current.loadMore());
  expect(result.current).toMatchObject({ phase: 'ready', incomplete: true, failure: '网络连接失败' });
  // The failed refresh keeps the rows and the first page's `sum`. It shows an alert because the
  // list was already visible.
  await act(async () => result.current.refresh());
  expect(presentAlert).toHaveBeenCalledWith('提示', '网络连接失败', undefined, expect.anything());
  expect(result.current).toMatchObject({ refreshing: false, extraFields: { sum: 7 } });
  online = true;
  // The failed load left `pageCount` at 1, so this asks for page 2 again.
  await act(async () => result.current.loadMore());
  expect(ids()).toEqual([1, 2]);
});

test('loads an empty page again if the total says that more rows exist', async () => {
  let isWhole = false;
  // Page 2 comes without data although only 2 of 4 rows have arrived. It isn't counted as loaded,
  // and the next try requests it again.
  const { result, ids } = await open(async (page) =>
    ok(page === 1 || isWhole ? { list: orders(2 * page, 2 * page + 1), total: '4' } : undefined),
  );
  await act(async () => result.current.loadMore());
  expect(result.current).toMatchObject({ hasNextPage: true, incomplete: true });
  isWhole = true;
  await act(async () => result.current.loadMore());
  expect(ids()).toEqual([2, 3, 4, 5]);
  expect(result.current).toMatchObject({ hasNextPage: false, incomplete: false });
});

test('reaches the end of the list even if the server has sent a row twice', async () => {
  // Row 2 comes twice, so only 3 different rows exist for a total of 4. The received rows, repeats
  // included, already number 4, so the empty page 3 is taken for the end and not for a missing
  // page.
  const { result, ids } = await open(async (page) =>
    ok(page === 1 ? { list: orders(1, 2), total: '4' } : page === 2 ? { list: orders(2, 3), total: '4' } : undefined),
  );
  await act(async () => result.current.loadMore());
  await act(async () => result.current.loadMore());
  expect(ids()).toEqual([1, 2, 3]);
  expect(result.current).toMatchObject({ hasNextPage: false, incomplete: false });
});

test('updates all loaded pages when the user returns to the list', async () => {
  let first = 1;
  // With `first` at 1 the pages hold 3, 4 and 5, 6. With 0 they hold 2, 3 and 4, 5, as if a new
  // row had pushed the others down.
  const { result, rerender, ids } = await open(async (page) => ok(orders(first + 2 * page, first + 2 * page + 1)));
  await act(async () => result.current.loadMore());
  expect(ids()).toEqual([3, 4, 5, 6]);
  setScreenVisible(false);
  rerender({ key: 'all' });
  first = 0;
  setScreenVisible(true);
  rerender({ key: 'all' });
  // The list calls `loadMore` again and again, because its end is visible during the reload.
  await waitFor(() => {
    act(() => result.current.loadMore());
    // Pages are always full here, so `loadMore` may add further rows. Only the two pages loaded
    // before are compared.
    expect(ids().slice(0, 4)).toEqual([2, 3, 4, 5]);
  });
});

test('ignores rows that arrive late for the previous tab', async () => {
  const waiting: Record<string, (reply: Reply) => void> = {};
  const { rerender, ids } = await open(async (_page, key) =>
    key === 'all' ? ok(orders(1)) : new Promise((resolve) => (waiting[key] = resolve)),
  );
  rerender({ key: 'slow' });
  await waitFor(() => expect(waiting.slow).toBeDefined());
  expect(ids()).toEqual([]);
  rerender({ key: 'paid' });
  await waitFor(() => expect(waiting.paid).toBeDefined());
  await act(async () => waiting.paid!(ok(orders(8))));
  // The answer for the slow tab comes last, but its run is no longer the latest, so row 9 is
  // dropped.
  await act(async () => waiting.slow!(ok(orders(9))));
  expect(ids()).toEqual([8]);
  signIn('13800000002');
  rerender({ key: 'paid' });
  // The tab is the same, but the other user's key no longer matches the stored rows, which
  // disappear in this very render.
  expect(ids()).toEqual([]);
});

test('keeps the order of pages that are loaded at the same time', async () => {
  const waiting: (() => void)[] = [];
  const { result, ids } = await open(async (page) => {
    // `unshift` puts page 3 before page 2, so the answers are released in reverse order. The rows
    // must still follow the page numbers.
    if (page > 1) await new Promise<void>((resolve) => waiting.unshift(resolve));
    return ok({ list: page < 4 ? orders(2 * page, 2 * page + 1) : [], total: '6' });
  });
  act(() => result.current.loadMore(4));
  // Only pages 2 and 3 are requested, because page 1 has shown that there are 6 rows.
  await waitFor(() => expect(waiting).toHaveLength(2));
  await act(async () => waiting.forEach((answer) => answer()));
  expect(ids()).toEqual([2, 3, 4, 5, 6, 7]);
  expect(result.current).toMatchObject({ hasNextPage: false, incomplete: false, pageCount: 3 });
});

test('keeps all rows visible while the list reloads', async () => {
  let state = 'paid';
  const { result, ids } = await open(async (page) =>
    ok([{ id: 2 * page, state } as Order, { id: 2 * page + 1, state } as Order]),
  );
  // Loads pages 2 and 3 together, which makes six rows.
  await act(async () => result.current.loadMore(2));
  state = 'refunded';
  act(() => result.current.reload());
  expect(ids()).toEqual([2, 3, 4, 5, 6, 7]);
  // Row 7 is on the third page, so its new state shows that the reload covered the loaded pages
  // and not just the first.
  await waitFor(() => expect(result.current.items[5]).toEqual({ id: 7, state: 'refunded' }));
  expect(ids()).toEqual([2, 3, 4, 5, 6, 7]);
});
