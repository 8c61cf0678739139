import { useRef, useState, type PointerEvent, type TouchEvent } from 'react';
import { StyleSheet, View, type RefreshControlProps } from 'react-native';

import { Spinner } from '../base/Spinner';

/**
 * If the user pulls the page at least this far, it reloads when the finger is lifted. The page follows the finger up to
 * `MAX_DISTANCE`.
 */
const TRIGGER_DISTANCE = 64;
const MAX_DISTANCE = 96;

interface Props extends Pick<RefreshControlProps, 'refreshing' | 'onRefresh'> {
  /** The scroll view. In a browser, React Native renders it inside of its refresh control. */
  children?: React.ReactNode;
}

/** Browsers have no pull-to-refresh for a part of a page, so this component follows the finger itself. */
export function PullToRefresh({ refreshing, onRefresh, children }: Props) {
  const [pulled, setPulled] = useState(0);
  const startY = useRef<number | null>(null);

  const begin = (event: TouchEvent<HTMLElement>) => {
    // React also reports touches in a sheet that the page has opened, although the sheet isn't inside this element.
    const isInside = event.currentTarget.contains(event.target as Node);
    startY.current = isInside && isAtTop(event) ? event.touches[0]!.clientY : null;
  };
  const follow = (event: TouchEvent<HTMLElement>) => {
    if (startY.current === null) return;
    // The page moves half as far as the finger, which feels like resistance.
    setPulled(Math.min(MAX_DISTANCE, Math.max(0, (event.touches[0]!.clientY - startY.current) / 2)));
  };
  const release = () => {
    if (pulled >= TRIGGER_DISTANCE && !refreshing) onRefresh?.();
    startY.current = null;
    setPulled(0);
  };

  const room = refreshing ? TRIGGER_DISTANCE : pulled;
  return (
    <div onTouchStart={begin} onTouchMove={follow} onTouchEnd={release} onTouchCancel={release} style={frame}>
      <View style={[styles.spinner, { height: room }]}>
        {room > 0 && <Spinner style={{ opacity: refreshing ? 1 : room / TRIGGER_DISTANCE }} />}
      </View>
      {children}
    </div>
  );
}

/** Returns whether everything under the finger is scrolled to its top. */
function isAtTop({ target, currentTarget }: Pick<PointerEvent<HTMLElement>, 'target' | 'currentTarget'>): boolean {
  for (
    let element = target as HTMLElement | null;
    element && element !== currentTarget;
    element = element.parentElement
  ) {
    if (element.scrollTop > 0) return false;
  }
  return true;
}

const frame = { display: 'flex', flexDirection: 'column', flex: 1, minHeight: 0 } as const;

const styles = StyleSheet.create({
  spinner: { alignItems: 'center', justifyContent: 'center', overflow: 'hidden' },
});
