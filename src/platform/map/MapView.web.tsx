import { useEffect, useImperativeHandle, useRef, useState, type PointerEvent } from 'react';
import { StyleSheet, View, type LayoutRectangle } from 'react-native';

import { MAP_TILES_URL } from '../../config/settings';
import type { MapViewProps } from './MapView';
import { flatten, TILE_SIZE, worldSize, type FlatPoint } from './mercator';

interface Camera extends FlatPoint {
  zoom: number;
}

const NEAREST = 19;
const FARTHEST = 4;

/** In screen points. What lies further away is not flown to, since every tile on the way would be loaded. */
const FARTHEST_FLIGHT = 3000;

export const initializeMap = (_androidKey: string, _iosKey: string) => {};

/** A browser has no map of the provider's kind: this puts one together from tiles, to be dragged and zoomed. */
export function MapView({ ref, initialCamera, marker, gestures = true, style }: MapViewProps) {
  const [camera, setCamera] = useState<Camera>(() => ({ ...flatten(initialCamera.target), zoom: initialCamera.zoom }));
  const [{ width, height }, setSize] = useState<Pick<LayoutRectangle, 'width' | 'height'>>({ width: 0, height: 0 });
  const flight = useRef(0);

  useEffect(() => () => cancelAnimationFrame(flight.current), []);
  useImperativeHandle(ref, () => ({
    moveCamera(target, zoom, durationMs) {
      cancelAnimationFrame(flight.current);
      const goal = { ...flatten(target), zoom };
      const isFar = Math.hypot(goal.x - camera.x, goal.y - camera.y) * worldSize(zoom) > FARTHEST_FLIGHT;
      if (isFar) return setCamera(goal);
      const begin = performance.now();
      const step = (now: number) => {
        const part = Math.min(1, (now - begin) / durationMs);
        setCamera((from) => (part === 1 ? goal : between(from, goal, part)));
        if (part < 1) flight.current = requestAnimationFrame(step);
      };
      flight.current = requestAnimationFrame(step);
    },
  }));

  const scale = worldSize(camera.zoom);
  const onScreen = ({ x, y }: FlatPoint) => ({
    left: (x - camera.x) * scale + width / 2,
    top: (y - camera.y) * scale + height / 2,
  });

  /** Zooms in (more than 1) or out around a point of the view, which stays where it is. */
  const zoomAt = (factor: number, left: number, top: number) =>
    setCamera((from) => {
      const zoom = clampZoom(from.zoom + Math.log2(factor));
      const shift = 1 / worldSize(from.zoom) - 1 / worldSize(zoom);
      return { x: from.x + (left - width / 2) * shift, y: from.y + (top - height / 2) * shift, zoom };
    });
  const drag = useDrag((dx, dy) => {
    cancelAnimationFrame(flight.current);
    setCamera((from) => ({ ...from, x: from.x - dx / worldSize(from.zoom), y: from.y - dy / worldSize(from.zoom) }));
  }, zoomAt);

  return (
    <View style={[styles.map, style]} onLayout={({ nativeEvent }) => setSize(nativeEvent.layout)}>
      <div
        role="application"
        aria-label="地图"
        style={{ position: 'absolute', inset: 0, touchAction: 'none', cursor: gestures ? 'grab' : 'default' }}
        {...(gestures && {
          ...drag,
          onWheel: ({ deltaY, nativeEvent }) => zoomAt(2 ** (-deltaY / 300), nativeEvent.offsetX, nativeEvent.offsetY),
        })}
      >
        {width > 0 &&
          tilesAround(camera, width, height).map(({ url, size, ...corner }) => {
            const { left, top } = onScreen(corner);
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
      {marker && <Pin {...onScreen(flatten(marker))} />}
    </View>
  );
}

const clampZoom = (zoom: number) => Math.min(NEAREST, Math.max(FARTHEST, zoom));

/** A camera on its way: each frame covers a share of what is left, so that it arrives softly. */
const between = (from: Camera, to: Camera, part: number): Camera => {
  const share = part ** 2;
  return {
    x: from.x + (to.x - from.x) * share,
    y: from.y + (to.y - from.y) * share,
    zoom: from.zoom + (to.zoom - from.zoom) * share,
  };
};

/** The tiles that cover the view, drawn at the zoom level next to the camera's. */
function tilesAround(camera: Camera, width: number, height: number) {
  const level = Math.round(camera.zoom);
  const count = 2 ** level;
  const size = TILE_SIZE * 2 ** (camera.zoom - level);
  const range = (middle: number, extent: number) => {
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

/** Follows one finger that drags, or two that pinch. */
function useDrag(move: (dx: number, dy: number) => void, zoom: (factor: number, left: number, top: number) => void) {
  const fingers = useRef(new Map<number, { left: number; top: number }>());
  const end = ({ pointerId }: PointerEvent) => void fingers.current.delete(pointerId);
  return {
    onPointerDown: ({ pointerId, clientX, clientY, currentTarget }: PointerEvent) => {
      currentTarget.setPointerCapture(pointerId);
      fingers.current.set(pointerId, { left: clientX, top: clientY });
    },
    onPointerMove: ({ pointerId, clientX, clientY, currentTarget }: PointerEvent) => {
      const before = fingers.current.get(pointerId);
      if (!before) return;
      const now = { left: clientX, top: clientY };
      fingers.current.set(pointerId, now);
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

const distance = (one: { left: number; top: number }, other: { left: number; top: number }) =>
  Math.max(1, Math.hypot(one.left - other.left, one.top - other.top));

/** Lumora's sign, whose point stands on the place. */
function Pin({ left, top }: { left: number; top: number }) {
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
