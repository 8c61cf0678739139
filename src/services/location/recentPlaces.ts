import type { CityItem } from '../../api/base/cities';
import { readText } from '../../api/core/fields';
import { log } from '../../platform/log';
import { storage } from '../../platform/storage/storage';
import { presentOwner, sortByOwner, type Owned } from '../session/owned';
import { turns } from '../settle/turns';

const MOST_ENTRIES = 10;

interface Recent<T> extends Owned {
  entry: T;
}

/** A short list of what each person chose last on this phone, newest first, without repeats. */
function recentList<T>(key: string, nameOf: (entry: T) => string) {
  /** Earlier versions have kept the entries alone. */
  const withOwner = (each: T | Recent<T>): Recent<T> =>
    typeof each === 'object' && each !== null && 'entry' in each ? each : { entry: each };

  const readAll = async () => {
    let list: unknown;
    try {
      list = JSON.parse((await storage.getItem(key)) || '[]');
    } catch {
      list = [];
    }
    const all = Array.isArray(list) ? (list as (T | Recent<T>)[]).filter(Boolean).map(withOwner) : [];
    return sortByOwner(all.filter(({ entry }) => entry && nameOf(entry)));
  };
  const write = async (entry: T) => {
    const { own, others } = await readAll();
    const former = own.filter((each) => nameOf(each.entry) !== nameOf(entry));
    const kept = [{ entry, owner: presentOwner() }, ...former].slice(0, MOST_ENTRIES);
    await storage.setItem(key, JSON.stringify([...kept, ...others]));
  };
  const inTurn = turns();
  return {
    read: async (): Promise<T[]> => (await readAll()).own.map(({ entry }) => entry),
    add: (entry: T): Promise<void> =>
      inTurn(() => write(entry)).catch((error: unknown) => log.warn('[Location] 保存最近选择失败:', error)),
  };
}

export const cityName = ({ city, name }: Pick<CityItem, 'city' | 'name'>): string => readText(city) || readText(name);

export const recentCities = recentList<CityItem>('@life:city_select_recent', cityName);

/** The texts of precise places: districts, addresses, points on the map. */
export const recentPlaces = recentList<string>('@life:recent_precise_locations', String);
