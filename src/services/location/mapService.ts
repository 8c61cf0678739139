import { fetchJson } from '../../api/core/fetchJson';
import { MAP_SERVICE_HOST } from '../../config/settings';
import { twoDigits } from '../formats/clock';
import type { Coordinates } from './coordinates';

/** Functions for the web service of the map provider. The coordinates in its responses are GCJ-02. */

/** The map service sends an empty list if a field has no value. */
export type MapText = string | string[];

export const readMapText = (value: MapText | undefined): string =>
  (Array.isArray(value) ? value[0] : value)?.trim() ?? '';

/** A request was only successful if `status` is "1". */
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
  /** In metres. Only sent if the search has a centre. */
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
    /** How exact the result is, such as "门牌号" (house number) or "区县" (district). */
    level?: MapText;
  }[];
}

const TIMEOUT_MS = 10_000;

async function requestMapService<Reply extends MapReply>(
  path: string,
  query: Record<string, string | number>,
  signal?: AbortSignal,
): Promise<Reply> {
  const { ok, status, body } = await fetchJson(MAP_SERVICE_HOST + path, { params: query, signal, timeout: TIMEOUT_MS });
  if (!ok) throw new Error(`地图服务请求失败（${status}）`);
  return body as Reply;
}

/** Returns the position as "longitude,latitude". The service accepts at most six decimals. */
const toPositionParam = ({ latitude, longitude }: Coordinates) => `${longitude.toFixed(6)},${latitude.toFixed(6)}`;

export function parsePosition(text: unknown): Coordinates | null {
  if (typeof text !== 'string') return null;
  const [longitude = NaN, latitude = NaN] = text.split(',').map(Number.parseFloat);
  return Number.isFinite(latitude) && Number.isFinite(longitude) ? { latitude, longitude } : null;
}

export const convertFromGps = (key: string, position: Coordinates, signal?: AbortSignal) =>
  requestMapService<ConvertReply>(
    '/v3/assistant/coordinate/convert',
    { locations: toPositionParam(position), coordsys: 'gps', output: 'json', key },
    signal,
  );

export const reverseGeocode = (key: string, position: Coordinates, signal?: AbortSignal) =>
  requestMapService<RegeoReply>(
    '/v3/geocode/regeo',
    { key, location: toPositionParam(position), extensions: 'all', radius: 100, roadlevel: 0 },
    signal,
  );

/** Codes for all types of places that can describe an address, such as shops, offices, schools and housing estates. */
const PLACE_TYPES = Array.from({ length: 15 }, (_, index) => `${twoDigits(index + 6)}0000`).join('|');

export const findPlacesAround = (key: string, position: Coordinates, signal?: AbortSignal) =>
  requestMapService<PoiReply>(
    '/v3/place/around',
    {
      key,
      location: toPositionParam(position),
      radius: 500,
      types: PLACE_TYPES,
      offset: 30,
      page: 1,
      extensions: 'all',
    },
    signal,
  );

export const searchPlaces = (key: string, keywords: string, signal?: AbortSignal) =>
  requestMapService<PoiReply>(
    '/v3/place/text',
    { key, keywords, citylimit: 'true', offset: 20, extensions: 'all' },
    signal,
  );

export const geocode = (key: string, address: string, extensions?: 'all' | 'base', signal?: AbortSignal) =>
  requestMapService<GeocodeReply>('/v3/geocode/geo', { key, address, ...(extensions && { extensions }) }, signal);

/**
 * Returns the coordinates of an address or place name. Returns null if the service doesn't find it or doesn't answer.
 */
export async function geocodeAddressToGcj(key: string, text: string): Promise<Coordinates | null> {
  const address = text.trim();
  if (!address) return null;
  try {
    const response = await geocode(key, address);
    return response.status === '1' ? parsePosition(response.geocodes?.[0]?.location) : null;
  } catch {
    return null;
  }
}
