import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { isWebUrl } from '../otherApps/links';
import type { WebPageProps } from './webPage';

/** `allow-top-navigation` is missing on purpose: the page must not replace the app in its tab. */
const SANDBOX_PERMISSIONS = 'allow-scripts allow-forms allow-popups allow-popups-to-escape-sandbox';

/** Gives our own HTML pages the same `postMessage` function as on phones. */
const MESSAGE_BRIDGE = `<!DOCTYPE html><script>
  window.ReactNativeWebView = { postMessage: (text) => parent.postMessage(text, '*') };
</script>`;

export function WebPage({ address = '', html, placeholder, scrollEnabled = true, onMessage }: WebPageProps) {
  const frame = useRef<HTMLIFrameElement>(null);
  const [isLoaded, setLoaded] = useState(false);
  const handleMessage = useEffectEvent(({ source, data }: MessageEvent<unknown>) => {
    if (source === frame.current?.contentWindow && typeof data === 'string') onMessage?.(data);
  });
  useEffect(() => {
    const listener = (event: MessageEvent) => handleMessage(event);
    window.addEventListener('message', listener);
    return () => window.removeEventListener('message', listener);
  }, []);
  // Our own HTML has no links, so it can't add entries to the browser's history, and there is nothing to restore.
  const isOwnHtml = html !== undefined;
  useEffect(() => (isOwnHtml ? undefined : restoreHistoryOnClose()), [isOwnHtml]);

  const url = URL.canParse(address, location.href) ? new URL(address, location.href) : undefined;
  if (html === undefined && !(address && url && isWebUrl(url.href))) return null;
  // A page of our own site could read the app's storage, with the session token. So only pages of other sites get
  // `allow-same-origin`.
  const isOtherSite = html === undefined && url?.origin !== location.origin;
  return (
    <View style={StyleSheet.absoluteFill}>
      <iframe
        ref={frame}
        title="网页"
        {...(html === undefined ? { src: url!.href } : { srcDoc: MESSAGE_BRIDGE + html })}
        sandbox={isOtherSite ? `${SANDBOX_PERMISSIONS} allow-same-origin` : SANDBOX_PERMISSIONS}
        scrolling={scrollEnabled ? undefined : 'no'}
        onLoad={() => setLoaded(true)}
        style={{ width: '100%', height: '100%', border: 0 }}
      />
      {!isLoaded && <View style={StyleSheet.absoluteFill}>{placeholder}</View>}
    </View>
  );
}

/**
 * Returns a function to call when the frame is closed. It removes the history entries of all links that the user has
 * followed in the frame. Otherwise, the "back" button would do nothing once for each of these entries.
 */
function restoreHistoryOnClose(): () => void {
  const { length } = history;
  const stateWhenOpened = JSON.stringify(history.state);
  const historyFrame = document.createElement('iframe');
  historyFrame.srcdoc = ' ';
  historyFrame.hidden = true;
  document.body.append(historyFrame);
  return () => {
    // If the user has closed the frame with the browser's "back" button, they have already gone back past these
    // entries.
    const isStillOpen = history.length > length && JSON.stringify(history.state) === stateWhenOpened;
    // Adding an entry removes all entries after the current one, so `history.length` then shows the current position.
    // Add the entry in a frame, so that the app doesn't notice it.
    if (isStillOpen) historyFrame.contentWindow!.history.pushState(null, '');
    historyFrame.remove();
    if (isStillOpen) history.go(length - history.length);
  };
}
