/*
 * Lets a child throw while it renders, then checks that the retry button draws the same child
 * again.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';

import { AppText } from '../base/AppText';
import { ErrorBoundary } from './ErrorBoundary';

test('shows an error message and a retry button if a screen crashes', () => {
  // React reports caught render errors through `console.error`, which would fill the test output.
  jest.spyOn(console, 'error').mockImplementation();
  let crashes = true;
  const Fragile = () => {
    if (crashes) throw new Error('no shop');
    return <AppText>花溪牛肉粉</AppText>;
  };
  const frame = { x: 0, y: 0, width: 390, height: 844 };
  const insets = { top: 0, left: 0, right: 0, bottom: 0 };
  render(
    <SafeAreaProvider initialMetrics={{ frame, insets }}>
      <ErrorBoundary>
        <Fragile />
      </ErrorBoundary>
    </SafeAreaProvider>,
  );
  expect(screen.getByText('页面出错了')).toBeTruthy();

  // Must come before the press: retrying renders the child again, and another throw would bring
  // back the error page.
  crashes = false;
  fireEvent.press(screen.getByText('重试'));
  expect(screen.getByText('花溪牛肉粉')).toBeTruthy();
});
