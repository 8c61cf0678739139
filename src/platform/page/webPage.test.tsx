import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { WebView } from 'react-native-webview';

import { WebPage } from './webPage';

/** The phone's part of the package; what it makes of an error is the package's own. */
jest.mock('react-native-webview/lib/NativeRNCWebViewModule', () => ({ __esModule: true, default: {} }));

test('a page that doesn’t load says so in the app’s own words, and is asked for again', () => {
  render(
    <WebPage
      address="https://example.com/"
      loading={<Text>加载中</Text>}
      failed={(retry) => <Text onPress={retry}>重试</Text>}
    />,
  );
  const nativeEvent = { code: -2, description: 'net::ERR_NAME_NOT_RESOLVED', url: 'https://example.com/' };
  const error = { nativeEvent, persist: () => {}, isDefaultPrevented: () => false };
  const phone = screen.UNSAFE_getByType(WebView).find(({ props }: { props: object }) => 'onLoadingError' in props);
  act(() => phone.props.onLoadingError(error));
  expect(screen.queryByText('加载中')).toBeNull();
  fireEvent.press(screen.getByText('重试'));
  expect(screen.getByText('加载中')).toBeTruthy();
});
