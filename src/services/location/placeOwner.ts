import { log } from '../../platform/log';
import { storage } from '../../platform/storage/storage';
import { clearSearchCoordinates, setPreciseLocation } from '../../store/city';
import { store } from '../../store/store';
import { sessionState } from '../session/session';
import { turns } from '../settle/turns';
import { startPlaceChoice } from './placeChoice';

const OWNER_KEY = '@life:place_owner';

/** Whose the present place is: nobody's until somebody signs in. */
let owner: string | null | undefined;
const inTurn = turns();

/** Whoever signs in takes over the present place. Of somebody else's, which may be their home, only the district. */
export const claimPlace = () =>
  inTurn(async () => {
    const { personKey } = sessionState();
    owner ??= await storage.getItem(OWNER_KEY).catch(() => null);
    if (!personKey || personKey === owner) return;
    const isOthers = owner !== null;
    owner = personKey;
    await storage.holdItem(OWNER_KEY, personKey);
    if (isOthers) keepDistrictOnly();
  });

/** Its owner signs out: nobody is to read where they live. */
export const leavePlace = () =>
  inTurn(async () => {
    owner = null;
    await storage.removeItem(OWNER_KEY).catch(() => {});
    keepDistrictOnly();
  });

function keepDistrictOnly(): void {
  const { currentPreciseLocation: address } = store.getState().city;
  if (!address) return;
  const choice = startPlaceChoice();
  choice.apply(setPreciseLocation(''), clearSearchCoordinates());
  import('./chooseDistrictOf')
    .then(({ chooseDistrictOf }) => chooseDistrictOf(address, choice))
    .catch((error: unknown) => log.warn('[Location] 查找所在区县失败:', error));
}
