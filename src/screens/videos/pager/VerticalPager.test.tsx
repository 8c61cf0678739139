/*
 * Checks that the pager renders further pages during a swipe while its initial offset stays the
 * same object.
 */
import { fireEvent, render } from '@testing-library/react-native';
import { useState } from 'react';
import { Dimensions, ScrollView, Text } from 'react-native';

import { VerticalPager } from './VerticalPager';

function Feed() {
  // Holds the page as a real parent would, so a reported page comes back as a prop.
  const [page, setPage] = useState(3);
  return (
    <VerticalPager count={9} page={page} onPageChange={setPage} renderPage={(each) => <Text>video {each}</Text>} />
  );
}

/** Pages that aren't visible are hidden from screen readers, and so from normal queries. */
const INCLUDE_HIDDEN = { includeHiddenElements: true };

test("shows the next videos without interrupting the user's swipe", () => {
  const { height } = Dimensions.get('window');
  const view = render(<Feed />);
  const scrollView = view.UNSAFE_getByType(ScrollView);
  const initialOffset = scrollView.props.contentOffset;
  // From page 3, two neighbours each way means pages 1 to 5.
  expect(view.queryByText('video 6', INCLUDE_HIDDEN)).toBeNull();
  // 3.6 rounds to page 4, which brings in page 6.
  fireEvent.scroll(scrollView, { nativeEvent: { contentOffset: { x: 0, y: 3.6 * height } } });
  expect(view.getByText('video 6', INCLUDE_HIDDEN)).toBeTruthy();
  expect(initialOffset).toEqual({ x: 0, y: 3 * height });
  // `toBe` compares identity, so even an equal new object would fail.
  expect(scrollView.props.contentOffset).toBe(initialOffset);
});
