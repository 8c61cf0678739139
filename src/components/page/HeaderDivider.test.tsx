/*
 * Checks when the line below the header appears, first for a bare scroll view, whose own
 * `onScroll` must still be called, then for a scrolling `Screen` nested in a fixed one.
 */
import { fireEvent, render } from '@testing-library/react-native';
import { ScrollView, View } from 'react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';

import { HeaderDivider, HeaderDividerOnScroll } from './HeaderDivider';
import { Screen } from './Screen';

test('shows a line below the header while the page is scrolled', () => {
  const onScroll = jest.fn();
  const { getByTestId, toJSON } = render(
    <HeaderDividerOnScroll>
      <ScrollView testID="page" onScroll={onScroll} />
    </HeaderDividerOnScroll>,
  );
  const countElementsAt = (y: number) => {
    fireEvent.scroll(getByTestId('page'), { nativeEvent: { contentOffset: { y } } });
    const frame = toJSON();
    return Array.isArray(frame) ? undefined : frame?.children?.length;
  };
  // Only offsets above 0 add the line as a second child.
  expect([0, 1, 300, 0].map(countElementsAt)).toEqual([1, 2, 2, 1]);
  expect(onScroll).toHaveBeenCalledTimes(4);
});

test('shows a line below the header when a page inside another page is scrolled', () => {
  const { UNSAFE_getByType, UNSAFE_queryByType } = render(
    <SafeAreaProvider initialMetrics={METRICS}>
      <Screen scroll={false} header={<View />}>
        <Screen>
          <View />
        </Screen>
      </Screen>
    </SafeAreaProvider>,
  );
  expect(UNSAFE_queryByType(HeaderDivider)).toBeNull();
  // This query throws unless it finds exactly one `ScrollView`, so the outer `Screen` must not add
  // its own.
  fireEvent.scroll(UNSAFE_getByType(ScrollView), { nativeEvent: { contentOffset: { y: 300 } } });
  expect(UNSAFE_queryByType(HeaderDivider)).toBeTruthy();
});

/**
 * With initial metrics, the provider renders its children without waiting for a native
 * measurement. The test body runs after the module has loaded, so it can use this constant.
 */
const METRICS = { frame: { x: 0, y: 0, width: 390, height: 844 }, insets: { top: 0, left: 0, right: 0, bottom: 0 } };
