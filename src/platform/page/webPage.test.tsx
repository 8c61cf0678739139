import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Platform, Text } from 'react-native';
import { WebView } from 'react-native-webview';

import { WebPage } from './webPage';

/** The phone's part of the package; what it makes of an error is the package's own. */
jest.mock('react-native-webview/lib/NativeRNCWebViewModule', () => ({ __esModule: true, default: {} }));

const open = () =>
  render(
    <WebPage
      address="https://example.com/"
      loading={<Text>加载中</Text>}
      failed={(retry) => <Text onPress={retry}>重试</Text>}
    />,
  );

/** The phone's own view, which tells the package what happens. */
const phone = () =>
  screen.UNSAFE_getByType(WebView).find(({ props }: { props: object }) => 'onLoadingError' in props).props;

test('a page that doesn’t load says so in the app’s own words, and is asked for again', () => {
  open();
  const nativeEvent = { code: -2, description: 'net::ERR_NAME_NOT_RESOLVED', url: 'https://example.com/' };
  const error = { nativeEvent, persist: () => {}, isDefaultPrevented: () => false };
  act(() => phone().onLoadingError(error));
  expect(screen.queryByText('加载中')).toBeNull();
  fireEvent.press(screen.getByText('重试'));
  expect(screen.getByText('加载中')).toBeTruthy();
});

test('a page that the phone has ended begins anew, and waits for a press when it goes again at once', () => {
  const come = () => {
    const event = { nativeEvent: { url: 'https://example.com/' } };
    act(() => phone().onLoadingStart(event));
    act(() => phone().onLoadingFinish(event));
    expect(screen.queryByText('加载中')).toBeNull();
  };
  const go = () =>
    act(() => phone()[Platform.OS === 'ios' ? 'onContentProcessDidTerminate' : 'onRenderProcessGone']({}));
  open();
  come();
  go();
  expect(screen.getByText('加载中')).toBeTruthy();
  come();
  go();
  fireEvent.press(screen.getByText('重试'));
  come();
});
