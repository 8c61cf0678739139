import { fireEvent, render } from '@testing-library/react-native';
import { ScrollView, View } from 'react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';

import { HeaderDivider, HeaderDividerOnScroll } from './HeaderDivider';
import { Screen } from './Screen';

test('a line comes and goes with what lies under the header, and the list still hears how far it is', () => {
  const heard = jest.fn();
  const { getByTestId, toJSON } = render(
    <HeaderDividerOnScroll>
      <ScrollView testID="page" onScroll={heard} />
    </HeaderDividerOnScroll>,
  );
  const partsAt = (y: number) => {
    fireEvent.scroll(getByTestId('page'), { nativeEvent: { contentOffset: { y } } });
    const frame = toJSON();
    return Array.isArray(frame) ? undefined : frame?.children?.length;
  };
  expect([0, 1, 300, 0].map(partsAt)).toEqual([1, 2, 2, 1]);
  expect(heard).toHaveBeenCalledTimes(4);
});

test('a page that is drawn within another one has the line of its header', () => {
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
  fireEvent.scroll(UNSAFE_getByType(ScrollView), { nativeEvent: { contentOffset: { y: 300 } } });
  expect(UNSAFE_queryByType(HeaderDivider)).toBeTruthy();
});

const METRICS = { frame: { x: 0, y: 0, width: 390, height: 844 }, insets: { top: 0, left: 0, right: 0, bottom: 0 } };
