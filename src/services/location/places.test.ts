/*
 * Checks how positions and addresses become the city, district and area id that the app works
 * with. Each test passes literal values to a function and compares the result, so no state carries
 * over from one test to the next. The table of regions is tested as well, because shortening an
 * address relies on how its names are written.
 */
import { chinaRegionData } from './chinaRegionData';
import { wgs84ToGcj02 } from './coordinates';
import { formatLocationAreaText } from './formatLocationAreaText';
import { matchDistrictToAreaId } from './matchDistrictToAreaId';
import { NAMES_WITH_SEPARATORS } from './namesWithSeparators';
import { parseAmapRegeoToFields } from './regeoFields';

it('converts GPS coordinates to those of Chinese maps', () => {
  const { latitude, longitude } = wgs84ToGcj02(39.9042, 116.4074);
  // With 6 digits, the result may differ by less than 0.0000005 degrees. The shift itself is far
  // larger: about 0.0014 degrees of latitude here.
  expect(latitude).toBeCloseTo(39.905603, 6);
  expect(longitude).toBeCloseTo(116.413642, 6);
});

it.each([
  ['贵州省贵阳市云岩区', '云岩区'],
  ['云岩区中华北路街道', '云岩区'],
  ['鄂尔多斯市达拉特旗', '达拉特旗'],
  ['贵阳', '贵阳'],
  ['当前精确位置', '当前精确位置'],
  [' 贵州省 黔东南苗族侗族自治州 镇远县 ', '镇远县'],
  ['贵州省 黔东南苗族侗族自治州 凯里市 韶山南路 9 号', '凯里市'],
  ['贵州省 贵阳市 南明区 花果园农贸市场旁', '南明区'],
  ['贵州省 铜仁 碧江区', '碧江区'],
  ['贵州 贵阳 南明 中华南路 1 号', '南明'],
  ['广东省 东莞市 南城街道 鸿福路市民中心', '南城街道'],
  ['广东省 东莞 长安镇', '长安镇'],
  ['贵州省贵阳市清镇市', '清镇市'],
  ['山东省济南市市中区杆石桥街道', '市中区'],
  ['湖南省永州市道县', '道县'],
  ['长沙市区', '长沙市'],
  ['', ''],
])('shortens a place to its district: %s', (place, shown) => {
  expect(formatLocationAreaText(place)).toBe(shown);
});

it("doesn't shorten district names such as 市中区 at the character 市", () => {
  const cities = Object.values(chinaRegionData).flatMap((each) => Object.entries(each));
  const names = cities.flatMap(([city, districts]) => [city, ...districts]);
  // Matches names with a separator before their final one: 市中区 has 市 before 区, while 云岩区 has just
  // the 区 at its end. A new region that matches must be added to NAMES_WITH_SEPARATORS, or this
  // test fails.
  const cut = names.filter((name) => /[省市区县旗乡镇街道].*[区县旗市]$/.test(name));
  expect(cut.filter((name) => !NAMES_WITH_SEPARATORS.includes(name))).toEqual([]);
});

it('the list of districts contains no placeholders such as 市辖区', () => {
  expect(chinaRegionData['重庆市']).toEqual({ 重庆市: expect.arrayContaining(['渝中区', '城口县']) });
  expect(chinaRegionData['湖北省']).toMatchObject({ 仙桃市: [], 武汉市: expect.arrayContaining(['武昌区']) });
  // The quotes around 县 limit the match to a whole name, so 城口县 passes.
  expect(JSON.stringify(chinaRegionData)).not.toMatch(/直辖|市辖区|其它区|"县"/);
});

it.each([
  ['云岩 区', ['云岩区'], 1],
  ['云岩区', ['云岩'], 1],
  ['南明区', ['南明', '南明区'], 2],
  ['神农架林区', ['', '神农架'], 2],
  ['高新区', ['高新'], null],
  ['市', ['南明区'], null],
])('finds a district even if its name is written differently: %s in %j', (district, names, id) => {
  // Ids count from 1, so the 2 for 南明区 means that the exact name wins over the earlier 南明.
  expect(
    matchDistrictToAreaId(
      names.map((name, index) => ({ id: index + 1, name })),
      district,
    ),
  ).toBe(id);
});

const regeo = (addressComponent: object, formatted_address: string | [] = []) =>
  parseAmapRegeoToFields({ status: '1', regeocode: { formatted_address, addressComponent } }, '贵阳');

it('finds the city if the map service sends only the province', () => {
  expect(regeo({ province: '北京市', city: [], district: '东城区', township: '东华门街道' })).toEqual({
    city: '北京市',
    precise: '东城区东华门街道',
    provinceStr: '北京市',
    districtStr: '东城区',
  });
  // 仙桃市 belongs directly to its province, so the map service sends it as a district.
  expect(regeo({ province: '湖北省', city: [], district: '仙桃市' })).toMatchObject({ city: '仙桃市' });
  expect(regeo({}, '某处 1 号')).toMatchObject({ city: '贵阳', precise: '某处 1 号' });
  // An empty list is truthy, so it would win over the fallback 贵阳 if it weren't read as empty text
  // first.
  expect(regeo({ city: [], streetNumber: { number: [] } })).toMatchObject({ city: '贵阳', precise: '当前精确位置' });
  expect(parseAmapRegeoToFields({ status: '0' }, '贵阳')).toBeNull();
});
