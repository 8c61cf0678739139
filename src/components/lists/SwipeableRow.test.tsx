import { fireEvent, render, screen } from '@testing-library/react-native';
import { Text, View } from 'react-native';

import { SwipeableRow } from './SwipeableRow';

test('a short flick opens a row, and another one closes it', () => {
  const actions = ['免打扰', '删除'].map((label) => ({ label, icon: 'bell' as const, onPress: () => {} }));
  const { UNSAFE_getAllByType } = render(
    <SwipeableRow title="许佳宁" rightActions={actions}>
      {() => <Text>在吗</Text>}
    </SwipeableRow>,
  );
  const row = UNSAFE_getAllByType(View)[0]!;
  const flick = (by: number) => {
    row.props.onStartShouldSetResponderCapture({ nativeEvent: { pageX: 200, pageY: 0 } });
    fireEvent(screen.getByText('在吗'), 'responderMove', { nativeEvent: { pageX: 200 + by, pageY: 0 } });
    fireEvent(screen.getByText('在吗'), 'responderRelease', {});
  };
  flick(-20);
  expect(screen.getByLabelText('删除')).toBeTruthy();
  flick(5);
  expect(screen.getByLabelText('删除')).toBeTruthy();
  flick(20);
  expect(screen.queryByLabelText('删除')).toBeNull();
});
