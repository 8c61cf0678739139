import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { WebView } from 'react-native-webview';

import { log } from '../log';
import { isWebUrl, openLink } from '../otherApps/links';
import { upgradeToHttps } from '../storage/upgradeToHttps';

export interface WebPageProps {
  /** An http: or https: URL. In browsers, also a path of this site. For any other address, nothing is shown. */
  address?: string;
  /** HTML to show instead of an address. */
  html?: string;
  /** Covers the page until it has loaded for the first time. */
  placeholder: React.ReactElement;
  /**
   * Shown if the page doesn't load, or crashes again and again. Not used in browsers, which show their own error and
   * don't report it.
   */
  renderError?: (retry: () => void) => React.ReactElement;
  scrollEnabled?: boolean;
  /** Called when the page calls `window.ReactNativeWebView.postMessage(text)`. */
  onMessage?: (text: string) => void;
}

/** A page that crashes twice within this time isn't reloaded again: it would crash for ever. */
const CRASH_LOOP_MS = 10_000;

/**
 * Shows a web page, which fills the parent. The page gets no header, token or cookie from the app, and loads again each
 * time it is opened.
 */
export function WebPage({
  address = '',
  html,
  placeholder,
  renderError,
  scrollEnabled = true,
  onMessage,
}: WebPageProps) {
  const webView = useRef<WebView<object>>(null);
  const [reloadCount, setReloadCount] = useState(1);
  const [isCrashLoop, setCrashLoop] = useState(false);
  const lastCrashAt = useRef(-Infinity);
  /**
   * Reloads a page whose process was ended by the phone. Phones do this to free memory, mostly while the app is in the
   * background, and leave the page blank.
   */
  const handleCrash = () => {
    const isRepeated = Date.now() - lastCrashAt.current < CRASH_LOOP_MS;
    lastCrashAt.current = Date.now();
    if (isRepeated) setCrashLoop(true);
    else setReloadCount((before) => before + 1);
  };
  const renderOverlay = (content?: React.ReactElement) => <View style={StyleSheet.absoluteFill}>{content}</View>;
  if (html === undefined && !isWebUrl(address)) return null;
  if (isCrashLoop) return renderOverlay(renderError?.(() => setCrashLoop(false)));
  return (
    <View style={StyleSheet.absoluteFill}>
      <WebView<object>
        key={reloadCount}
        ref={webView}
        source={html === undefined ? { uri: upgradeToHttps(address) } : { html }}
        startInLoadingState
        renderLoading={() => renderOverlay(placeholder)}
        onError={({ nativeEvent }) => log.warn('网页加载失败:', nativeEvent.description)}
        renderError={() => renderOverlay(renderError?.(() => webView.current?.reload()))}
        onContentProcessDidTerminate={handleCrash}
        onRenderProcessGone={handleCrash}
        scrollEnabled={scrollEnabled}
        // Allow all links here, because `onShouldStartLoadWithRequest` checks them. By default, the view would open any
        // app that a page links to.
        originWhitelist={['*']}
        onShouldStartLoadWithRequest={({ url }) => {
          const isWebPage = isWebUrl(url) || /^(about|blob):/.test(url);
          if (!isWebPage) void openLink(url);
          return isWebPage;
        }}
        setSupportMultipleWindows={false}
        // Don't tell web pages where the user is. Otherwise, Android would tell every page as soon as the app itself
        // has the location permission.
        geolocationEnabled={false}
        // Pages may not use the camera or the microphone. Android has no setting for this: see
        // modules/no-capture-in-pages.
        mediaCapturePermissionGrantType="deny"
        onMessage={({ nativeEvent }) => onMessage?.(nativeEvent.data)}
      />
    </View>
  );
}
