/*
 * Drags a row with two buttons by small distances and checks after each release whether they are
 * still rendered.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { Text, View } from 'react-native';

import { SwipeableRow } from './SwipeableRow';

test('shows and hides the buttons of a row with a short swipe', () => {
  const actions = ['免打扰', '删除'].map((label) => ({ label, icon: 'bell' as const, onPress: () => {} }));
  const { UNSAFE_getAllByType } = render(
    <SwipeableRow title="许佳宁" rightActions={actions}>
      {() => <Text>在吗</Text>}
    </SwipeableRow>,
  );
  const row = UNSAFE_getAllByType(View)[0]!;
  const swipe = (by: number) => {
    row.props.onStartShouldSetResponderCapture({ nativeEvent: { pageX: 200, pageY: 0 } });
    fireEvent(screen.getByText('在吗'), 'responderMove', { nativeEvent: { pageX: 200 + by, pageY: 0 } });
    fireEvent(screen.getByText('在吗'), 'responderRelease', {});
  };
  // Two buttons of 75 make 150, and a closed row opens beyond a tenth of that, 15.
  swipe(-20);
  expect(screen.getByLabelText('删除')).toBeTruthy();
  // From -150 to -145: still beyond 135, so it springs back open.
  swipe(5);
  expect(screen.getByLabelText('删除')).toBeTruthy();
  // Ends at -130, short of 135, so the row closes.
  swipe(20);
  expect(screen.queryByLabelText('删除')).toBeNull();
});
