import { chinaRegionData } from '../../src/services/location/chinaRegionData';
import type { Coordinates } from '../../src/services/location/coordinates';
import { seededRandom } from '../core/seededRandom';

export interface City extends Coordinates {
  id: number;
  name: string;
  short: string;
  province: string;
  initial: string;
  /** False for smaller cities. Their position is invented, and lies near the capital of their province. */
  hasKnownPosition: boolean;
  districts: District[];
}

export interface District extends Coordinates {
  id: number;
  name: string;
}

/** Positions of the larger cities and of the districts of 贵阳, in GCJ-02, the coordinate system of Chinese maps. */
const KNOWN_POSITIONS = parsePositions(`
  北京市 39.904 116.407|天津市 39.085 117.201|石家庄市 38.043 114.515|太原市 37.870 112.549|呼和浩特市 40.842 111.749
  沈阳市 41.678 123.463|大连市 38.914 121.615|长春市 43.817 125.324|哈尔滨市 45.803 126.535|上海市 31.230 121.474
  南京市 32.060 118.797|苏州市 31.299 120.585|无锡市 31.491 120.312|杭州市 30.275 120.155|宁波市 29.874 121.550
  合肥市 31.821 117.227|福州市 26.075 119.296|厦门市 24.480 118.089|南昌市 28.683 115.858|济南市 36.651 117.120
  青岛市 36.067 120.383|郑州市 34.747 113.625|武汉市 30.593 114.305|长沙市 28.228 112.939|广州市 23.129 113.264
  深圳市 22.543 114.058|佛山市 23.022 113.121|东莞市 23.021 113.752|南宁市 22.817 108.367|桂林市 25.274 110.290
  海口市 20.044 110.199|三亚市 18.253 109.512|重庆市 29.563 106.552|成都市 30.573 104.067|贵阳市 26.6477 106.6302
  遵义市 27.725 106.927|六盘水市 26.593 104.830|安顺市 26.254 105.947|昆明市 24.880 102.833|拉萨市 29.645 91.141
  西安市 34.341 108.940|兰州市 36.061 103.834|西宁市 36.617 101.778|银川市 38.487 106.231|乌鲁木齐市 43.826 87.617
  台北市 25.033 121.565|香港岛 22.278 114.175|澳门半岛 22.198 113.544
  南明区 26.568 106.714|云岩区 26.605 106.724|花溪区 26.410 106.670|乌当区 26.631 106.751|白云区 26.679 106.623
  观山湖区 26.6465 106.6296|开阳县 27.057 106.965|息烽县 27.091 106.740|修文县 26.839 106.592|清镇市 26.556 106.471
`);

function parsePositions(lines: string): Map<string, Coordinates> {
  const entries = lines.split(/[|\n]/).map((line) => line.trim().split(' '));
  return new Map(
    entries.map(([name = '', latitude, longitude]) => [
      name,
      { latitude: Number(latitude), longitude: Number(longitude) },
    ]),
  );
}

/** Returns a position near `middle`, always the same one for the same name. */
const randomPointNear = (middle: Coordinates, name: string, reach: number): Coordinates => ({
  latitude: middle.latitude + (seededRandom(name, 'latitude') - 0.5) * 2 * reach,
  longitude: middle.longitude + (seededRandom(name, 'longitude') - 0.5) * 2 * reach,
});

const shortName = (name: string) =>
  name.replace(
    /(?:土家族|苗族|布依族|侗族|藏族|羌族|彝族|回族|壮族|傣族|白族|哈尼族|朝鲜族|蒙古族?|哈萨克|柯尔克孜|黎族|景颇族|傈僳族)+自治[州县]$|(?:市|地区|盟)$/,
    '',
  ) || name;

/** For each letter, the first character in pinyin order whose reading begins with this letter, such as 八 for B. */
const FIRST_CHARACTERS_BY_LETTER =
  '阿A八B嚓C咑D妸E发F旮G哈H丌J咔K垃L妈M拏N噢O妑P七Q呥R仨S他T屲W夕X丫Y帀Z'.match(/../g) ?? [];
/** Characters with a different reading in city names, such as 重 in 重庆 (Chongqing). */
const INITIAL_EXCEPTIONS: Record<string, string> = {
  重: 'C',
  长: 'C',
  厦: 'X',
  六: 'L',
  亳: 'B',
  儋: 'D',
  漯: 'L',
  衢: 'Q',
  濮: 'P',
};
const pinyin = new Intl.Collator('zh-Hans-CN-u-co-pinyin');

const initialOf = (name: string) =>
  INITIAL_EXCEPTIONS[name.charAt(0)] ??
  FIRST_CHARACTERS_BY_LETTER.findLast((each) => pinyin.compare(each.charAt(0), name) <= 0)?.charAt(1) ??
  'A';

/** All cities and districts of China, with ids that only this server uses. */
export const cities: City[] = [];
let lastDistrict = 1000;
for (const [province, names] of Object.entries(chinaRegionData)) {
  const capital = KNOWN_POSITIONS.get(Object.keys(names)[0] ?? '') ?? { latitude: 35, longitude: 105 };
  for (const [name, districts] of Object.entries(names)) {
    const surveyed = KNOWN_POSITIONS.get(name);
    const middle = surveyed ?? randomPointNear(capital, name, 2);
    cities.push({
      id: cities.length + 1,
      name,
      short: shortName(name),
      province,
      initial: initialOf(name),
      hasKnownPosition: Boolean(surveyed),
      ...middle,
      districts: districts.map((district) => ({
        id: (lastDistrict += 1),
        name: district,
        ...((province === '贵州省' && KNOWN_POSITIONS.get(district)) || randomPointNear(middle, name + district, 0.12)),
      })),
    });
  }
}

export const findCityByName = (name: string) => cities.find((city) => city.name === name || city.short === name);

/** Returns the distance in degrees. Only good for comparing distances. */
export const distanceInDegrees = (one: Coordinates, other: Coordinates) =>
  Math.hypot(
    one.latitude - other.latitude,
    (one.longitude - other.longitude) * Math.cos((one.latitude * Math.PI) / 180),
  );

export function findNearest<P extends Coordinates>(point: Coordinates, places: P[]): P | undefined {
  let best: P | undefined;
  for (const place of places)
    if (!best || distanceInDegrees(point, place) < distanceInDegrees(point, best)) best = place;
  return best;
}

/** A position that is further away from every city lies at sea or abroad. */
const MAX_DEGREES_FROM_CITY = 4;

export function findCityAt(point: Coordinates): City | undefined {
  const city = findNearest(point, cities);
  return city && distanceInDegrees(point, city) < MAX_DEGREES_FROM_CITY ? city : undefined;
}
