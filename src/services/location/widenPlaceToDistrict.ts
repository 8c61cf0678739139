import { setNearbyAllowAreaFilter, setPreciseLocation, setSearchCoordinates } from '../../store/city';
import { store } from '../../store/store';
import { chinaRegionData } from './chinaRegionData';
import { findCoordinates } from './choosePlace';
import type { PlaceChoice } from './placeChoice';
import { getSearchCoordinates } from './searchAnchor';

/** Changes the chosen place from an address to its district, or to the whole city if the address names no district. */
export async function widenPlaceToDistrict(address: string, choice: PlaceChoice): Promise<void> {
  const { currentCity } = store.getState().city;
  const district = findDistrictInAddress(address, currentCity);
  choice.apply(district ? setPreciseLocation(district) : setNearbyAllowAreaFilter(false));
  if (getSearchCoordinates(store.getState().city)) return;
  const point = await findCoordinates(currentCity + district);
  if (point) choice.apply(setSearchCoordinates(point));
}

/** Returns the district that the address names first. A later name may belong to a street. */
function findDistrictInAddress(address: string, city: string): string {
  const cities = Object.values(chinaRegionData).flatMap((each) => Object.entries(each));
  const [, districts = []] = cities.find(([name]) => name.startsWith(city)) ?? [];
  const named = districts.filter((district) => address.includes(district));
  return named.toSorted((a, b) => address.indexOf(a) - address.indexOf(b))[0] ?? '';
}
