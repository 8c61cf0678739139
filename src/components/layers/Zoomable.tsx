import { useRef, useState } from 'react';
import { Animated, StyleSheet, type GestureResponderEvent, type ViewStyle } from 'react-native';

const MAX_SCALE = 4;
/** A touch that moves less than this counts as a tap. */
const MAX_TAP_MOVEMENT = 8;

interface Props {
  width: number;
  height: number;
  /**
   * Called when the user zooms in, and when the content is back at its original size. While it is zoomed, one finger
   * must move the content instead of turning the page.
   */
  onZoom: (zoomed: boolean) => void;
  /** Called with the position of the tap, relative to the centre. */
  onTap: (place: { x: number; y: number }) => void;
  /**
   * Called while one finger drags the content up or down at its original size, and once more when the finger is lifted
   * (`isReleased`).
   */
  onPull: (distance: number, isReleased: boolean) => void;
  children: React.ReactNode;
}

/** Lets the user zoom the content up to four times with two fingers, and then move it with one. */
export function Zoomable({ width, height, onZoom, onTap, onPull, children }: Props) {
  const [zoomed, setZoomed] = useState(false);
  const [scale] = useState(() => new Animated.Value(1));
  const [shift] = useState(() => new Animated.ValueXY());
  const place = useRef({ scale: 1, x: 0, y: 0 });
  const start = useRef({ ...NO_TOUCHES, scale: 1, shiftX: 0, shiftY: 0 });
  const gesture = useRef<'tap' | 'turn' | 'pull' | 'move'>('tap');

  const show = (next: typeof place.current) => {
    const roomX = (width * (next.scale - 1)) / 2;
    const roomY = (height * (next.scale - 1)) / 2;
    place.current = { scale: next.scale, x: clampToLimit(next.x, roomX), y: clampToLimit(next.y, roomY) };
    scale.setValue(next.scale);
    shift.setValue(place.current);
    const isLarger = next.scale > 1;
    if (isLarger === zoomed) return;
    setZoomed(isLarger);
    onZoom(isLarger);
  };

  const startGesture = (event: GestureResponderEvent) => {
    const { scale: from, x, y } = place.current;
    start.current = { ...measureTouches(event, width, height), scale: from, shiftX: x, shiftY: y };
  };

  const move = (event: GestureResponderEvent) => {
    const now = measureTouches(event, width, height);
    const from = start.current;
    if (now.fingers !== from.fingers) {
      gesture.current = 'move';
      return startGesture(event);
    }
    if (now.fingers > 1) {
      const next = Math.min(MAX_SCALE, Math.max(1, (from.scale * now.apart) / from.apart));
      const growth = next / from.scale;
      // The point between the two fingers stays in place while zooming.
      return show({
        scale: next,
        x: now.x - (from.x - from.shiftX) * growth,
        y: now.y - (from.y - from.shiftY) * growth,
      });
    }
    const [byX, byY] = [now.x - from.x, now.y - from.y];
    if (gesture.current === 'tap' && Math.hypot(byX, byY) > MAX_TAP_MOVEMENT) {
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
        styles.container,
        { width, height },
        { touchAction: zoomed ? 'none' : 'pan-x' } as ViewStyle,
        { transform: [{ translateX: shift.x }, { translateY: shift.y }, { scale }] },
      ]}
      onStartShouldSetResponder={() => true}
      onResponderGrant={(event) => {
        gesture.current = 'tap';
        startGesture(event);
      }}
      onResponderMove={move}
      onResponderRelease={end}
      // Lets the surrounding pager take over a touch that turns the page.
      onResponderTerminationRequest={() => gesture.current !== 'move' && gesture.current !== 'pull'}
      onResponderTerminate={() => gesture.current === 'pull' && onPull(0, true)}
    >
      {children}
    </Animated.View>
  );
}

const clampToLimit = (value: number, room: number) => Math.min(room, Math.max(-room, value));

const NO_TOUCHES = { fingers: 0, apart: 1, x: 0, y: 0 };

/** Returns the number of fingers, their distance, and the point between them, relative to the centre of the screen. */
export function measureTouches(
  { nativeEvent }: GestureResponderEvent,
  width: number,
  height: number,
): typeof NO_TOUCHES {
  const [one = nativeEvent, other = one] = nativeEvent.touches ?? [];
  return {
    fingers: one === other ? 1 : 2,
    apart: Math.max(1, Math.hypot(one.pageX - other.pageX, one.pageY - other.pageY)),
    x: (one.pageX + other.pageX) / 2 - width / 2,
    y: (one.pageY + other.pageY) / 2 - height / 2,
  };
}

const styles = StyleSheet.create({ container: { justifyContent: 'center' } });
