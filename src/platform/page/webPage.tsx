import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { WebView } from 'react-native-webview';

import { log } from '../log';
import { isWebAddress, openLink } from '../otherApps/links';
import { loadable } from '../storage/loadable';

export interface WebPageProps {
  /** By http or https; a browser also takes a path of the site. Any other address stays blank. */
  address?: string;
  /** A page of the app's own in place of an address. */
  html?: string;
  /** Lies over the page until it has first loaded. */
  loading: React.ReactElement;
  /** Stands there for a page that didn't load, or can't stay; browsers show their own words, and tell nobody. */
  failed?: (retry: () => void) => React.ReactElement;
  scrolls?: boolean;
  /** What the page says with `window.ReactNativeWebView.postMessage(text)`. */
  onMessage?: (text: string) => void;
}

/** What goes again as soon would go for ever. */
const SOON_MS = 10_000;

/** A page of the web, filling its parent. It gets no header, token or cookie from the app, and starts anew each time. */
export function WebPage({ address = '', html, loading, failed, scrolls = true, onMessage }: WebPageProps) {
  const page = useRef<WebView<object>>(null);
  const [beginnings, setBeginnings] = useState(1);
  const [isGone, setGone] = useState(false);
  const wentAt = useRef(-Infinity);
  /** Phones end pages to have their memory, most of all behind another app, and leave a white one. */
  const handleGone = () => {
    const isAgain = Date.now() - wentAt.current < SOON_MS;
    wentAt.current = Date.now();
    if (isAgain) setGone(true);
    else setBeginnings((before) => before + 1);
  };
  const over = (what?: React.ReactElement) => <View style={StyleSheet.absoluteFill}>{what}</View>;
  if (html === undefined && !isWebAddress(address)) return null;
  if (isGone) return over(failed?.(() => setGone(false)));
  return (
    <View style={StyleSheet.absoluteFill}>
      <WebView<object>
        key={beginnings}
        ref={page}
        source={html === undefined ? { uri: loadable(address) } : { html }}
        startInLoadingState
        renderLoading={() => over(loading)}
        onError={({ nativeEvent }) => log.warn('网页加载失败:', nativeEvent.description)}
        renderError={() => over(failed?.(() => page.current?.reload()))}
        onContentProcessDidTerminate={handleGone}
        onRenderProcessGone={handleGone}
        scrollEnabled={scrolls}
        // Everything is asked about below; left to itself, the view would open any app that a page names.
        originWhitelist={['*']}
        onShouldStartLoadWithRequest={({ url }) => {
          const isPage = isWebAddress(url) || /^(about|blob):/.test(url);
          if (!isPage) void openLink(url);
          return isPage;
        }}
        setSupportMultipleWindows={false}
        // Android would tell any page where people are, once the app may know.
        geolocationEnabled={false}
        // Nor may pages film or listen. Android has no setting for it: see modules/no-capture-in-pages.
        mediaCapturePermissionGrantType="deny"
        onMessage={({ nativeEvent }) => onMessage?.(nativeEvent.data)}
      />
    </View>
  );
}
