/**
 * The cities of each province, with their districts. In the mode `city-district`, the outer keys are cities, too: each
 * one only contains itself.
 */
export type RegionNameTable = Record<string, Record<string, string[]>>;

export type RegionMode = 'province-city-district' | 'city-district';
export type Level = 'province' | 'city' | 'district';
type RegionNames = Record<Level, string>;

export const EMPTY_REGION: RegionNames = { province: '', city: '', district: '' };

interface RegionColumn {
  level: Level;
  title: string;
  /** Placeholder of the search field. */
  placeholder: string;
  names: string[];
  /** Shown if the column is empty: the first text without a search, the second one for a search without results. */
  empty?: [text: string, notFound: string];
}

const SEARCH: Record<Level, string> = { province: '搜索省份', city: '搜索城市', district: '搜索区域' };

/** Returns the columns to show. A column for cities or districts only appears once the level above it is selected. */
export function getRegionColumns(
  mode: RegionMode,
  table: RegionNameTable,
  { province, city }: RegionNames,
): RegionColumn[] {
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

/**
 * Returns the region after the user has pressed a name. The name is selected, or cleared if it was selected before. The
 * levels below it are always cleared.
 */
export function toggleRegion(region: RegionNames, level: Level, name: string): RegionNames {
  const chosen = region[level] === name ? '' : name;
  if (level === 'province') return { province: chosen, city: '', district: '' };
  if (level === 'city') return { ...region, city: chosen, district: '' };
  return { ...region, district: chosen };
}

export function filterByKeyword(names: string[], keyword: string): string[] {
  const searchText = keyword.trim().toLowerCase();
  return names.filter((name) => name.toLowerCase().includes(searchText));
}
