import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { isWebAddress } from '../otherApps/links';
import type { WebPageProps } from './webPage';

/** No leave to replace the app in its tab. */
const MAY = 'allow-scripts allow-forms allow-popups allow-popups-to-escape-sandbox';

/** Gives a page of the app's own the way of speaking that it has on phones. */
const VOICE = `<!DOCTYPE html><script>
  window.ReactNativeWebView = { postMessage: (text) => parent.postMessage(text, '*') };
</script>`;

export function WebPage({ address = '', html, loading, scrolls = true, onMessage }: WebPageProps) {
  const frame = useRef<HTMLIFrameElement>(null);
  const [isLoaded, setLoaded] = useState(false);
  const hear = useEffectEvent(({ source, data }: MessageEvent<unknown>) => {
    if (source === frame.current?.contentWindow && typeof data === 'string') onMessage?.(data);
  });
  useEffect(() => {
    const listener = (event: MessageEvent) => hear(event);
    window.addEventListener('message', listener);
    return () => window.removeEventListener('message', listener);
  }, []);
  // The app's own pages have no links.
  const isOwn = html !== undefined;
  useEffect(() => (isOwn ? undefined : keepHistory()), [isOwn]);

  const url = URL.canParse(address, location.href) ? new URL(address, location.href) : undefined;
  if (html === undefined && !(address && url && isWebAddress(url.href))) return null;
  // A page of the app's own site could read what the app keeps there, the session too.
  const isStranger = html === undefined && url?.origin !== location.origin;
  return (
    <View style={StyleSheet.absoluteFill}>
      <iframe
        ref={frame}
        title="网页"
        {...(html === undefined ? { src: url!.href } : { srcDoc: VOICE + html })}
        sandbox={isStranger ? `${MAY} allow-same-origin` : MAY}
        scrolling={scrolls ? undefined : 'no'}
        onLoad={() => setLoaded(true)}
        style={{ width: '100%', height: '100%', border: 0 }}
      />
      {!isLoaded && <View style={StyleSheet.absoluteFill}>{loading}</View>}
    </View>
  );
}

/**
 * Each link that is followed in a frame becomes a step of the browser's own history, and stays there when the frame
 * has gone: "back" would then do nothing, once for each. The returned function goes back to where the page was opened.
 */
function keepHistory(): () => void {
  const { length } = history;
  const opened = JSON.stringify(history.state);
  const pace = document.createElement('iframe');
  pace.srcdoc = ' ';
  pace.hidden = true;
  document.body.append(pace);
  return () => {
    // Whoever left by the browser's own "back" is past these steps already.
    const isHere = history.length > length && JSON.stringify(history.state) === opened;
    // A new step drops those ahead, so that the length tells how far on people are. In a frame, the app hears of none.
    if (isHere) pace.contentWindow!.history.pushState(null, '');
    pace.remove();
    if (isHere) history.go(length - history.length);
  };
}
