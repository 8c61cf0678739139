import { FlashList } from '@shopify/flash-list';
import { act, render, type RenderAPI } from '@testing-library/react-native';
import { StyleSheet, Text, type ViewProps } from 'react-native';

import { PagedListView, type PagedListData } from './PagedListView';

// The real list would load more pages by itself, since nothing has a size in this test.
jest.mock('@shopify/flash-list', () => ({ FlashList: () => null }));

const LIST: PagedListData<number> = {
  dataKey: 'ledger',
  items: [],
  loadedData: [],
  hasNextPage: true,
  phase: 'loading',
  refreshing: false,
  loadingMore: false,
  incomplete: false,
  isSignedOut: false,
  refresh: jest.fn(),
  loadMore: jest.fn(),
};

const getList = (view: RenderAPI) => view.UNSAFE_getByType(FlashList).props;
const measureView = (view: RenderAPI) =>
  act(() => getList(view).onLayout!({ nativeEvent: { layout: { height: 700 } } } as never));

test("loads another page only if the new rows don't fill the screen", () => {
  const loadMore = jest.fn();
  const draw = (phase: 'loading' | 'ready', items: number[]) => {
    const list = { ...LIST, loadMore, phase, items, loadedData: items };
    return <PagedListView list={list} keyOf={String} renderItem={() => null} empty={<></>} />;
  };
  const view = render(draw('loading', []));
  const measure = (content: number) => act(() => getList(view).onContentSizeChange!(390, content));
  measureView(view);
  measure(500);
  loadMore.mockClear();

  view.rerender(draw('ready', [1, 2]));
  measure(1400);
  expect(loadMore).not.toHaveBeenCalled();
  measure(600);
  expect(loadMore).toHaveBeenCalledTimes(1);
});

test('shows the request to sign in right below the header of a list', () => {
  const view = render(
    <PagedListView
      keepsScrollPosition
      list={{ ...LIST, isSignedOut: true }}
      keyOf={String}
      renderItem={() => null}
      empty={<></>}
      ListHeaderComponent={<Text>线下订单</Text>}
    />,
  );
  measureView(view);
  const content = getList(view).ListEmptyComponent as React.ReactElement<ViewProps>;
  expect(StyleSheet.flatten(content.props.style)?.minHeight).toBeUndefined();
});
