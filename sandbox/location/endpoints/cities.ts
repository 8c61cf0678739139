import type { AreaItem, CityItem } from '../../../src/api/base/cities';
import type { Platform } from '../../core/Platform';
import { ok } from '../../core/replies';
import { cities, cityAt, cityNamed, nearest, type City, type District } from '../divisions';

/** The platform's catalogue of cities and districts. */
export function cityCatalogue(platform: Platform): void {
  platform.on<'getCities'>('GET /api/public/cities', () => ok(cities.map(cityItem)));

  platform.on<'getHotCities'>('GET /api/public/cities/hot', () => ok(HOT.map((name) => cityItem(cityNamed(name)!))));

  platform.on<'getCitiesByInitial'>('GET /api/public/cities/by-initial/:initial', ({ params }) =>
    ok(cities.filter(({ initial }) => initial === params.initial).map(cityItem)),
  );

  platform.on<'resolveCityId'>('GET /api/public/cities/resolve', ({ query }) => {
    const point = { latitude: Number(query.latitude), longitude: Number(query.longitude) };
    const city = query.latitude ? cityAt(point) : cityNamed(query.city ?? '');
    const district = city && query.latitude ? nearest(point, city.districts) : undefined;
    return ok({ id: city?.id ?? null, area_id: district?.id ?? 0 });
  });

  platform.on<'getPublicAreas'>('GET /api/public/areas', ({ query }) =>
    ok(
      cities
        .filter(({ id }) => !query.city_id || String(id) === query.city_id)
        .flatMap((city) => city.districts.map((each) => areaItem(city, each))),
    ),
  );

  platform.on<'getAreasByCityId'>('GET /api/public/areas/by-city/:id', ({ params }) =>
    ok((cities.find(({ id }) => String(id) === params.id)?.districts ?? []).map(({ id, name }) => ({ id, name }))),
  );
}

const HOT = ['贵阳', '遵义', '重庆', '成都', '昆明', '长沙', '广州', '深圳', '上海', '杭州', '北京', '西安'];

/** Smaller cities stand in the catalogue without their point, so that the client has to find it. */
const cityItem = ({ id, name, short, province, initial, surveyed, latitude, longitude }: City): CityItem => ({
  id,
  name,
  city: short,
  province,
  initial,
  ...(surveyed && { latitude: String(latitude), longitude: String(longitude) }),
});

const areaItem = (city: City, { id, name }: District): AreaItem => ({
  id,
  name,
  city_id: city.id,
  city_short: city.short,
  city_name: city.name,
});
