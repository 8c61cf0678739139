import { fireEvent, render } from '@testing-library/react-native';
import { useState } from 'react';
import { ScrollView, Text } from 'react-native';

import { Pager } from './Pager';

const WIDTH = 300;

function Pages({ onPage }: { onPage: (page: number) => void }) {
  const [page, setPage] = useState(1);
  const show = (next: number) => {
    setPage(next);
    onPage(next);
  };
  return (
    <Pager width={WIDTH} page={page} onPageChange={show}>
      {['a', 'b', 'c'].map((each) => (
        <Text key={each}>{each}</Text>
      ))}
    </Pager>
  );
}

test('a page stays in sight, and as it is, when others come before it', () => {
  const pages = (...names: string[]) => (
    <Pager width={WIDTH} page={names.indexOf('b')} onPageChange={() => {}}>
      {names.map((each) => (
        <Text key={each}>{each}</Text>
      ))}
    </Pager>
  );
  const scrollTo = jest.spyOn(ScrollView.prototype as unknown as { scrollTo: (to: object) => void }, 'scrollTo');
  const { rerender } = render(pages('b', 'c'));
  rerender(pages('a', 'b', 'c'));
  expect(scrollTo).toHaveBeenLastCalledWith({ x: WIDTH, animated: false });
});

test('a swipe turns the page, and the phone is not told to jump there meanwhile', () => {
  const onPage = jest.fn();
  const row = render(<Pages onPage={onPage} />).UNSAFE_getByType(ScrollView);
  const begins = row.props.contentOffset;
  fireEvent.scroll(row, { nativeEvent: { contentOffset: { x: 1.6 * WIDTH, y: 0 } } });
  expect(onPage).toHaveBeenCalledWith(2);
  expect(begins).toEqual({ x: WIDTH, y: 0 });
  expect(row.props.contentOffset).toBe(begins);
});
