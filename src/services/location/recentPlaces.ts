import type { CityItem } from '../../api/base/cities';
import { readText } from '../../api/core/fields';
import { log } from '../../platform/log';
import { createPerUserList, type Owned } from '../session/perUserList';

const MOST_ENTRIES = 10;

interface Recent<T> extends Owned {
  entry: T;
}

/** A short list of what each person chose last on this phone, newest first, without repeats. */
function recentList<T>(key: string, nameOf: (entry: T) => string) {
  /** Earlier versions have kept the entries alone. */
  const withOwner = (each: T | Recent<T>): Recent<T> =>
    typeof each === 'object' && each !== null && 'entry' in each ? each : { entry: each };
  const list = createPerUserList<Recent<T>>(key, (stored) =>
    stored.map(withOwner).filter(({ entry }) => entry && nameOf(entry)),
  );
  return {
    read: async (): Promise<T[]> => (await list.read().catch(() => [])).map(({ entry }) => entry),
    add: (entry: T): Promise<void> =>
      list
        .change((own) => {
          const former = own.filter((each) => nameOf(each.entry) !== nameOf(entry));
          return [{ entry }, ...former].slice(0, MOST_ENTRIES);
        })
        .catch((error: unknown) => log.warn('[Location] 保存最近选择失败:', error)),
  };
}

export const cityName = ({ city, name }: Pick<CityItem, 'city' | 'name'>): string => readText(city) || readText(name);

export const recentCities = recentList<CityItem>('@life:city_select_recent', cityName);

/** The texts of precise places: districts, addresses, points on the map. */
export const recentPlaces = recentList<string>('@life:recent_precise_locations', String);
