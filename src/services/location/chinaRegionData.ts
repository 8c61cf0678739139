import { areaList } from '@vant/area-data';

/**
 * City and district names by province, such as `{ 贵州省: { 贵阳市: ['南明区', …] } }`. They are sorted by their official codes.
 */
export type RegionTable = Record<string, Record<string, string[]>>;

/** In the official table, these names stand for a missing city or district level. They aren't real places. */
const PLACEHOLDERS = /^(市辖区|县|其它区|省直辖县|自治区直辖县级行政区划)$/;

/**
 * Returns a function that finds all entries whose codes begin with the same digits, such as the districts of a city.
 */
function createCodePrefixLookup(names: Record<string, string>, digits: number): (code: string) => [string, string][] {
  const groups = new Map<string, [string, string][]>();
  for (const [code, name] of Object.entries(names)) {
    const prefix = code.slice(0, digits);
    const group = groups.get(prefix);
    if (group) group.push([code, name]);
    else groups.set(prefix, [[code, name]]);
  }
  return (code) => groups.get(code.slice(0, digits)) ?? [];
}
const getCitiesOfProvince = createCodePrefixLookup(areaList.city_list, 2);
const getCountiesOfCity = createCodePrefixLookup(areaList.county_list, 4);

function createCityTable(provinceCode: string): Record<string, string[]> {
  const cities: Record<string, string[]> = {};
  for (const [code, city] of getCitiesOfProvince(provinceCode)) {
    const districts = getCountiesOfCity(code)
      .map(([, name]) => name)
      .filter((name) => !PLACEHOLDERS.test(name));
    const municipality = Object.keys(cities)[0];
    if (!PLACEHOLDERS.test(city)) cities[city] = districts;
    // 重庆市 has a second entry named "县" for its counties, which belong to the same city. Counties that belong directly
    // to a province are treated as cities.
    else if (city === '县' && municipality) cities[municipality]?.push(...districts);
    else for (const district of districts) cities[district] = [];
  }
  return cities;
}

/**
 * All provinces, cities and districts of China. The data is large, so load this file with `import()` when a screen
 * needs it.
 */
export const chinaRegionData: RegionTable = Object.fromEntries(
  Object.entries(areaList.province_list).map(([code, province]) => [province, createCityTable(code)]),
);
