/*
 * Checks which measured heights make the list ask for another page. The mocked `FlashList` draws
 * nothing, so heights reach the component only when the test calls the handlers in its props.
 */
import { FlashList } from '@shopify/flash-list';
import { act, render } from '@testing-library/react-native';

import { PagedListView, type PagedListData } from './PagedListView';

// The real list would load more pages by itself, since nothing has a size in this test.
jest.mock('@shopify/flash-list', () => ({ FlashList: () => null }));

test("loads another page only if the new rows don't fill the screen", () => {
  const loadMore = jest.fn();
  const list = { dataKey: 'ledger', hasNextPage: true, loadMore, refresh: jest.fn() };
  const settled = { refreshing: false, loadingMore: false, incomplete: false, isSignedOut: false };
  const draw = (phase: 'loading' | 'ready', items: number[]) => {
    const shown: PagedListData<number> = { ...list, ...settled, phase, items, loadedData: items };
    return <PagedListView list={shown} keyOf={String} renderItem={() => null} empty={<></>} />;
  };
  const view = render(draw('loading', []));
  // Reads the handler anew on every call: it stores the row count of the render that made it.
  const measure = (content: number) =>
    act(() => view.UNSAFE_getByType(FlashList).props.onContentSizeChange!(390, content));
  act(() => view.UNSAFE_getByType(FlashList).props.onLayout!({ nativeEvent: { layout: { height: 700 } } } as never));
  measure(500);
  // The 500 was measured with 0 rows and, being less than 700, has already caused a call. It no
  // longer counts once there are two rows.
  loadMore.mockClear();

  view.rerender(draw('ready', [1, 2]));
  measure(1400);
  expect(loadMore).not.toHaveBeenCalled();
  measure(600);
  expect(loadMore).toHaveBeenCalledTimes(1);
});
