/*
 * Renders the list without any rows and follows one sequence of states through it. `LIST` is a
 * ready list that may have more pages, and `draw` lays single fields over it, so each rerender
 * stands for the next state that the list is told.
 */
import { render } from '@testing-library/react-native';
import { Text } from 'react-native';

import { PagedList, type ShownList } from './PagedList';

const LIST: ShownList<{ id: number }> = {
  subject: 'ledger',
  items: [],
  more: true,
  phase: 'ready',
  refreshing: false,
  loadingMore: false,
  incomplete: false,
  signedOut: false,
  refresh: jest.fn(),
  loadMore: jest.fn(),
};

const draw = (list: Partial<ShownList<{ id: number }>>) => (
  <PagedList
    list={{ ...LIST, ...list }}
    keyOf={({ id }) => String(id)}
    renderItem={({ item }) => <Text>{item.id}</Text>}
    pale={<Text>pale</Text>}
    empty={<Text>暂无交易记录</Text>}
  />
);

test('while none of the loaded rows is to be shown, it loads on, and calls nothing empty before the end', () => {
  const loadMore = jest.fn();
  const view = render(draw({ loadMore }));
  expect(loadMore).toHaveBeenCalledTimes(1);
  expect(view.getByText('pale')).toBeTruthy();
  view.rerender(draw({ loadMore, loadingMore: true }));
  expect(view.getByText('pale')).toBeTruthy();
  view.rerender(draw({ loadMore }));
  expect(loadMore).toHaveBeenCalledTimes(2);
  // `incomplete` stops the automatic loading although `more` is still true, so the count stays at
  // 2. The message takes the place of the pale rows.
  view.rerender(draw({ loadMore, incomplete: true, message: '网络连接失败' }));
  expect(view.getByText('网络连接失败')).toBeTruthy();
  expect(view.queryByText('暂无交易记录')).toBeNull();
  view.rerender(draw({ loadMore, more: false }));
  expect(view.getByText('暂无交易记录')).toBeTruthy();
  expect(loadMore).toHaveBeenCalledTimes(2);
});
