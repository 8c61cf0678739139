import type { MapPoint } from './MapView';

/**
 * A point on the flat world map from which tiles are cut. `x` runs from 0 in the west to 1 in the east, `y` from 0 in
 * the north to 1 in the south.
 */
export interface MercatorPoint {
  x: number;
  y: number;
}

export const TILE_SIZE = 256;

/** Returns the width of the whole world at a zoom level, in screen points. */
export const getWorldSize = (zoom: number) => TILE_SIZE * 2 ** zoom;

export function toMercator({ latitude, longitude }: MapPoint): MercatorPoint {
  const sine = Math.sin((latitude * Math.PI) / 180);
  return { x: longitude / 360 + 0.5, y: 0.5 - Math.log((1 + sine) / (1 - sine)) / (4 * Math.PI) };
}
