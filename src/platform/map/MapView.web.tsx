/*
 * Draws a browser map whose state is one camera: the middle of the view as fractions of the world,
 * and a zoom level. `moveCamera`, dragging, pinching and the wheel set a new camera. Rendering
 * then picks the tiles in view, and places them and the marker with the same conversion to screen
 * positions.
 */
import { useEffect, useImperativeHandle, useRef, useState, type PointerEvent } from 'react';
import { StyleSheet, View, type LayoutRectangle } from 'react-native';

import { MAP_TILES_URL } from '../../config/settings';
import type { MapViewProps } from './MapView';
import { getWorldSize, TILE_SIZE, toMercator, type MercatorPoint } from './mercator';

/**
 * `x` and `y` are the middle of the view. `zoom` may be a fraction; the tiles are then scaled to
 * fit.
 */
interface Camera extends MercatorPoint {
  zoom: number;
}

/**
 * These limits apply to the user's own zooming. `moveCamera` and the initial camera keep the zoom
 * they are given.
 */
const MAX_ZOOM = 19;
const MIN_ZOOM = 4;

/**
 * Maximum distance of a smooth map movement, in screen points. Over a longer distance, the map jumps: otherwise, it
 * would load every tile on the way.
 */
const MAX_ANIMATED_DISTANCE = 3000;

export const initializeMap = (_androidKey: string, _iosKey: string) => {};

/** Draws the map from image tiles, because the map SDK doesn't support browsers. The user can drag and zoom it. */
export function MapView({ ref, initialCamera, marker, gestures = true, style }: MapViewProps) {
  const [camera, setCamera] = useState<Camera>(() => ({
    ...toMercator(initialCamera.target),
    zoom: initialCamera.zoom,
  }));
  const [{ width, height }, setSize] = useState<Pick<LayoutRectangle, 'width' | 'height'>>({ width: 0, height: 0 });
  const animationFrame = useRef(0);

  // Reads the ref at unmount, not before, so that it cancels the latest requested frame.
  useEffect(() => () => cancelAnimationFrame(animationFrame.current), []);
  useImperativeHandle(ref, () => ({
    moveCamera(target, zoom, durationMs) {
      cancelAnimationFrame(animationFrame.current);
      const goal = { ...toMercator(target), zoom };
      // Measured at the target zoom: at zoom 10, the world is 262,144 points wide, so the map
      // jumps beyond about 0.0114 of it. The handle is rebuilt after each render, so `camera` is
      // the one last drawn.
      const isFar = Math.hypot(goal.x - camera.x, goal.y - camera.y) * getWorldSize(zoom) > MAX_ANIMATED_DISTANCE;
      if (isFar) return setCamera(goal);
      const begin = performance.now();
      const step = (now: number) => {
        const progress = Math.min(1, (now - begin) / durationMs);
        // `from` is the camera of the previous frame, not the one where the movement began. The
        // last frame sets the goal itself, so no rounding error remains.
        setCamera((from) => (progress === 1 ? goal : interpolate(from, goal, progress)));
        if (progress < 1) animationFrame.current = requestAnimationFrame(step);
      };
      animationFrame.current = requestAnimationFrame(step);
    },
  }));

  const scale = getWorldSize(camera.zoom);
  const toScreenPosition = ({ x, y }: MercatorPoint) => ({
    left: (x - camera.x) * scale + width / 2,
    top: (y - camera.y) * scale + height / 2,
  });

  /** Zooms in (factor above 1) or out. The given point of the view stays in place. */
  const zoomAt = (factor: number, left: number, top: number) =>
    setCamera((from) => {
      const zoom = clampZoom(from.zoom + Math.log2(factor));
      // Example: zooming from 10 to 11 at 100 points right of the middle gives a shift of
      // 1/524,288. The camera moves by 100 points at the new scale. The point would now be 200
      // points from the middle, so it stays at 100. At a zoom limit, the shift is 0 and nothing
      // moves.
      const shift = 1 / getWorldSize(from.zoom) - 1 / getWorldSize(zoom);
      return { x: from.x + (left - width / 2) * shift, y: from.y + (top - height / 2) * shift, zoom };
    });
  const drag = usePanAndPinch((dx, dy) => {
    // Otherwise, the next frame of a running movement would pull the map away from the user's
    // hand.
    cancelAnimationFrame(animationFrame.current);
    setCamera((from) => ({
      ...from,
      x: from.x - dx / getWorldSize(from.zoom),
      y: from.y - dy / getWorldSize(from.zoom),
    }));
  }, zoomAt);

  return (
    <View style={[styles.map, style]} onLayout={({ nativeEvent }) => setSize(nativeEvent.layout)}>
      <div
        role="application"
        aria-label="地图"
        style={{ position: 'absolute', inset: 0, touchAction: 'none', cursor: gestures ? 'grab' : 'default' }}
        {...(gestures && {
          ...drag,
          // Scrolling by 300 zooms one level, by 100 a third of one. The tiles ignore the pointer,
          // so the offsets count from this element's corner.
          onWheel: ({ deltaY, nativeEvent }) => zoomAt(2 ** (-deltaY / 300), nativeEvent.offsetX, nativeEvent.offsetY),
        })}
      >
        {width > 0 &&
          getVisibleTiles(camera, width, height).map(({ url, size, ...corner }) => {
            const { left, top } = toScreenPosition(corner);
            return (
              <img
                key={url}
                src={url}
                alt=""
                draggable={false}
                style={{
                  position: 'absolute',
                  left: 0,
                  top: 0,
                  width: size,
                  height: size,
                  pointerEvents: 'none',
                  transform: `translate(${left}px, ${top}px)`,
                }}
              />
            );
          })}
      </div>
      {marker && <Pin {...toScreenPosition(toMercator(marker))} />}
    </View>
  );
}

