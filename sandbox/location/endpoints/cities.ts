/*
 * Answers lookups of cities and districts from the shared `cities` array, and keeps no state of
 * its own. Cities and districts are cut down to the app's format by `cityItem` and `areaItem`, and
 * `resolveCityId` turns a position or a name into ids.
 */
import type { AreaItem, CityItem } from '../../../src/api/base/cities';
import type { LocalServer } from '../../core/LocalServer';
import { ok } from '../../core/replies';
import { cities, findCityAt, findCityByName, findNearest, type City, type District } from '../divisions';

export function addCityEndpoints(server: LocalServer): void {
  server.addEndpoint<'getCities'>('GET /api/public/cities', () => ok(cities.map(cityItem)));

  // Each name in `HOT_CITIES` must match a city's full or short name, as `!` skips the check.
  server.addEndpoint<'getHotCities'>('GET /api/public/cities/hot', () =>
    ok(HOT_CITIES.map((name) => cityItem(findCityByName(name)!))),
  );

  server.addEndpoint<'getCitiesByInitial'>('GET /api/public/cities/by-initial/:initial', ({ params }) =>
    ok(cities.filter(({ initial }) => initial === params.initial).map(cityItem)),
  );

  server.addEndpoint<'resolveCityId'>('GET /api/public/cities/resolve', ({ query }) => {
    const point = { latitude: Number(query.latitude), longitude: Number(query.longitude) };
    // A latitude takes precedence over the name. If the point is too far from every city, the name
    // isn't tried, and the reply is `id: null` with `area_id: 0`. A search by name gives `area_id:
    // 0`, too, since a district needs a position.
    const city = query.latitude ? findCityAt(point) : findCityByName(query.city ?? '');
    const district = city && query.latitude ? findNearest(point, city.districts) : undefined;
    return ok({ id: city?.id ?? null, area_id: district?.id ?? 0 });
  });

  // Without `city_id`, returns the districts of all cities. Ids are compared as text, because the
  // query holds text.
  server.addEndpoint<'getPublicAreas'>('GET /api/public/areas', ({ query }) =>
    ok(
      cities
        .filter(({ id }) => !query.city_id || String(id) === query.city_id)
        .flatMap((city) => city.districts.map((each) => areaItem(city, each))),
    ),
  );

  // An unknown id gets an empty list, not an error.
  server.addEndpoint<'getAreasByCityId'>('GET /api/public/areas/by-city/:id', ({ params }) =>
    ok((cities.find(({ id }) => String(id) === params.id)?.districts ?? []).map(({ id, name }) => ({ id, name }))),
  );
}

const HOT_CITIES = ['贵阳', '遵义', '重庆', '成都', '昆明', '长沙', '广州', '深圳', '上海', '杭州', '北京', '西安'];

/** Leaves out the coordinates of smaller cities, so that the app has to look them up. */
const cityItem = ({ id, name, short, province, initial, hasKnownPosition, latitude, longitude }: City): CityItem => ({
  id,
  name,
  city: short,
  province,
  initial,
  ...(hasKnownPosition && { latitude: String(latitude), longitude: String(longitude) }),
});

const areaItem = (city: City, { id, name }: District): AreaItem => ({
  id,
  name,
  city_id: city.id,
  city_short: city.short,
  city_name: city.name,
});
