/*
 * Calls the native view's event props by hand to make `WebPage` fail or crash, then reads the
 * screen: 加载中 means that the placeholder covers the page, 重试 that the error view is shown.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Platform, Text } from 'react-native';
import { WebView } from 'react-native-webview';

import { WebPage } from './webPage';

/** Only the native module is replaced: the package's own error handling runs. */
jest.mock('react-native-webview/lib/NativeRNCWebViewModule', () => ({ __esModule: true, default: {} }));

const renderPage = () =>
  render(
    <WebPage
      address="https://example.com/"
      placeholder={<Text>加载中</Text>}
      renderError={(retry) => <Text onPress={retry}>重试</Text>}
    />,
  );

/** Returns the props of the native view, through which the phone reports events. */
const getNativeProps = () =>
  screen.UNSAFE_getByType(WebView).find(({ props }: { props: object }) => 'onLoadingError' in props).props;

test("shows a button to retry when a web page doesn't load", () => {
  renderPage();
  const nativeEvent = { code: -2, description: 'net::ERR_NAME_NOT_RESOLVED', url: 'https://example.com/' };
  // The package's handler calls both functions, and `false` lets it go on to the error view.
  const error = { nativeEvent, persist: () => {}, isDefaultPrevented: () => false };
  act(() => getNativeProps().onLoadingError(error));
  expect(screen.queryByText('加载中')).toBeNull();
  fireEvent.press(screen.getByText('重试'));
  expect(screen.getByText('加载中')).toBeTruthy();
});

test('reloads a crashed web page only once by itself', () => {
  const finishLoading = () => {
    const event = { nativeEvent: { url: 'https://example.com/' } };
    act(() => getNativeProps().onLoadingStart(event));
    act(() => getNativeProps().onLoadingFinish(event));
    expect(screen.queryByText('加载中')).toBeNull();
  };
  const crash = () =>
    act(() => getNativeProps()[Platform.OS === 'ios' ? 'onContentProcessDidTerminate' : 'onRenderProcessGone']({}));
  renderPage();
  finishLoading();
  // No earlier crash: `lastCrashAt` is -Infinity, so the key goes from 1 to 2 and a new view
  // loads.
  crash();
  expect(screen.getByText('加载中')).toBeTruthy();
  finishLoading();
  // Well within 10,000 ms of the first crash, so loading in between doesn't prevent the error
  // view.
  crash();
  // Retrying mounts a new view, which must load as usual.
  fireEvent.press(screen.getByText('重试'));
  finishLoading();
});
