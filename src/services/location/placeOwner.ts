import { log } from '../../platform/log';
import { storage } from '../../platform/storage/storage';
import { clearSearchCoordinates, setPreciseLocation, type CityState } from '../../store/city';
import { store } from '../../store/store';
import { createSerialQueue } from '../exactlyOnce/createSerialQueue';
import { sessionState } from '../session/session';
import { startPlaceChoice, type PlaceChoice } from './placeChoice';

const OWNER_KEY = '@life:place_owner';

/** Whose the present place is: nobody's until somebody signs in. */
let owner: string | null | undefined;
/** What somebody's place was when their session ended, and what was chosen instead. */
let left: { owner: string; place: CityState; choice: PlaceChoice } | undefined;
const runInOrder = createSerialQueue();

/**
 * The present place belongs to whoever is signed in. It may be their home, so that only its district is shown once their
 * session has ended, however that came; whoever signs in again finds the whole, unless another place was chosen since.
 */
export const claimPlace = () =>
  runInOrder(async () => {
    const { userKey, isLoading } = sessionState();
    owner ??= await storage.getItem(OWNER_KEY).catch(() => null);
    if (isLoading || userKey === owner) return;
    if (owner !== null) leavePlace(owner);
    owner = userKey;
    if (userKey === null) return storage.removeItem(OWNER_KEY).catch(() => {});
    if (userKey === left?.owner) returnPlace(left);
    await storage.setItemWithFallback(OWNER_KEY, userKey);
  });

function leavePlace(formerOwner: string): void {
  const place = store.getState().city;
  const address = place.currentPreciseLocation;
  if (!address) return;
  const choice = startPlaceChoice();
  left = { owner: formerOwner, place, choice };
  choice.apply(setPreciseLocation(''), clearSearchCoordinates());
  import('./chooseDistrictOf')
    .then(({ chooseDistrictOf }) => chooseDistrictOf(address, choice))
    .catch((error: unknown) => log.warn('[Location] 查找所在区县失败:', error));
}

function returnPlace({ place, choice }: NonNullable<typeof left>): void {
  if (choice.isSuperseded()) return;
  startPlaceChoice().apply(({ city: { homeAutoLocateFinished } }) => ({ city: { ...place, homeAutoLocateFinished } }));
}
