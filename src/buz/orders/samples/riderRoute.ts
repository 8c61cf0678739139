interface Position {
  latitude: number;
  longitude: number;
}

export const SHOP: Position = { latitude: 39.9042, longitude: 116.4074 };
export const CUSTOMER: Position = { latitude: 39.9142, longitude: 116.4174 };
export const RIDER: Position = { latitude: 39.9092, longitude: 116.4124 };

export const PLANE_HEIGHT = 400;
/** Nothing stands nearer to an edge of the plane. */
const MARGIN = 20;

export const within = (value: number, most: number, margin = MARGIN) =>
  Math.min(most - margin, Math.max(margin, value));

/** Where on the plane a place lies; the shop is in its middle. */
export const getMapPosition = ({ latitude, longitude }: Position, width: number, shop = SHOP) => ({
  x: within(((longitude - shop.longitude) * 100_000 + width / 2) % width, width),
  y: within(((latitude - shop.latitude) * 100_000 + PLANE_HEIGHT / 2) % PLANE_HEIGHT, PLANE_HEIGHT),
});

interface Ride {
  /** Kilometres */
  distance: number;
  minutes: number;
  phase: 'picking' | 'delivering';
}

export const RIDE_BEGINS: Ride = { distance: 1.2, minutes: 8, phase: 'picking' };

/** Every two seconds. With less than half a kilometre to go, the rider has been at the shop. */
export function rideOn({ distance, minutes, phase }: Ride): Ride {
  const left = Math.max(0, distance - 0.1);
  return { distance: left, minutes: Math.max(0, minutes - 1), phase: left < 0.5 ? 'delivering' : phase };
}
