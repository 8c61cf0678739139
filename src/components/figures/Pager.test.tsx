/*
 * Tests how `Pager` brings its `page` prop and its scroll position together: once when the list of
 * pages changes, and once when the user scrolls.
 */
import { fireEvent, render } from '@testing-library/react-native';
import { useState } from 'react';
import { ScrollView, Text } from 'react-native';

import { Pager } from './Pager';

const WIDTH = 300;

/**
 * A parent that passes each reported page back as the new `page`, so that a swipe also causes a
 * render.
 */
function Pages({ onPage }: { onPage: (page: number) => void }) {
  const [page, setPage] = useState(1);
  const turnTo = (next: number) => {
    setPage(next);
    onPage(next);
  };
  return (
    <Pager width={WIDTH} page={page} onPageChange={turnTo}>
      {['a', 'b', 'c'].map((each) => (
        <Text key={each}>{each}</Text>
      ))}
    </Pager>
  );
}

test('keeps the current page in view when another page is added before it', () => {
  const pages = (...names: string[]) => (
    <Pager width={WIDTH} page={names.indexOf('b')} onPageChange={() => {}}>
      {names.map((each) => (
        <Text key={each}>{each}</Text>
      ))}
    </Pager>
  );
  const scrollTo = jest.spyOn(ScrollView.prototype as unknown as { scrollTo: (to: object) => void }, 'scrollTo');
  const { rerender } = render(pages('b', 'c'));
  // Page "b" moves from index 0 to 1 but keeps its key, so the pager jumps to 300 without
  // animation.
  rerender(pages('a', 'b', 'c'));
  expect(scrollTo).toHaveBeenLastCalledWith({ x: WIDTH, animated: false });
});

test("doesn't interrupt the user's swipe from one page to the next", () => {
  const onPage = jest.fn();
  const row = render(<Pages onPage={onPage} />).UNSAFE_getByType(ScrollView);
  const initialOffset = row.props.contentOffset;
  // 1.6 rounds to 2, so the page changes before the swipe has ended.
  fireEvent.scroll(row, { nativeEvent: { contentOffset: { x: 1.6 * WIDTH, y: 0 } } });
  expect(onPage).toHaveBeenCalledWith(2);
  expect(initialOffset).toEqual({ x: WIDTH, y: 0 });
  // `toBe` compares identity: the offset must stay the very object of the first render.
  expect(row.props.contentOffset).toBe(initialOffset);
});
