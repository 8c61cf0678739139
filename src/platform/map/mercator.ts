import type { MapPoint } from './MapView';

/** The flat map of the world that tiles are cut from: 0 to 1 from west to east and from north to south. */
export interface FlatPoint {
  x: number;
  y: number;
}

export const TILE_SIZE = 256;

/** How many screen points the whole world is wide at a zoom level. */
export const worldSize = (zoom: number) => TILE_SIZE * 2 ** zoom;

export function flatten({ latitude, longitude }: MapPoint): FlatPoint {
  const sine = Math.sin((latitude * Math.PI) / 180);
  return { x: longitude / 360 + 0.5, y: 0.5 - Math.log((1 + sine) / (1 - sine)) / (4 * Math.PI) };
}
