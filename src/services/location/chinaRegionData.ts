import { areaList } from '@vant/area-data';

/** Province, city and district names, each in the order of its official code. */
export type RegionTable = Record<string, Record<string, string[]>>;

/** Stand in the official table where a level is missing; nobody lives in a place of this name. */
const PLACEHOLDERS = /^(市辖区|县|其它区|省直辖县|自治区直辖县级行政区划)$/;

const within = (names: Record<string, string>, code: string, digits: number) =>
  Object.entries(names).filter(([each]) => each.slice(0, digits) === code.slice(0, digits));

function citiesOf(provinceCode: string): Record<string, string[]> {
  const cities: Record<string, string[]> = {};
  for (const [code, city] of within(areaList.city_list, provinceCode, 2)) {
    const districts = within(areaList.county_list, code, 4)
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
