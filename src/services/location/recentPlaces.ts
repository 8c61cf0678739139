import type { CityItem } from '../../api/base/cities';
import { readText } from '../../api/core/fields';
import { log } from '../../platform/log';
import { storage } from '../../platform/storage/storage';
import { turns } from '../settle/turns';

const MOST_ENTRIES = 10;

/** A short list of what was chosen last, newest first, without repeats. */
function recentList<T>(key: string, nameOf: (entry: T) => string) {
  const read = async (): Promise<T[]> => {
    try {
      const list: unknown = JSON.parse((await storage.getItem(key)) || '[]');
      return Array.isArray(list) ? list.filter((entry) => entry && nameOf(entry)) : [];
    } catch {
      return [];
    }
  };
  const write = async (entry: T) => {
    const others = (await read()).filter((each) => nameOf(each) !== nameOf(entry));
    await storage.setItem(key, JSON.stringify([entry, ...others].slice(0, MOST_ENTRIES)));
  };
  const inTurn = turns();
  const add = (entry: T): Promise<void> =>
    inTurn(() => write(entry)).catch((error: unknown) => log.warn('[Location] 保存最近选择失败:', error));
  return { read, add };
}

export const cityName = ({ city, name }: Pick<CityItem, 'city' | 'name'>): string => readText(city) || readText(name);

export const recentCities = recentList<CityItem>('@life:city_select_recent', cityName);

/** The texts of precise places: districts, addresses, points on the map. */
export const recentPlaces = recentList<string>('@life:recent_precise_locations', String);
