import { wgs84ToGcj02, type Coordinates } from '../../../src/services/location/coordinates';
import type {
  ConvertReply,
  GeocodeReply,
  MapReply,
  Poi,
  PoiReply,
  RegeoReply,
} from '../../../src/services/location/mapService';
import type { Platform } from '../../core/Platform';
import { text } from '../../core/replies';
import { cities, cityAt, nearest, type City, type District } from '../divisions';
import { drawTile } from '../mapTile';
import { describe, placesAround, type TownPlace } from '../town';

/** The map provider: its web service over the invented town, and the pictures of its map. */
export function map(platform: Platform): void {
  platform.route('GET /v3/assistant/coordinate/convert', ({ query }) =>
    at<ConvertReply>(query.locations, ({ latitude, longitude }) => ({
      locations: written(wgs84ToGcj02(latitude, longitude)),
    })),
  );

  platform.route('GET /v3/geocode/regeo', ({ query }) =>
    at<RegeoReply>(query.location, (here) => ({ regeocode: whatLiesAt(here) })),
  );

  platform.route('GET /v3/place/around', ({ query }) =>
    at<PoiReply>(query.location, (here) => {
      const places = placesAround(here, Number(query.radius)).slice(0, Number(query.offset));
      return { pois: places.map((place) => ({ ...poiOf(place), distance: String(Math.round(place.distance)) })) };
    }),
  );

  platform.route('GET /v3/place/text', ({ query }): PoiReply => {
    const wanted = query.keywords ?? '';
    const found = placesAround(TOWN_HALL, 4000).filter(({ name, address }) => (name + address).includes(wanted));
    return { status: '1', pois: found.slice(0, Number(query.offset)).map(poiOf) };
  });

  platform.route('GET /v3/geocode/geo', ({ query }): GeocodeReply => {
    const found = pointOf(query.address ?? '');
    return { status: '1', geocodes: found ? [found] : [] };
  });

  platform.route('GET /map-tiles/:z/:x/:y.svg', ({ params: { z, x, y } }) => {
    const tile = text(drawTile(Number(z), Number(x), Number(y)), 'image/svg+xml');
    tile.headers['Cache-Control'] = 'max-age=86400';
    return tile;
  });
}

const TOWN_HALL = { latitude: 26.6477, longitude: 106.6302 };

const written = ({ latitude, longitude }: Coordinates) => `${longitude.toFixed(6)},${latitude.toFixed(6)}`;

/** Answers about a position, which has six decimals at most. */
function at<Reply extends MapReply>(words = '', answer: (position: Coordinates) => Reply): MapReply {
  if (/\.\d{7}/.test(words)) return { status: '0' };
  const [longitude = NaN, latitude = NaN] = words.split(',').map(Number);
  return { status: '1', ...answer({ latitude, longitude }) };
}

/** Where a municipality is its own province, the service leaves the city empty. */
const cityField = (city: City) => (city.name === city.province ? [] : city.name);

function whatLiesAt(position: Coordinates): RegeoReply['regeocode'] {
  const city = cityAt(position);
  if (!city) return { formatted_address: [], addressComponent: { province: [], city: [], district: [], township: [] } };
  const district = nearest(position, city.districts)?.name ?? [];
  const { township, street, number } = describe(position);
  return {
    formatted_address: [city.province, cityField(city), district, township, street, number].flat().join(''),
    addressComponent: {
      province: city.province,
      city: cityField(city),
      district,
      township,
      street,
      streetNumber: { number, street },
    },
  };
}

function poiOf(place: TownPlace): Poi {
  const city = cityAt(place);
  return {
    name: place.name,
    address: place.address,
    location: written(place),
    pname: city?.province,
    cityname: city?.name,
    adname: city && nearest(place, city.districts)?.name,
  };
}

/** The most exact place that an address names: a place of the town, else its district, else its city. */
function pointOf(address: string): NonNullable<GeocodeReply['geocodes']>[number] | undefined {
  const city = cities.find(({ name }) => address.includes(name)) ?? cities.find(({ short }) => address.includes(short));
  const district = (city ? [city] : cities)
    .flatMap(({ districts }) => districts)
    .find(({ name }) => address.includes(name));
  const place = placesAround(TOWN_HALL, 2500).find(({ name }) => address.includes(name));
  const point: TownPlace | District | City | undefined = place ?? district ?? city;
  if (!point) return undefined;
  const within = city ?? cityAt(point);
  return {
    formatted_address: [within?.province, within && cityField(within), district?.name, place?.name].flat().join(''),
    location: written(point),
    province: within?.province,
    city: within && cityField(within),
    district: district?.name ?? [],
  };
}
