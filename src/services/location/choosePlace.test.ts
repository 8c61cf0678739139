/*
 * Checks what the store and the recent lists hold after the user has chosen a city, a district, an
 * address, a point on the map or a recent place. The functions run against the real store and the
 * sandbox's server, whose replies a test can replace to make a map lookup fail. Several tests make
 * a second choice on top of the first, so the order of their steps matters.
 */
import { sandboxForEachTest } from '../../../tests/sandboxForEachTest';
import type { ShippingAddress } from '../../api/account/addresses';
import { apiService } from '../../api/ApiService';
import type { CityItem } from '../../api/base/cities';
import { setCity, setNearbyAllowAreaFilter } from '../../store/city';
import { store } from '../../store/store';
import {
  setPlaceToAddress,
  setPlaceToCity,
  setPlaceToDistrict,
  setPlaceToPickedPoint,
  setPlaceToRecent,
} from './choosePlace';
import { recentCities, recentPlaces } from './recentPlaces';

const sandbox = sandboxForEachTest();

const getPlace = () => store.getState().city;
const getMapRequests = () => sandbox.server.requests.filter(({ path }) => path.startsWith('/v3/'));
/**
 * The reply itself succeeds but has no match, which is a different case from a failed request.
 */
const fakeNoCoordinatesFound = () =>
  sandbox.server.fakeReplies.add({ path: '/v3/geocode/geo', body: { status: '1', geocodes: [] } });

async function loadCities(): Promise<CityItem[]> {
  const { data } = await apiService.getCities({ status: 1 });
  return data!;
}
const findCity = async (name: string) => (await loadCities()).find((city) => city.name === name)!;
const findDistrict = async (name: string) =>
  (await apiService.getPublicAreas()).data!.find((area) => area.name === name)!;

/**
 * Has no coordinates by default, so `address({})` forces a lookup on the map.
 */
const address = (fields: Partial<ShippingAddress>): ShippingAddress => ({
  id: 1,
  receiver_name: '林晓雨',
  mobile: '13800000001',
  province: '贵州省',
  city: '贵阳市',
  district: '云岩区',
  detail_address: '中华北路 1 号',
  is_default: 0,
  latitude: null,
  longitude: null,
  ...fields,
});

it('looks up the coordinates of a chosen city that has none', async () => {
  // The text "0" counts as a coordinate, unlike the number 0 in an address, so this city needs no
  // lookup.
  await setPlaceToCity({ ...(await findCity('遵义市')), latitude: '0', longitude: 106.9 });
  expect(getPlace()).toMatchObject({
    currentCity: '遵义',
    currentPreciseLocation: '',
    searchLatitude: 0,
    nearbyAllowAreaFilter: false,
  });
  // Has to come before the next choice, which does send a map request.
  expect(getMapRequests()).toEqual([]);

  const city = await findCity('铜仁市');
  await setPlaceToCity(city);
  expect(getPlace()).toMatchObject({ searchCityId: city.id, searchLatitude: expect.any(Number), searchAreaId: null });
  expect((await recentCities.read()).map(({ name }) => name)).toEqual(['铜仁市', '遵义市']);
});

// The city's id is set at once together with the name, but a failed lookup clears it again along
// with the coordinates.
it("clears the old coordinates if those of the new city can't be found", async () => {
  fakeNoCoordinatesFound();
  await setPlaceToCity(await findCity('铜仁市'));
  expect(getPlace()).toMatchObject({ currentCity: '铜仁', searchLatitude: null, searchCityId: null });
});

it("uses the coordinates of the city if those of a district can't be found", async () => {
  const district = await findDistrict('红花岗区');
  await setPlaceToDistrict(district, await loadCities());
  expect(getPlace()).toMatchObject({
    currentPreciseLocation: '贵州省 遵义 红花岗区',
    searchAreaId: district.id,
    nearbyAllowAreaFilter: true,
  });

  fakeNoCoordinatesFound();
  await setPlaceToDistrict(district, await loadCities());
  expect(getPlace()).toMatchObject({ searchLatitude: Number((await findCity('遵义市')).latitude) });
  // Without a catalogue there is no city to borrow coordinates from, and the name comes from the
  // district's own row. The ids stay, because they were set before the lookup.
  await setPlaceToDistrict(district, []);
  expect(getPlace()).toMatchObject({ currentCity: '遵义', searchLatitude: null, searchCityId: district.city_id });
});

