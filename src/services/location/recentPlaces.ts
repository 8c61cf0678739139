import type { CityItem } from '../../api/base/cities';
import { readText } from '../../api/core/fields';
import { log } from '../../platform/log';
import { createPerUserList, type Owned } from '../session/perUserList';

const MAX_ENTRIES = 10;

interface RecentEntry<T> extends Owned {
  entry: T;
}

/**
 * Creates a stored list of the user's latest choices on this phone. The newest comes first, and there are no
 * duplicates.
 */
function createRecentList<T>(key: string, getName: (entry: T) => string) {
  const list = createPerUserList<RecentEntry<T>>(key);
  return {
    read: async (): Promise<T[]> => (await list.read().catch(() => [])).map(({ entry }) => entry),
    add: (entry: T): Promise<void> =>
      list
        .change((own) => {
          const others = own.filter((each) => getName(each.entry) !== getName(entry));
          return [{ entry }, ...others].slice(0, MAX_ENTRIES);
        })
        .catch((error: unknown) => log.warn('[Location] 保存最近选择失败:', error)),
  };
}

export const cityName = ({ city, name }: Pick<CityItem, 'city' | 'name'>): string => readText(city) || readText(name);

export const recentCities = createRecentList<CityItem>('@life:city_select_recent', cityName);

/** The names of places that the user has chosen: districts, addresses and places on the map. */
export const recentPlaces = createRecentList<string>('@life:recent_precise_locations', String);
