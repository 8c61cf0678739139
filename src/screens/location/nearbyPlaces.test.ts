/*
 * Checks how replies of the map service become entries of the map picker: the converted position,
 * the order of the lists and the text of the addresses. Each test adds fake replies by path, calls
 * the real functions and compares what they return. Tests that add no reply for
 * `/v3/geocode/regeo` rely on the sandbox's own answer for that path.
 */
import { sandboxForEachTest } from '../../../tests/sandboxForEachTest';
import { wgs84ToGcj02 } from '../../services/location/coordinates';
import { convertGpsToMapPosition, loadPlacesNear, searchPlacesByText, toPickerResult } from './nearbyPlaces';

const sandbox = sandboxForEachTest();

const here = { latitude: 26.647, longitude: 106.63 };
/**
 * By default, each call gets a new signal that nothing aborts. With `compact: false`, entries show
 * the whole address instead of the district.
 */
const options = (signal = new AbortController().signal) => ({ key: 'web-key', signal, compact: false });
const fakeReply = (path: string, body: object) => sandbox.server.fakeReplies.add({ path, body });

it('if the map service fails, the app itself calculates the position on the Chinese map', async () => {
  // The reply moves the point by 0.0001 degrees in both directions, which is about 15 metres. This
  // is less than `SAME_PLACE_METRES` (50), so the original point is returned, not the one in the
  // reply.
  fakeReply('/v3/assistant/coordinate/convert', { status: '1', locations: '106.630100,26.647100' });
  expect(await convertGpsToMapPosition(here, options())).toEqual(here);

  sandbox.server.fakeReplies.clear();
  // Any status other than '1' makes the conversion throw, and its `catch` then uses the formula,
  // because the signal isn't aborted.
  fakeReply('/v3/assistant/coordinate/convert', { status: '0' });
  jest.spyOn(console, 'warn').mockImplementation(() => {});
  expect(await convertGpsToMapPosition(here, options())).toEqual(wgs84ToGcj02(here.latitude, here.longitude));
});

it('lists nearby places by distance', async () => {
  const poi = { address: '花果街', location: '106.6,26.6', pname: '贵州省', cityname: '贵阳市', adname: '观山湖区' };
  // A distance of `[]` counts as infinite, so 远处 comes last and shows none. 12.5 is rounded to 13
  // only after sorting. An address of `[]` is kept, but an empty string removes the place. The
  // name 当前精确位置 is removed because the entry for the point itself has it.
  fakeReply('/v3/place/around', {
    status: '1',
    pois: [
      { ...poi, name: '远处', distance: [] },
      { ...poi, name: '医院', distance: '120' },
      { ...poi, name: '学校', distance: '12.5', address: [] },
      { ...poi, name: '没有地址', distance: '1', address: '' },
      { ...poi, name: '当前精确位置', distance: '0' },
    ],
  });
  const places = await loadPlacesNear(here, here, options());
  expect(places.map(({ name, distance }) => [name, distance])).toEqual([
    ['学校', '13米'],
    ['医院', '120米'],
    ['远处', undefined],
  ]);
});

// In the last row, `[]` means that there is no street, so the place's own name ends the address.
test.each([
  [['重庆市', '重庆市', '南岸区'], '江南大道8号', '重庆市南岸区江南大道8号'],
  [['广东省', '东莞市', '东莞市'], '鸿福路1号', '广东省东莞市鸿福路1号'],
  [['贵州省', '贵阳市', '南明区'], [], '贵州省贵阳市南明区阳光小区'],
])(
  "builds a place's address without repeating the city's name: %j, %j → %s",
  async ([pname, cityname, adname], address, expected) => {
    const place = { name: '阳光小区', pname, cityname, adname, address, location: '106.6,26.6' };
    fakeReply('/v3/place/around', { status: '1', pois: [place] });
    const [found] = await loadPlacesNear(here, here, options());
    expect(toPickerResult(found!).address).toBe(expected);
  },
);

it('offers the exact position if there are no named places nearby', async () => {
  fakeReply('/v3/place/around', { status: '1', pois: [] });
  const [place] = await loadPlacesNear(here, here, options());
  expect(toPickerResult(place!)).toMatchObject({
    ...here,
    district: '观山湖区',
    township: expect.stringMatching(/街道$/),
  });

  // Without a region, the entry shows the coordinates of the displayed point, with six decimals:
  // 26.647 becomes 26.647000.
  fakeReply('/v3/geocode/regeo', { status: '0' });
  const [unknown] = await loadPlacesNear(here, { latitude: 26.647, longitude: 106.63 }, options());
  expect(unknown).toMatchObject({ name: '当前精确位置', address: 'GPS (26.647000, 106.630000)' });
});

