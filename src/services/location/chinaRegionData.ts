import { areaList } from '@vant/area-data';

/** Province, city and district names, each in the order of its official code. */
export type RegionTable = Record<string, Record<string, string[]>>;

/** Stand in the official table where a level is missing; nobody lives in a place of this name. */
const PLACEHOLDERS = /^(市辖区|县|其它区|省直辖县|自治区直辖县级行政区划)$/;

/** The codes and names of those that begin with the same digits: of one province, or of one city. */
function groupBy(names: Record<string, string>, digits: number): (code: string) => [string, string][] {
  const groups = new Map<string, [string, string][]>();
  for (const [code, name] of Object.entries(names)) {
    const begin = code.slice(0, digits);
    const group = groups.get(begin);
    if (group) group.push([code, name]);
    else groups.set(begin, [[code, name]]);
  }
  return (code) => groups.get(code.slice(0, digits)) ?? [];
}
const citiesIn = groupBy(areaList.city_list, 2);
const countiesIn = groupBy(areaList.county_list, 4);

function citiesOf(provinceCode: string): Record<string, string[]> {
  const cities: Record<string, string[]> = {};
  for (const [code, city] of citiesIn(provinceCode)) {
    const districts = countiesIn(code)
      .map(([, name]) => name)
      .filter((name) => !PLACEHOLDERS.test(name));
    const municipality = Object.keys(cities)[0];
    if (!PLACEHOLDERS.test(city)) cities[city] = districts;
    // The counties of a municipality are its districts, too; those right under a province are like cities.
    else if (city === '县' && municipality) cities[municipality]?.push(...districts);
    else for (const district of districts) cities[district] = [];
  }
  return cities;
}

/** China's administrative divisions. Some hundred kilobytes: load it with `import()` where a screen needs it. */
export const chinaRegionData: RegionTable = Object.fromEntries(
  Object.entries(areaList.province_list).map(([code, province]) => [province, citiesOf(code)]),
);
