import { log } from '../../platform/log';
import { wgs84ToGcj02 as convertByFormula, type Coordinates } from '../../services/location/coordinates';
import type { MapPickerResult } from '../../services/location/mapPickerResult';
import {
  convertFromGps,
  findPlacesAround,
  geocode,
  parsePosition,
  readMapText,
  reverseGeocode,
  searchPlaces,
  type Poi,
  type RegeoReply,
} from '../../services/location/mapService';
import { inferCity, readAddressParts } from '../../services/location/regeoFields';

/** A place in the list of the map picker. */
export interface PlaceEntry {
  name: string;
  address: string;
  /** The address that is returned if the user chooses this place. */
  fullAddress: string;
  distance?: string;
  province?: string;
  city?: string;
  district?: string;
  township?: string;
  /** In GCJ-02, the coordinate system of Chinese maps. */
  location: Coordinates;
}

const POINT_NAME = '当前精确位置';
const MAX_PLACES = 20;

/** If the conversion moves a point by less than this, the point was already in GCJ-02, the system of Chinese maps. */
const SAME_PLACE_METRES = 50;
const METRES_IN_A_DEGREE = 111_000;

/**
 * Returns the approximate distance. A degree of longitude gets shorter with the distance from the equator, unlike a
 * degree of latitude.
 */
function metresBetween(one: Coordinates, other: Coordinates): number {
  const middle = ((one.latitude + other.latitude) / 2) * (Math.PI / 180);
  const north = other.latitude - one.latitude;
  const east = (other.longitude - one.longitude) * Math.cos(middle);
  return Math.hypot(north, east) * METRES_IN_A_DEGREE;
}

/**
 * Converts a GPS position to GCJ-02, the coordinate system of Chinese maps. Uses a formula if the map service doesn't
 * respond.
 */
async function wgs84ToGcj02(latitude: number, longitude: number, key: string, signal: AbortSignal) {
  try {
    const response = await convertFromGps(key, { latitude, longitude }, signal);
    const converted = response.status === '1' ? parsePosition(response.locations) : null;
    if (!converted) throw new Error('坐标转换API返回失败');
    const offset = metresBetween({ latitude, longitude }, converted);
    if (offset >= SAME_PLACE_METRES) return { ...converted, isConverted: true };
    log.info('📍 坐标偏移量很小，可能已经是GCJ02坐标，不转换:', `${offset.toFixed(2)}米`);
    return { latitude, longitude, isConverted: false };
  } catch (error) {
    if (signal.aborted) throw error;
    log.warn('⚠️ 坐标转换API失败，使用手动转换:', error);
    return { ...convertByFormula(latitude, longitude), isConverted: true };
  }
}

export interface SearchOptions {
  key: string;
  signal: AbortSignal;
  /** Whether the list shows only the district instead of the whole address. */
  compact: boolean;
}

/** Converts the phone's GPS position to the coordinate system of the map. */
export const convertGpsToMapPosition = async (
  { latitude, longitude }: Coordinates,
  { key, signal }: SearchOptions,
): Promise<Coordinates> => {
  const point = await wgs84ToGcj02(latitude, longitude, key, signal);
  return { latitude: point.latitude, longitude: point.longitude };
};

/** Loads the places around a point, nearest first. If there are none, returns only the point itself. */
export async function loadPlacesNear(
  point: Coordinates,
  displayedPoint: Coordinates,
  options: SearchOptions,
): Promise<PlaceEntry[]> {
  const here = pointToEntry(
    await reverseGeocode(options.key, point, options.signal),
    point,
    displayedPoint,
    options.compact,
  );
  const response = await findPlacesAround(options.key, point, options.signal);
  if (response.status !== '1') return [here];
  const places = (response.pois ?? [])
    .filter(
      ({ name, address }) =>
        readMapText(name) && readMapText(name) !== here.name && (Array.isArray(address) || readMapText(address)),
    )
    .map((poi) => ({ entry: poiToEntry(poi, options.compact), metres: readDistance(poi) }))
    .filter((each): each is { entry: PlaceEntry; metres: number } => each.entry !== null)
    .toSorted((a, b) => a.metres - b.metres)
    .slice(0, MAX_PLACES)
    .map(({ entry, metres }) => (Number.isFinite(metres) ? { ...entry, distance: `${Math.round(metres)}米` } : entry));
  return places.length > 0 ? places : [here];
}

