interface Position {
  latitude: number;
  longitude: number;
}

export const SHOP: Position = { latitude: 39.9042, longitude: 116.4074 };
export const CUSTOMER: Position = { latitude: 39.9142, longitude: 116.4174 };
export const RIDER: Position = { latitude: 39.9092, longitude: 116.4124 };

export const MAP_HEIGHT = 400;
/** Minimum distance of a marker from the edge of the map. */
const MARGIN = 20;

export const clampToMap = (value: number, size: number, margin = MARGIN) =>
  Math.min(size - margin, Math.max(margin, value));

/** Converts coordinates into a point on the map. The shop is in the centre. */
export const getMapPosition = ({ latitude, longitude }: Position, width: number, shop = SHOP) => ({
  x: clampToMap(((longitude - shop.longitude) * 100_000 + width / 2) % width, width),
  y: clampToMap(((latitude - shop.latitude) * 100_000 + MAP_HEIGHT / 2) % MAP_HEIGHT, MAP_HEIGHT),
});

interface Ride {
  /** In kilometres. */
  distance: number;
  minutes: number;
  phase: 'picking' | 'delivering';
}

export const INITIAL_RIDE: Ride = { distance: 1.2, minutes: 8, phase: 'picking' };

/**
 * Moves the rider on by 100 metres. When less than half a kilometre is left, the rider has picked up the order at the
 * shop.
 */
export function advanceRide({ distance, minutes, phase }: Ride): Ride {
  const left = Math.max(0, distance - 0.1);
  return { distance: left, minutes: Math.max(0, minutes - 1), phase: left < 0.5 ? 'delivering' : phase };
}
