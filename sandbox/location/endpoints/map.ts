/*
 * Imitates the web service of a map provider on top of the city list and the computed town. The
 * routes that take a position go through `replyForPosition`, which parses it and sets the status,
 * and their callbacks only add the payload. Text searches look through the places around the town
 * centre instead. Tiles are drawn on request and sent as SVG.
 */
import { wgs84ToGcj02, type Coordinates } from '../../../src/services/location/coordinates';
import type {
  ConvertReply,
  GeocodeReply,
  MapReply,
  Poi,
  PoiReply,
  RegeoReply,
} from '../../../src/services/location/mapService';
import type { LocalServer } from '../../core/LocalServer';
import { textReply } from '../../core/replies';
import { cities, findCityAt, findNearest, type City, type District } from '../divisions';
import { drawTile } from '../mapTile';
import { findPlacesNear, getAddressParts, type TownPlace } from '../town';

/** Imitates the map provider: its web service and its map tiles. The town on the map is invented. */
export function addMapEndpoints(server: LocalServer): void {
  server.addRoute('GET /v3/assistant/coordinate/convert', ({ query }) =>
    replyForPosition<ConvertReply>(query.locations, ({ latitude, longitude }) => ({
      locations: formatPosition(wgs84ToGcj02(latitude, longitude)),
    })),
  );

  server.addRoute('GET /v3/geocode/regeo', ({ query }) =>
    replyForPosition<RegeoReply>(query.location, (here) => ({ regeocode: reverseGeocode(here) })),
  );

  server.addRoute('GET /v3/place/around', ({ query }) =>
    replyForPosition<PoiReply>(query.location, (here) => {
      // The places come sorted by distance, so the cut keeps the nearest. `offset` is the number
      // of places to return; without it, `Number` gives NaN and `slice` returns nothing.
      const places = findPlacesNear(here, Number(query.radius)).slice(0, Number(query.offset));
      return { pois: places.map((place) => ({ ...toPoi(place), distance: String(Math.round(place.distance)) })) };
    }),
  );

  server.addRoute('GET /v3/place/text', ({ query }): PoiReply => {
    const wanted = query.keywords ?? '';
    // An empty keyword is part of every text, so it finds all places within 4000 metres, nearest
    // to the centre first.
    const found = findPlacesNear(TOWN_CENTRE, 4000).filter(({ name, address }) => (name + address).includes(wanted));
    return { status: '1', pois: found.slice(0, Number(query.offset)).map(toPoi) };
  });

  server.addRoute('GET /v3/geocode/geo', ({ query }): GeocodeReply => {
    const found = geocode(query.address ?? '');
    return { status: '1', geocodes: found ? [found] : [] };
  });

  server.addRoute('GET /map-tiles/:z/:x/:y.svg', ({ params: { z, x, y } }) => {
    // The drawing depends only on the three numbers, so the app may keep a tile for a day (86400
    // seconds).
    const tile = textReply(drawTile(Number(z), Number(x), Number(y)), 'image/svg+xml');
    tile.headers['Cache-Control'] = 'max-age=86400';
    return tile;
  });
}

/**
 * Must equal the origin of the grid in `town.ts`, so that searches start in the middle of the
 * town.
 */
const TOWN_CENTRE = { latitude: 26.6477, longitude: 106.6302 };

/**
 * Longitude comes first, as `replyForPosition` expects it. Six decimals are the most that it
 * accepts.
 */
const formatPosition = ({ latitude, longitude }: Coordinates) => `${longitude.toFixed(6)},${latitude.toFixed(6)}`;

/** Returns the reply for a position such as "106.630200,26.647700". More than six decimals are an error. */
function replyForPosition<Reply extends MapReply>(text = '', answer: (position: Coordinates) => Reply): MapReply {
  if (/\.\d{7}/.test(text)) return { status: '0' };
  // Empty text becomes longitude 0 and latitude NaN. NaN fails the distance check in `findCityAt`,
  // so `reverseGeocode` then replies with its empty lists.
  const [longitude = NaN, latitude = NaN] = text.split(',').map(Number);
  return { status: '1', ...answer({ latitude, longitude }) };
}

/**
 * Returns the city's name as the map service sends it. Cities such as 重庆市 are provinces, too: for them, the service
 * sends an empty list.
 */
const cityField = (city: City) => (city.name === city.province ? [] : city.name);

function reverseGeocode(position: Coordinates): RegeoReply['regeocode'] {
  const city = findCityAt(position);
  if (!city) return { formatted_address: [], addressComponent: { province: [], city: [], district: [], township: [] } };
  const district = findNearest(position, city.districts)?.name ?? [];
  const { township, street, number } = getAddressParts(position);
  // `flat` drops empty lists, so 重庆市 appears once in the address, as the province, and not again
  // as the city.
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

function toPoi(place: TownPlace): Poi {
  const city = findCityAt(place);
  return {
    name: place.name,
    address: place.address,
    location: formatPosition(place),
    pname: city?.province,
    cityname: city?.name,
    adname: city && findNearest(place, city.districts)?.name,
  };
}

/** Returns the most exact position for an address: a place in the town, or else the district, or else the city. */
function geocode(address: string): NonNullable<GeocodeReply['geocodes']>[number] | undefined {
  // Full names are tried on all cities before short ones, because a short name can be part of a
  // province: 吉林省长春市 contains 吉林, but 长春市 is the better match.
  const city = cities.find(({ name }) => address.includes(name)) ?? cities.find(({ short }) => address.includes(short));
  // Districts in different cities can share a name, so a known city narrows the search. Without
  // one, the first match in list order wins.
  const district = (city ? [city] : cities)
    .flatMap(({ districts }) => districts)
    .find(({ name }) => address.includes(name));
  // Names of places can recur in the town. The list is sorted, so the one nearest to the centre is
  // taken.
  const place = findPlacesNear(TOWN_CENTRE, 2500).find(({ name }) => address.includes(name));
  const point: TownPlace | District | City | undefined = place ?? district ?? city;
  if (!point) return undefined;
  // An address with only a place or district names no city, so the city is derived from the point
  // that was found.
  const within = city ?? findCityAt(point);
  // `join` turns undefined parts into empty text, so parts that weren't found leave no trace.
  return {
    formatted_address: [within?.province, within && cityField(within), district?.name, place?.name].flat().join(''),
    location: formatPosition(point),
    province: within?.province,
    city: within && cityField(within),
    district: district?.name ?? [],
  };
}
