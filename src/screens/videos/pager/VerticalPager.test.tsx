import { fireEvent, render } from '@testing-library/react-native';
import { useState } from 'react';
import { Dimensions, ScrollView, Text } from 'react-native';

import { VerticalPager } from './VerticalPager';

function Feed() {
  const [page, setPage] = useState(3);
  return <VerticalPager count={9} page={page} onPageChange={setPage} renderPage={(each) => <Text>film {each}</Text>} />;
}

/** Pages that aren't visible are hidden from screen readers, and so from normal queries. */
const INCLUDE_HIDDEN = { includeHiddenElements: true };

test('a swipe brings the next films, and the phone is not told to jump there meanwhile', () => {
  const { height } = Dimensions.get('window');
  const view = render(<Feed />);
  const column = view.UNSAFE_getByType(ScrollView);
  const begins = column.props.contentOffset;
  expect(view.queryByText('film 6', INCLUDE_HIDDEN)).toBeNull();
  fireEvent.scroll(column, { nativeEvent: { contentOffset: { x: 0, y: 3.6 * height } } });
  expect(view.getByText('film 6', INCLUDE_HIDDEN)).toBeTruthy();
  expect(begins).toEqual({ x: 0, y: 3 * height });
  expect(column.props.contentOffset).toBe(begins);
});
