import { useRef, useState, type PointerEvent, type TouchEvent } from 'react';
import { StyleSheet, View, type RefreshControlProps } from 'react-native';

import { Spinner } from '../base/Spinner';

/** How far the page must be pulled, and how far it follows at most. */
const TRIGGER = 64;
const FURTHEST = 96;

interface Props extends Pick<RefreshControlProps, 'refreshing' | 'onRefresh'> {
  /** The scroll view, which hands itself to its refresh control in a browser. */
  children?: React.ReactNode;
}

/** Browsers have no pull-to-refresh for a part of a page: this follows the finger itself. */
export function PullToRefresh({ refreshing, onRefresh, children }: Props) {
  const [pulled, setPulled] = useState(0);
  const startY = useRef<number | null>(null);

  const begin = (event: TouchEvent<HTMLElement>) => {
    startY.current = isAtTop(event) ? event.touches[0]!.clientY : null;
  };
  const follow = (event: TouchEvent<HTMLElement>) => {
    if (startY.current === null) return;
    // Half the finger's way: the page resists, and tells that it is at its end.
    setPulled(Math.min(FURTHEST, Math.max(0, (event.touches[0]!.clientY - startY.current) / 2)));
  };
  const release = () => {
    if (pulled >= TRIGGER && !refreshing) onRefresh?.();
    startY.current = null;
    setPulled(0);
  };

  const room = refreshing ? TRIGGER : pulled;
  return (
    <div onTouchStart={begin} onTouchMove={follow} onTouchEnd={release} onTouchCancel={release} style={frame}>
      <View style={[styles.spinner, { height: room }]}>
        {room > 0 && <Spinner style={{ opacity: refreshing ? 1 : room / TRIGGER }} />}
      </View>
      {children}
    </div>
  );
}

/** Whether everything that scrolls under the finger stands at its top. */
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
