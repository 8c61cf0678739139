import { fetchJson } from '../../api/core/fetchJson';
import { MAP_SERVICE_HOST } from '../../config/settings';
import { twoDigits } from '../formats/clock';
import type { Coordinates } from './coordinates';

/** The map provider's web service. All its positions are GCJ-02. */

/** A field without a value comes as an empty list. */
export type MapText = string | string[];

export const textOf = (value: MapText | undefined): string => (Array.isArray(value) ? value[0] : value)?.trim() ?? '';

/** A reply counts only when its status is "1". */
export interface MapReply {
  status?: string;
}

export interface ConvertReply extends MapReply {
  locations?: string;
}

export interface RegeoReply extends MapReply {
  regeocode?: {
    formatted_address?: MapText;
    addressComponent?: {
      province?: MapText;
      city?: MapText;
      district?: MapText;
      township?: MapText;
      street?: MapText;
      streetNumber?: { number?: MapText; street?: MapText };
    };
  };
}

export interface Poi {
  name?: MapText;
  address?: MapText;
  location?: string;
  /** Metres, as text; only around a point. */
  distance?: MapText;
  pname?: MapText;
  cityname?: MapText;
  adname?: MapText;
}

export interface PoiReply extends MapReply {
  pois?: Poi[];
}

export interface GeocodeReply extends MapReply {
  geocodes?: {
    formatted_address?: MapText;
    location?: string;
    province?: MapText;
    city?: MapText;
    district?: MapText;
    /** How exact it is, such as "门牌号" or "区县". */
    level?: MapText;
  }[];
}

const TIMEOUT_MS = 10_000;

async function ask<Reply extends MapReply>(
  path: string,
  query: Record<string, string | number>,
  signal?: AbortSignal,
): Promise<Reply> {
  const { ok, status, body } = await fetchJson(MAP_SERVICE_HOST + path, { params: query, signal, timeout: TIMEOUT_MS });
  if (!ok) throw new Error(`地图服务请求失败（${status}）`);
  return body as Reply;
}

/** "longitude,latitude", with six decimals: the service takes no more. */
const written = ({ latitude, longitude }: Coordinates) => `${longitude.toFixed(6)},${latitude.toFixed(6)}`;

export function readPosition(text: unknown): Coordinates | null {
  if (typeof text !== 'string') return null;
  const [longitude = NaN, latitude = NaN] = text.split(',').map(Number.parseFloat);
  return Number.isFinite(latitude) && Number.isFinite(longitude) ? { latitude, longitude } : null;
}

export const convertFromGps = (key: string, position: Coordinates, signal?: AbortSignal) =>
  ask<ConvertReply>(
    '/v3/assistant/coordinate/convert',
    { locations: written(position), coordsys: 'gps', output: 'json', key },
    signal,
  );

export const reverseGeocode = (key: string, position: Coordinates, signal?: AbortSignal) =>
  ask<RegeoReply>(
    '/v3/geocode/regeo',
    { key, location: written(position), extensions: 'all', radius: 100, roadlevel: 0 },
    signal,
  );

/** Shops, offices, schools, housing…: every kind of place that people name an address by. */
const PLACE_TYPES = Array.from({ length: 15 }, (_, index) => `${twoDigits(index + 6)}0000`).join('|');

export const findPlacesAround = (key: string, position: Coordinates, signal?: AbortSignal) =>
  ask<PoiReply>(
    '/v3/place/around',
    { key, location: written(position), radius: 500, types: PLACE_TYPES, offset: 30, page: 1, extensions: 'all' },
    signal,
  );

export const searchPlaces = (key: string, keywords: string, signal?: AbortSignal) =>
  ask<PoiReply>('/v3/place/text', { key, keywords, citylimit: 'true', offset: 20, extensions: 'all' }, signal);

export const geocode = (key: string, address: string, extensions?: 'all' | 'base', signal?: AbortSignal) =>
  ask<GeocodeReply>('/v3/geocode/geo', { key, address, ...(extensions && { extensions }) }, signal);

/** The point of an address or place name; null when the service knows none or doesn't answer. */
export async function geocodeAddressToGcj(key: string, text: string): Promise<Coordinates | null> {
  const address = text.trim();
  if (!address) return null;
  try {
    const reply = await geocode(key, address);
    return reply.status === '1' ? readPosition(reply.geocodes?.[0]?.location) : null;
  } catch {
    return null;
  }
}
