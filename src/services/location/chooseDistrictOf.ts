import { setNearbyAllowAreaFilter, setPreciseLocation, setSearchCoordinates } from '../../store/city';
import { store } from '../../store/store';
import { chinaRegionData } from './chinaRegionData';
import { findPoint } from './choosePlace';
import type { PlaceChoice } from './placeChoice';

/** The district of an address takes its place. Where it names none, the whole city does. */
export async function chooseDistrictOf(address: string, choice: PlaceChoice): Promise<void> {
  const { currentCity } = store.getState().city;
  const district = districtIn(address, currentCity);
  choice.apply(district ? setPreciseLocation(district) : setNearbyAllowAreaFilter(false));
  const point = await findPoint(currentCity + district);
  if (point) choice.apply(setSearchCoordinates(point));
}

/** The one that the address names first: a street may bear the name of another. */
function districtIn(address: string, city: string): string {
  const cities = Object.values(chinaRegionData).flatMap((each) => Object.entries(each));
  const [, districts = []] = cities.find(([name]) => name.startsWith(city)) ?? [];
  const named = districts.filter((district) => address.includes(district));
  return named.toSorted((a, b) => address.indexOf(a) - address.indexOf(b))[0] ?? '';
}