/** Returns infinity for a place without a distance, so that it comes last. */
function readDistance({ distance }: Poi): number {
  const text = readMapText(distance);
  return text && Number.isFinite(Number(text)) ? Number(text) : Number.POSITIVE_INFINITY;
}

function pointToEntry(
  response: RegeoReply,
  point: Coordinates,
  displayedPoint: Coordinates,
  compact: boolean,
): PlaceEntry {
  if (response.status !== '1' || !response.regeocode) {
    const address = `GPS (${displayedPoint.latitude.toFixed(6)}, ${displayedPoint.longitude.toFixed(6)})`;
    return { name: POINT_NAME, address, fullAddress: address, location: point };
  }
  const parts = readAddressParts(response);
  const fullAddress = Object.values(parts).join('') || readMapText(response.regeocode.formatted_address) || POINT_NAME;
  const { province, city, district, township } = parts;
  const address = compact
    ? district + township || readMapText(response.regeocode.formatted_address) || fullAddress
    : fullAddress;
  return { name: POINT_NAME, address, fullAddress, province, city, district, township, location: point };
}

/**
 * Whether this is a bus or metro stop. Instead of its street, the map service returns the names of its lines, such as
 * "1路;2路;6路".
 */
const isTransitStop = (name: string) => /[(（](?:公交|地铁)站[)）]$/.test(name);

function poiToEntry(poi: Poi, compact: boolean): PlaceEntry | null {
  const [province, city, district] = [poi.pname, poi.cityname, poi.adname].map(readMapText);
  const name = readMapText(poi.name);
  const street = isTransitStop(name) ? '' : readMapText(poi.address);
  // Remove repeated names: 重庆市 is a province and a city, and 东莞市 a city and a district. Without a street, use the
  // place's name.
  const fullAddress = [...new Set([province, city, district, street || name])].join('');
  const location = parsePosition(poi.location);
  return (
    location && {
      name,
      address: (compact && district) || fullAddress,
      fullAddress,
      province,
      city,
      district,
      location,
    }
  );
}

/** Whether the entry is only a region, such as "贵州省贵阳市花溪区", which isn't precise enough for an address. */
export const isOnlyRegion = ({ fullAddress, province, city, district }: PlaceEntry): boolean =>
  fullAddress === [...new Set([province, city, district])].join('');

/** Searches for places and addresses by text. If `centre` is given, the nearest ones come first. */
export async function searchPlacesByText(
  text: string,
  centre: Coordinates | undefined,
  options: SearchOptions,
): Promise<PlaceEntry[]> {
  const [places, addresses] = await Promise.all([
    searchPlaces(options.key, text, options.signal),
    geocode(options.key, text, 'all', options.signal),
  ]);
  const named = places.status === '1' ? (places.pois ?? []).map((poi) => poiToEntry(poi, options.compact)) : [];
  const found = addresses.status === '1' ? (addresses.geocodes ?? []) : [];
  const addressed = found.map(({ formatted_address, location, province, city, district }): PlaceEntry | null => {
    const point = parsePosition(location);
    const address = readMapText(formatted_address) || text;
    return (
      point && {
        name: address,
        address,
        fullAddress: address,
        province: readMapText(province),
        city: readMapText(city),
        district: readMapText(district),
        location: point,
      }
    );
  });

  const spots = new Map<string, PlaceEntry>();
  for (const entry of [...named, ...addressed]) {
    const spot = entry && `${entry.location.latitude},${entry.location.longitude}`;
    if (spot && !spots.has(spot)) spots.set(spot, entry);
  }
  const getDistance = ({ location }: PlaceEntry) => (centre ? metresBetween(centre, location) : 0);
  return [...spots.values()].toSorted((a, b) => getDistance(a) - getDistance(b));
}

export const toPickerResult = (entry: PlaceEntry): MapPickerResult => ({
  ...entry.location,
  address: entry.fullAddress.trim() || entry.address.trim() || '当前位置',
  province: entry.province,
  city: inferCity(entry),
  district: entry.district,
  township: entry.township,
});
