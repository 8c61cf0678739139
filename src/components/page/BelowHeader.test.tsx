/*
 * Scrolls a list inside `BelowHeader` and counts the children of the outer view to tell whether
 * the line is drawn.
 */
import { fireEvent, render } from '@testing-library/react-native';
import { ScrollView } from 'react-native';

import { BelowHeader } from './BelowHeader';

test('a line comes and goes with what lies under the header, and the list still hears how far it is', () => {
  const heard = jest.fn();
  const { getByTestId, toJSON } = render(
    <BelowHeader>
      <ScrollView testID="page" onScroll={heard} />
    </BelowHeader>,
  );
  const partsAt = (y: number) => {
    fireEvent.scroll(getByTestId('page'), { nativeEvent: { contentOffset: { y } } });
    const frame = toJSON();
    return Array.isArray(frame) ? undefined : frame?.children?.length;
  };
  // The list is one child and the line a second, so the last 0 proves that it goes again.
  expect([0, 1, 300, 0].map(partsAt)).toEqual([1, 2, 2, 1]);
  expect(heard).toHaveBeenCalledTimes(4);
});
