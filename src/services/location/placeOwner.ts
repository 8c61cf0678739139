import { log } from '../../platform/log';
import { storage } from '../../platform/storage/storage';
import { setPreciseLocation, setSearchCoordinates, type CityState } from '../../store/city';
import { store } from '../../store/store';
import { createSerialQueue } from '../exactlyOnce/createSerialQueue';
import { sessionState } from '../session/session';
import type { Coordinates } from './coordinates';
import { startPlaceChange, type PlaceChoice } from './placeChoice';
import { getSearchCoordinates } from './searchAnchor';

const OWNER_KEY = '@life:place_owner';
/**
 * Matches a place without a house number, such as the one that the phone finds by itself. An address from the address
 * book contains spaces.
 */
const TOWNSHIP = /^[^\d\s]*(?:街道|镇|乡)$/;

/** The `userKey` of the user to whom the current place belongs. Null if nobody was signed in when it was chosen. */
let owner: string | null | undefined;
/** The place that a user had chosen when their session ended, and the choice that replaced it. */
let signedOutPlace: { owner: string; place: CityState; choice: PlaceChoice } | undefined;
const runInOrder = createSerialQueue();

/**
 * Assigns the current place to the signed-in user. Call this whenever the session changes.
 *
 * The place may be the user's home address. So when their session ends, only the district and the approximate position
 * stay. If the same user signs in again, the address returns, unless another place was chosen in the meantime.
 */
export const hideOrRestoreUserAddress = () =>
  runInOrder(async () => {
    const { userKey, isLoading } = sessionState();
    owner ??= await storage.getItem(OWNER_KEY).catch(() => null);
    if (isLoading || userKey === owner) return;
    if (owner !== null) reducePlaceToDistrict(owner);
    owner = userKey;
    if (userKey === null) return storage.removeItem(OWNER_KEY).catch(() => {});
    if (userKey === signedOutPlace?.owner) restoreSignedOutPlace(signedOutPlace);
    await storage.setItemWithFallback(OWNER_KEY, userKey);
  });

function reducePlaceToDistrict(formerOwner: string): void {
  const place = store.getState().city;
  const address = place.currentPreciseLocation;
  if (!address || TOWNSHIP.test(address)) return;
  const choice = startPlaceChange();
  signedOutPlace = { owner: formerOwner, place, choice };
  choice.apply(setPreciseLocation(''));
  const position = getSearchCoordinates(place);
  if (position) choice.apply(setSearchCoordinates(roundToKilometre(position)));
  import('./widenPlaceToDistrict')
    .then(({ widenPlaceToDistrict }) => widenPlaceToDistrict(address, choice))
    .catch((error: unknown) => log.warn('[Location] 查找所在区县失败:', error));
}

const roundToKilometre = ({ latitude, longitude }: Coordinates): Coordinates => ({
  latitude: Number(latitude.toFixed(2)),
  longitude: Number(longitude.toFixed(2)),
});

function restoreSignedOutPlace({ place, choice }: NonNullable<typeof signedOutPlace>): void {
  if (choice.isSuperseded()) return;
  startPlaceChange().apply(({ city: { homeAutoLocateFinished } }) => ({ city: { ...place, homeAutoLocateFinished } }));
}
