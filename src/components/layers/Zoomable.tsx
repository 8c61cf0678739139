import { useRef, useState } from 'react';
import { Animated, StyleSheet, type GestureResponderEvent, type ViewStyle } from 'react-native';

const GREATEST = 4;
/** A finger that moves less has tapped. */
const TAP_ROOM = 8;

interface Props {
  width: number;
  height: number;
  /** Told when the picture is enlarged, or back in its own size: only then may one finger turn the page. */
  onZoom: (zoomed: boolean) => void;
  /** Where, seen from the middle. */
  onTap: (place: { x: number; y: number }) => void;
  /** Drawn up or down by one finger, at its own size: how far, and then whether it was let go. */
  onPull: (distance: number, letGo: boolean) => void;
  children: React.ReactNode;
}

/** Two fingers enlarge what is in it up to four times; one moves it then. */
export function Zoomable({ width, height, onZoom, onTap, onPull, children }: Props) {
  const [zoomed, setZoomed] = useState(false);
  const [scale] = useState(() => new Animated.Value(1));
  const [shift] = useState(() => new Animated.ValueXY());
  const place = useRef({ scale: 1, x: 0, y: 0 });
  const start = useRef({ ...NO_GRIP, scale: 1, shiftX: 0, shiftY: 0 });
  const gesture = useRef<'tap' | 'turn' | 'pull' | 'move'>('tap');

  const show = (next: typeof place.current) => {
    const roomX = (width * (next.scale - 1)) / 2;
    const roomY = (height * (next.scale - 1)) / 2;
    place.current = { scale: next.scale, x: within(next.x, roomX), y: within(next.y, roomY) };
    scale.setValue(next.scale);
    shift.setValue(place.current);
    const isLarger = next.scale > 1;
    if (isLarger === zoomed) return;
    setZoomed(isLarger);
    onZoom(isLarger);
  };

  const take = (event: GestureResponderEvent) => {
    const { scale: from, x, y } = place.current;
    start.current = { ...gripOf(event, width, height), scale: from, shiftX: x, shiftY: y };
  };

  const move = (event: GestureResponderEvent) => {
    const now = gripOf(event, width, height);
    const from = start.current;
    if (now.fingers !== from.fingers) {
      gesture.current = 'move';
      return take(event);
    }
    if (now.fingers > 1) {
      const next = Math.min(GREATEST, Math.max(1, (from.scale * now.apart) / from.apart));
      const growth = next / from.scale;
      // What lay between the fingers stays between them.
      return show({
        scale: next,
        x: now.x - (from.x - from.shiftX) * growth,
        y: now.y - (from.y - from.shiftY) * growth,
      });
    }
    const [byX, byY] = [now.x - from.x, now.y - from.y];
    if (gesture.current === 'tap' && Math.hypot(byX, byY) > TAP_ROOM) {
      gesture.current = place.current.scale > 1 ? 'move' : Math.abs(byY) > Math.abs(byX) ? 'pull' : 'turn';
    }
    if (gesture.current === 'pull') onPull(byY, false);
    if (gesture.current === 'move') show({ ...place.current, x: from.shiftX + byX, y: from.shiftY + byY });
  };

  const end = (event: GestureResponderEvent) => {
    if (gesture.current === 'tap') onTap(start.current);
    if (gesture.current === 'pull') onPull(event.nativeEvent.pageY - height / 2 - start.current.y, true);
  };

  return (
    <Animated.View
      style={[
        styles.room,
        { width, height },
        { touchAction: zoomed ? 'none' : 'pan-x' } as ViewStyle,
        { transform: [{ translateX: shift.x }, { translateY: shift.y }, { scale }] },
      ]}
      onStartShouldSetResponder={() => true}
      onResponderGrant={(event) => {
        gesture.current = 'tap';
        take(event);
      }}
      onResponderMove={move}
      onResponderRelease={end}
      // A pager around it takes the finger that turns its page.
      onResponderTerminationRequest={() => gesture.current !== 'move' && gesture.current !== 'pull'}
      onResponderTerminate={() => gesture.current === 'pull' && onPull(0, true)}
    >
      {children}
    </Animated.View>
  );
}

const within = (value: number, room: number) => Math.min(room, Math.max(-room, value));

const NO_GRIP = { fingers: 0, apart: 1, x: 0, y: 0 };

/** How many fingers there are, how far apart, and where their middle is, seen from the middle of the screen. */
export function gripOf({ nativeEvent }: GestureResponderEvent, width: number, height: number): typeof NO_GRIP {
  const [one = nativeEvent, other = one] = nativeEvent.touches ?? [];
  return {
    fingers: one === other ? 1 : 2,
    apart: Math.max(1, Math.hypot(one.pageX - other.pageX, one.pageY - other.pageY)),
    x: (one.pageX + other.pageX) / 2 - width / 2,
    y: (one.pageY + other.pageY) / 2 - height / 2,
  };
}

const styles = StyleSheet.create({ room: { justifyContent: 'center' } });
