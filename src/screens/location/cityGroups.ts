import type { AreaItem, CityItem } from '../../api/base/cities';
import { readText } from '../../api/core/fields';
import { cityName } from '../../services/location/recentPlaces';

export interface LetterGroup {
  letter: string;
  cities: CityItem[];
}

const getLetter = (city: CityItem) => readText(city.initial) || cityName(city).charAt(0).toUpperCase();

const compareSortOrder = (a: CityItem, b: CityItem) => {
  const ordered = typeof a.sort_order === 'number' && typeof b.sort_order === 'number';
  return (ordered && a.sort_order! - b.sort_order!) || a.id - b.id;
};

/**
 * Groups cities by their first letter, in the order in which the letters occur. Within a group, uses the server's sort
 * order.
 */
export function groupCitiesByLetter(cities: CityItem[]): LetterGroup[] {
  const groups = new Map<string, CityItem[]>();
  for (const city of cities) {
    const letter = getLetter(city);
    groups.set(letter, [...(groups.get(letter) ?? []), city]);
  }
  return [...groups].map(([letter, members]) => ({ letter, cities: members.toSorted(compareSortOrder) }));
}

/** Limits the search results: nobody reads through more than this. */
const MAX_DISTRICTS = 400;

export function searchCitiesAndDistricts(query: string, cities: CityItem[], districts: AreaItem[]) {
  return {
    cities: groupCitiesByLetter(
      cities.filter((city) => [city.city, city.name].some((text) => readText(text).includes(query))),
    ).flatMap((group) => group.cities),
    districts: districts
      .filter(({ name, city_short, city_name }) =>
        [name, city_short, city_name].some((text) => readText(text).includes(query)),
      )
      .slice(0, MAX_DISTRICTS),
  };
}
