/** Province, then city, then its districts. In the other form a city leads to itself, and that to its districts. */
export type NameTable = Record<string, Record<string, string[]>>;

export type RegionMode = 'province-city-district' | 'city-district';
export type Level = 'province' | 'city' | 'district';
type RegionNames = Record<Level, string>;

export const NO_REGION: RegionNames = { province: '', city: '', district: '' };

interface RegionColumn {
  level: Level;
  title: string;
  /** In the search field. */
  placeholder: string;
  names: string[];
  /** In place of an empty list: without and with a search. */
  empty?: [text: string, notFound: string];
}

const SEARCH: Record<Level, string> = { province: '搜索省份', city: '搜索城市', district: '搜索区域' };

/** The columns that the present choice opens, with everything that stands in them. */
export function columnsOf(mode: RegionMode, table: NameTable, { province, city }: RegionNames): RegionColumn[] {
  const column = (level: Level, title: string, names: string[] = [], empty?: RegionColumn['empty']): RegionColumn => ({
    level,
    title,
    names,
    empty,
    placeholder: SEARCH[level],
  });

  if (mode !== 'province-city-district') {
    const cities = column('city', '城市', Object.keys(table), ['暂无城市数据', '未找到匹配的城市']);
    const districts = column('district', '区域', table[city]?.[city], ['该城市暂无区域数据', '未找到匹配的区域']);
    return city ? [cities, districts] : [cities];
  }
  const districts = table[province]?.[city] ?? [];
  return [
    column('province', '省份', Object.keys(table), ['暂无省份数据', '未找到匹配的省份']),
    ...(province ? [column('city', '城市', Object.keys(table[province] ?? {}))] : []),
    ...(province && city && districts.length > 0 ? [column('district', '区县', districts)] : []),
  ];
}

/** A tap chooses a name and drops what lay under the former one; a second tap on it drops the name itself. */
export function tapRegion(region: RegionNames, level: Level, name: string): RegionNames {
  const chosen = region[level] === name ? '' : name;
  if (level === 'province') return { province: chosen, city: '', district: '' };
  if (level === 'city') return { ...region, city: chosen, district: '' };
  return { ...region, district: chosen };
}

export function matching(names: string[], keyword: string): string[] {
  const wanted = keyword.trim().toLowerCase();
  return names.filter((name) => name.toLowerCase().includes(wanted));
}