test.each([
  [{ street: '中华北路', number: '1号' }, '贵州省贵阳市云岩区中华路街道中华北路1号'],
  [{ street: '中华北路', number: [] }, '贵州省贵阳市云岩区中华路街道中华北路'],
])('builds the address of the exact position from its street: %j → %s', async (streetNumber, expected) => {
  const region = { province: '贵州省', city: '贵阳市', district: '云岩区', township: '中华路街道' };
  fakeReply('/v3/geocode/regeo', { status: '1', regeocode: { addressComponent: { ...region, streetNumber } } });
  // The failed search for places makes `loadPlacesNear` return the entry for the point itself,
  // which is the one tested here.
  fakeReply('/v3/place/around', { status: '0' });
  const [place] = await loadPlacesNear(here, here, options());
  expect(toPickerResult(place!).address).toBe(expected);
});

// The city comes from the province in the first row, and from the district in the other two.
test.each([
  ['北京市', '东城区', '北京市'],
  ['湖北省', '仙桃市', '仙桃市'],
  ['新疆维吾尔自治区', '石河子市', '石河子市'],
])(
  'finds the city of a place if the map names only its province and district: %s %s → %s',
  async (province, district, city) => {
    fakeReply('/v3/geocode/regeo', { status: '1', regeocode: { addressComponent: { province, city: [], district } } });
    fakeReply('/v3/place/around', { status: '0' });
    const [place] = await loadPlacesNear(here, here, options());
    expect(toPickerResult(place!).city).toBe(city);
  },
);

it('lists the nearest search results first', async () => {
  // Unlike the list of nearby places, the search keeps places with an empty address.
  const spot = (name: string, location: string) => ({ name, location, address: '' });
  // The first place is 10.5 km to the north, and the second 9.9 km to the east.
  const sides = [spot('北边', '106.63,26.742'), spot('东边', '106.73,26.647')];
  // In degrees, 东边 is farther away (0.1) than 北边 (0.095). In metres it is nearer, because a degree
  // of longitude shrinks by cos(26.6°), to about 0.89. Sorting by plain degrees would swap the
  // two.
  fakeReply('/v3/place/text', {
    status: '1',
    pois: [spot('远的', '106.9,26.9'), ...sides, spot('近的', '106.63,26.65')],
  });
  // This address has the same coordinates as 近的, so it is left out: the first entry at a spot
  // wins, and named places come before addresses.
  fakeReply('/v3/geocode/geo', { status: '1', geocodes: [{ formatted_address: '同一处', location: '106.63,26.65' }] });
  const found = await searchPlacesByText('花园', here, options());
  expect(found.map(({ name }) => name)).toEqual(['近的', '东边', '北边', '远的']);
});

it('cancels the request for the map position when the search for places is cancelled', async () => {
  const controller = new AbortController();
  sandbox.server.fakeReplies.add({ path: '/v3/assistant', silent: true });
  const point = convertGpsToMapPosition(here, options(controller.signal));
  // The request must be running before it is aborted. Otherwise the test wouldn't show that the
  // signal reaches it.
  await sandbox.server.waitForRequest('/v3/assistant');
  controller.abort();
  // An abort is thrown again. If it were treated like a failed conversion, the formula would
  // return a position for a search that nobody waits for.
  await expect(point).rejects.toThrow('aborted');
});

// Only a name that ends in 公交站 or 地铁站 in brackets counts as a stop. The petrol station also ends
// in 站 in brackets, but keeps its street.
test.each([
  ['大十字(公交站)', '1路;2路;6路;17路', '贵州省贵阳市云岩区大十字(公交站)'],
  ['中石化(花果园加油站)', '花果园大街1号', '贵州省贵阳市云岩区花果园大街1号'],
])(
  'shows the name of a bus stop in its address, not the numbers of its buses: %s, %s → %s',
  async (name, address, expected) => {
    const place = { name, pname: '贵州省', cityname: '贵阳市', adname: '云岩区', address, location: '106.6,26.6' };
    fakeReply('/v3/place/around', { status: '1', pois: [place] });
    const [found] = await loadPlacesNear(here, here, options());
    expect(toPickerResult(found!).address).toBe(expected);
  },
);
