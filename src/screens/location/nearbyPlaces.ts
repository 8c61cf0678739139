import { log } from '../../platform/log';
import { wgs84ToGcj02 as convertByFormula, type Coordinates } from '../../services/location/coordinates';
import type { MapPickerResult } from '../../services/location/mapPickerResult';
import {
  convertFromGps,
  findPlacesAround,
  geocode,
  readPosition,
  reverseGeocode,
  searchPlaces,
  textOf,
  type Poi,
  type RegeoReply,
} from '../../services/location/mapService';
import { addressParts, cityOf } from '../../services/location/regeoFields';

/** A row of the map picker. */
export interface PlaceEntry {
  name: string;
  address: string;
  /** What is handed back when the row is chosen. */
  fullAddress: string;
  distance?: string;
  province?: string;
  city?: string;
  district?: string;
  township?: string;
  /** In GCJ-02 degrees. */
  location: Coordinates;
}

const HERE = '当前精确位置';
const MOST_PLACES = 20;

/** Closer than this, a converted point tells that the input was converted before. */
const SAME_PLACE_METRES = 50;
const METRES_IN_A_DEGREE = 111_000;

/** Degrees of longitude are narrower than those of latitude, the more so the further north they lie. */
function metresBetween(one: Coordinates, other: Coordinates): number {
  const middle = ((one.latitude + other.latitude) / 2) * (Math.PI / 180);
  const north = other.latitude - one.latitude;
  const east = (other.longitude - one.longitude) * Math.cos(middle);
  return Math.hypot(north, east) * METRES_IN_A_DEGREE;
}

/** By the map service, and by the formula when it doesn't answer. */
async function wgs84ToGcj02(latitude: number, longitude: number, key: string, signal: AbortSignal) {
  try {
    const reply = await convertFromGps(key, { latitude, longitude }, signal);
    const converted = reply.status === '1' ? readPosition(reply.locations) : null;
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
  /** Rows show the district in place of the whole address. */
  compact: boolean;
}

/** The point of a device in the system of the map. */
export const devicePoint = async (
  { latitude, longitude }: Coordinates,
  { key, signal }: SearchOptions,
): Promise<Coordinates> => {
  const point = await wgs84ToGcj02(latitude, longitude, key, signal);
  return { latitude: point.latitude, longitude: point.longitude };
};

/** The named places around a point, nearest first; without any, the point itself. */
export async function placesNear(
  point: Coordinates,
  shown: Coordinates,
  options: SearchOptions,
): Promise<PlaceEntry[]> {
  const here = entryOfPoint(await reverseGeocode(options.key, point, options.signal), point, shown, options.compact);
  const reply = await findPlacesAround(options.key, point, options.signal);
  if (reply.status !== '1') return [here];
  const places = (reply.pois ?? [])
    .filter(
      ({ name, address }) => textOf(name) && textOf(name) !== here.name && (Array.isArray(address) || textOf(address)),
    )
    .map((poi) => ({ entry: entryOfPoi(poi, options.compact), metres: metresOf(poi) }))
    .filter((each): each is { entry: PlaceEntry; metres: number } => each.entry !== null)
    .toSorted((a, b) => a.metres - b.metres)
    .slice(0, MOST_PLACES)
    .map(({ entry, metres }) => (Number.isFinite(metres) ? { ...entry, distance: `${Math.round(metres)}米` } : entry));
  return places.length > 0 ? places : [here];
}

/** Places without a distance come last. */
function metresOf({ distance }: Poi): number {
  const text = textOf(distance);
  return text && Number.isFinite(Number(text)) ? Number(text) : Number.POSITIVE_INFINITY;
}

function entryOfPoint(reply: RegeoReply, point: Coordinates, shown: Coordinates, compact: boolean): PlaceEntry {
  if (reply.status !== '1' || !reply.regeocode) {
    const address = `GPS (${shown.latitude.toFixed(6)}, ${shown.longitude.toFixed(6)})`;
    return { name: HERE, address, fullAddress: address, location: point };
  }
  const parts = addressParts(reply);
  const fullAddress = Object.values(parts).join('') || textOf(reply.regeocode.formatted_address) || HERE;
  const { province, city, district, township } = parts;
  const address = compact
    ? district + township || textOf(reply.regeocode.formatted_address) || fullAddress
    : fullAddress;
  return { name: HERE, address, fullAddress, province, city, district, township, location: point };
}

/** Of a stop, the map gives the lines in the place of a street, such as "1路;2路;6路". */
const isStop = (name: string) => /[(（](?:公交|地铁)站[)）]$/.test(name);

function entryOfPoi(poi: Poi, compact: boolean): PlaceEntry | null {
  const [province, city, district] = [poi.pname, poi.cityname, poi.adname].map(textOf);
  const name = textOf(poi.name);
  const street = isStop(name) ? '' : textOf(poi.address);
  // 重庆市 is its own province, and 东莞市 its own district. Places without a street are known by their name.
  const fullAddress = [...new Set([province, city, district, street || name])].join('');
  const location = readPosition(poi.location);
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

/** "贵州省贵阳市花溪区" says no more than where to look around. */
export const isRegion = ({ fullAddress, province, city, district }: PlaceEntry): boolean =>
  fullAddress === [...new Set([province, city, district])].join('');

/** What a text finds among place names and addresses, the nearest to `centre` first. */
export async function placesNamed(
  text: string,
  centre: Coordinates | undefined,
  options: SearchOptions,
): Promise<PlaceEntry[]> {
  const [places, addresses] = await Promise.all([
    searchPlaces(options.key, text, options.signal),
    geocode(options.key, text, 'all', options.signal),
  ]);
  const named = places.status === '1' ? (places.pois ?? []).map((poi) => entryOfPoi(poi, options.compact)) : [];
  const found = addresses.status === '1' ? (addresses.geocodes ?? []) : [];
  const addressed = found.map(({ formatted_address, location, province, city, district }): PlaceEntry | null => {
    const point = readPosition(location);
    const address = textOf(formatted_address) || text;
    return (
      point && {
        name: address,
        address,
        fullAddress: address,
        province: textOf(province),
        city: textOf(city),
        district: textOf(district),
        location: point,
      }
    );
  });

  const spots = new Map<string, PlaceEntry>();
  for (const entry of [...named, ...addressed]) {
    const spot = entry && `${entry.location.latitude},${entry.location.longitude}`;
    if (spot && !spots.has(spot)) spots.set(spot, entry);
  }
  const away = ({ location }: PlaceEntry) => (centre ? metresBetween(centre, location) : 0);
  return [...spots.values()].toSorted((a, b) => away(a) - away(b));
}

export const resultOf = (entry: PlaceEntry): MapPickerResult => ({
  ...entry.location,
  address: entry.fullAddress.trim() || entry.address.trim() || '当前位置',
  province: entry.province,
  city: cityOf(entry),
  district: entry.district,
  township: entry.township,
});