// `Number(null)` is 0 as well, so both values count as missing coordinates.
it.each([0, null])('looks up the coordinates of an address if they are %s', async (nothing) => {
  const taken = await setPlaceToAddress(address({ latitude: nothing, longitude: nothing }), await loadCities());
  expect(taken).toBe(true);
  expect(getPlace().searchLatitude).toBeCloseTo(26.605, 3);
  expect(getPlace()).toMatchObject({
    searchCityId: (await findCity('贵阳市')).id,
    searchAreaId: (await findDistrict('云岩区')).id,
  });
  expect(await recentPlaces.read()).toEqual(['贵州省 贵阳市 云岩区 中华北路 1 号']);
});

it("clears the old coordinates if a chosen address can't be found", async () => {
  fakeNoCoordinatesFound();
  // Only a successful lookup turns this filter on. Starting from false shows that a failed one
  // leaves it alone.
  store.dispatch(setNearbyAllowAreaFilter(false));
  await setPlaceToAddress(address({}), await loadCities());
  expect(getPlace()).toMatchObject({ searchLatitude: null, searchCityId: null, nearbyAllowAreaFilter: false });
});

it('choosing a city cancels the running search for an address', async () => {
  // Loaded beforehand, so that nothing is awaited between the two choices. Otherwise the address
  // search could finish before the city is chosen.
  const chengdu = await findCity('成都市');
  const earlier = setPlaceToAddress(address({}), []);
  await setPlaceToCity(chengdu);
  expect(await earlier).toBe(false);
  // If the address search still took effect, it would turn the filter on.
  expect(getPlace()).toMatchObject({ currentCity: '成都', nearbyAllowAreaFilter: false });
});

it('switches the city to Beijing when the user picks a place there on the map', async () => {
  store.dispatch(setCity('贵阳'));
  const beijing = {
    latitude: 39.91,
    longitude: 116.41,
    address: '王府井大街 1 号',
    province: '北京市',
    city: '北京市',
    district: '东城区',
    township: '东华门街道',
  };
  await setPlaceToPickedPoint(beijing);
  expect(getPlace()).toMatchObject({
    currentCity: '北京市',
    currentPreciseLocation: '东城区东华门街道',
    searchCityId: (await findCity('北京市')).id,
  });

  // A picked point without a city keeps the current one, even if its province is a different one.
  await setPlaceToPickedPoint({ ...beijing, province: '新疆维吾尔自治区', city: '' });
  expect(getPlace().currentCity).toBe('北京市');
});

it('adds the city to a recent place, because districts can share a name', async () => {
  const township = '新市街道';
  const baiyun = {
    latitude: 26.7,
    longitude: 106.6,
    address: '',
    province: '贵州省',
    city: '贵阳市',
    district: '白云区',
  };
  // The store gets the area without the city. Only the text in the recent list gets the prefix
  // "贵阳市".
  await setPlaceToPickedPoint({ ...baiyun, township });
  expect(getPlace().currentPreciseLocation).toBe('白云区新市街道');
  await setPlaceToPickedPoint({ ...baiyun, province: '北京市', city: '北京市' });
  // Here the area already starts with the city's name, which must not be stored twice as "东莞市东莞市".
  await setPlaceToPickedPoint({ ...baiyun, province: '广东省', city: '东莞市', district: '东莞市' });
  // With neither district nor township, the address is stored as it is, without a prefix.
  await setPlaceToPickedPoint({ ...baiyun, district: '', address: '贵州省贵阳市林城路1号' });
  // The latest choice comes first, so this is the reverse of the calls above.
  expect(await recentPlaces.read()).toEqual([
    '贵州省贵阳市林城路1号',
    '东莞市',
    '北京市白云区',
    '贵阳市白云区新市街道',
  ]);
});

it('finds the district again when the user chooses a recent place', async () => {
  await setPlaceToRecent('贵州省 贵阳 云岩区');
  // The stored text says "贵阳", while "贵阳市" comes from looking up the found coordinates on the map.
  expect(getPlace()).toMatchObject({ currentCity: '贵阳市', searchAreaId: (await findDistrict('云岩区')).id });

  // Now the text still leads to coordinates, but these no longer lead to a district. The chosen
  // text then stays as the place, and the ids from the first choice are cleared so that they can't
  // be combined with the new point.
  sandbox.server.fakeReplies.add({ path: '/v3/geocode/regeo', status: 500 });
  await setPlaceToRecent('贵州省 贵阳 云岩区');
  expect(getPlace()).toMatchObject({
    currentPreciseLocation: '贵州省 贵阳 云岩区',
    searchLatitude: expect.any(Number),
    searchCityId: null,
  });
});
