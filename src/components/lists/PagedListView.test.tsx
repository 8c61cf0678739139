/*
 * Renders the list in different states and checks its texts, its requests for pages and what it
 * announces. `draw` lays the given fields over `LIST`, a ready list without rows that may have
 * more pages. One test reads the props that reach `FlashList` instead of the text, and the last
 * one collects the calls of the mocked `announce`.
 */
import { FlashList } from '@shopify/flash-list';
import { act, render } from '@testing-library/react-native';
import { StyleSheet, Text, type ViewProps } from 'react-native';

import { useDataAsPagedList } from '../../hooks/useDataAsPagedList';
import { announce } from '../../platform/view/announce';
import { PagedListView, type PagedListData } from './PagedListView';

jest.mock('../../platform/view/announce', () => ({ announce: jest.fn() }));

// `FlashList` uses timers to lay out its rows.
beforeEach(() => jest.useFakeTimers().clearAllMocks());

const LIST: PagedListData<{ id: number }> = {
  dataKey: 'ledger',
  items: [],
  loadedData: [],
  hasNextPage: true,
  phase: 'ready',
  refreshing: false,
  loadingMore: false,
  incomplete: false,
  isSignedOut: false,
  refresh: jest.fn(),
  loadMore: jest.fn(),
};

const draw = (list: Partial<PagedListData<{ id: number }>>) => (
  <PagedListView
    list={{ ...LIST, ...list }}
    keyOf={({ id }) => String(id)}
    renderItem={({ item }) => <Text>{item.id}</Text>}
    skeleton={<Text>skeleton</Text>}
    empty={<Text>暂无交易记录</Text>}
  />
);

test('loads further pages while a filter hides all loaded rows', () => {
  const loadMore = jest.fn();
  const view = render(draw({ loadMore }));
  expect(loadMore).toHaveBeenCalledTimes(1);
  expect(view.getByText('skeleton')).toBeTruthy();
  // No second request may start while one is running. When `loadingMore` becomes false again and
  // there are still no rows, the effect loads once more, hence the second call.
  view.rerender(draw({ loadMore, loadingMore: true }));
  expect(view.getByText('skeleton')).toBeTruthy();
  view.rerender(draw({ loadMore }));
  expect(loadMore).toHaveBeenCalledTimes(2);
  view.rerender(draw({ loadMore, incomplete: true, failure: '网络连接失败' }));
  expect(view.getByText('网络连接失败')).toBeTruthy();
  expect(view.queryByText('暂无交易记录')).toBeNull();
  view.rerender(draw({ loadMore, hasNextPage: false }));
  expect(view.getByText('暂无交易记录')).toBeTruthy();
  expect(loadMore).toHaveBeenCalledTimes(2);
});

test('shows the request to sign in right below the header of a list', () => {
  const view = render(
    <PagedListView
      keepsScrollPosition
      list={{ ...LIST, phase: 'loading', isSignedOut: true }}
      keyOf={({ id }) => String(id)}
      renderItem={() => null}
      empty={<></>}
      ListHeaderComponent={<Text>线下订单</Text>}
    />,
  );
  const list = view.UNSAFE_getByType(FlashList);
  act(() => list.props.onLayout!({ nativeEvent: { layout: { height: 700 } } } as never));
  const content = list.props.ListEmptyComponent as React.ReactElement<ViewProps>;
  // A signed-out list doesn't count as loading, even in the phase `loading`. With a header no
  // height is reserved then, despite `keepsScrollPosition` and the measured 700.
  expect(StyleSheet.flatten(content.props.style)?.minHeight).toBeUndefined();
});

test('shows a row only once if the server sends it twice', () => {
  // Both items with id 1 have the key '1', so three items leave two rows.
  const view = render(draw({ items: [{ id: 1 }, { id: 1 }, { id: 2 }], hasNextPage: false }));
  expect(view.getAllByText(/^\d$/)).toHaveLength(2);
});

test('shows the error of a failed reload above the old rows', () => {
  const rows = [{ id: 1 }, { id: 2 }];
  const Wallet = () =>
    draw(
      useDataAsPagedList(
        { dataKey: 'wallet', data: rows, failure: '网络连接失败', isSignedOut: false, reload: async () => {} },
        rows,
      ),
    );
  const view = render(<Wallet />);
  const texts = view.getAllByText(/^(\d|网络连接失败)$/).map(({ props }) => props.children);
  // The error card is part of the list header, so its text comes before row 1.
  expect(texts).toEqual(['网络连接失败', 1, 2]);
});

test('screen readers announce how many rows a filter has found', () => {
  const rows = [{ id: 1 }, { id: 2 }, { id: 3 }];
  const show = (loadedData: typeof rows, items = loadedData) => {
    const list = draw({ loadedData, items, hasNextPage: false });
    if (view) view.rerender(list);
    else view = render(list);
    act(() => jest.runAllTimers());
    // `splice(0)` also empties the record, so each `show` returns only its own announcements.
    return jest.mocked(announce).mock.calls.splice(0).flat();
  };
  let view: ReturnType<typeof render> | undefined;
  expect(show(rows)).toEqual([]);
  // The same `loadedData` with other rows counts as a filter change: the content key changes, and
  // the new count is announced.
  expect(show(rows, [rows[1]!])).toEqual(['1 条结果']);
  expect(show(rows, [])).toEqual(['没有结果']);
  expect(show(rows)).toEqual(['3 条结果']);
  // Another `loadedData` array means newly loaded data, not a filter. The content key stays the
  // same and nothing is announced, whether there are more rows or fewer.
  expect(show([...rows, { id: 4 }])).toEqual([]);
  expect(show(rows.slice(1))).toEqual([]);
});