const clampZoom = (zoom: number) => Math.min(MAX_ZOOM, Math.max(MIN_ZOOM, zoom));

/**
 * Returns the next frame of a camera movement. Each frame covers a part of the remaining distance, so that the movement
 * ends smoothly.
 */
const interpolate = (from: Camera, to: Camera, progress: number): Camera => {
  // At half of the time, a frame covers a quarter of what remains.
  const easedProgress = progress ** 2;
  return {
    x: from.x + (to.x - from.x) * easedProgress,
    y: from.y + (to.y - from.y) * easedProgress,
    zoom: from.zoom + (to.zoom - from.zoom) * easedProgress,
  };
};

/** Returns the tiles that cover the view, from the zoom level nearest to the camera's. */
function getVisibleTiles(camera: Camera, width: number, height: number) {
  // Example: zoom 10.4 uses level 10 with tiles enlarged to about 338 points, zoom 10.6 uses level
  // 11 with tiles reduced to about 194.
  const level = Math.round(camera.zoom);
  const count = 2 ** level;
  const size = TILE_SIZE * 2 ** (camera.zoom - level);
  const range = (middle: number, extent: number) => {
    // Example: at level 10, the middle 0.5 is tile position 512. A view of 800 points reaches 1.56
    // tiles of 256 points to each side, so this returns tiles 510 to 513.
    const first = Math.floor(middle * count - extent / 2 / size);
    return Array.from(
      { length: Math.floor(middle * count + extent / 2 / size) - first + 1 },
      (_, index) => first + index,
    );
  };
  return range(camera.y, height)
    .filter((row) => row >= 0 && row < count)
    .flatMap((row) =>
      range(camera.x, width).map((column) => ({
        url: MAP_TILES_URL.replace('{z}', String(level)).replace('{x}', String(column)).replace('{y}', String(row)),
        x: column / count,
        y: row / count,
        size,
      })),
    );
}

/**
 * Turns pointer events into movements: one finger moves the map, two zoom it. Both callbacks get
 * the change since the last event, not since the start of the gesture.
 */
function usePanAndPinch(
  move: (dx: number, dy: number) => void,
  zoom: (factor: number, left: number, top: number) => void,
) {
  // Kept in a ref, because a new finger position alone needs no render.
  const fingers = useRef(new Map<number, { left: number; top: number }>());
  const end = ({ pointerId }: PointerEvent) => void fingers.current.delete(pointerId);
  return {
    onPointerDown: ({ pointerId, clientX, clientY, currentTarget }: PointerEvent) => {
      // Keeps the events coming when the pointer leaves the map, so that its release is noticed
      // too.
      currentTarget.setPointerCapture(pointerId);
      fingers.current.set(pointerId, { left: clientX, top: clientY });
    },
    onPointerMove: ({ pointerId, clientX, clientY, currentTarget }: PointerEvent) => {
      const before = fingers.current.get(pointerId);
      // A mouse also moves without a pressed button; it isn't in the map then.
      if (!before) return;
      const now = { left: clientX, top: clientY };
      fingers.current.set(pointerId, now);
      // Each event moves one finger, so the other one counts as still. If they were 100 points
      // apart and are now 110, the factor is 1.1.
      const other = [...fingers.current].find(([id]) => id !== pointerId)?.[1];
      if (!other) return move(now.left - before.left, now.top - before.top);
      const frame = currentTarget.getBoundingClientRect();
      zoom(
        distance(now, other) / distance(before, other),
        (now.left + other.left) / 2 - frame.left,
        (now.top + other.top) / 2 - frame.top,
      );
    },
    onPointerUp: end,
    onPointerCancel: end,
  };
}

/**
 * At least 1, so that two fingers at the same place never cause a division by zero.
 */
const distance = (one: { left: number; top: number }, other: { left: number; top: number }) =>
  Math.max(1, Math.hypot(one.left - other.left, one.top - other.top));

/** A map pin with Lumora's logo. Its tip is at the given point. */
function Pin({ left, top }: { left: number; top: number }) {
  // The tip is at (24, 55) in the drawing, hence the offsets below. They must change together with
  // the path.
  return (
    <svg
      data-testid="map-marker"
      width="48"
      height="60"
      viewBox="0 0 48 60"
      style={{ position: 'absolute', left: left - 24, top: top - 55, pointerEvents: 'none' }}
    >
      <ellipse cx="24" cy="56" rx="9" ry="3" fill="rgba(42,33,27,.22)" />
      <path d="M24 55C10 40 3 32 3 22a21 21 0 0 1 42 0c0 10-7 18-21 33z" fill="#FF5000" stroke="#fff" strokeWidth="3" />
      <path
        transform="translate(12 10)"
        d="M12 0C13.2 7.6 16.4 10.8 24 12C16.4 13.2 13.2 16.4 12 24C10.8 16.4 7.6 13.2 0 12C7.6 10.8 10.8 7.6 12 0Z"
        fill="#fff"
      />
    </svg>
  );
}

const styles = StyleSheet.create({ map: { overflow: 'hidden', backgroundColor: '#F2EFE9' } });
