import { contactChanges } from './account/endpoints/contactChanges';
import { links } from './account/endpoints/links';
import { security } from './account/endpoints/security';
import { addresses } from './addresses';
import { agent } from './agent';
import { applications } from './applications';
import { agreements } from './articles/endpoints/agreements';
import { help } from './articles/endpoints/help';
import { website } from './articles/endpoints/website';
import { bargains } from './campaigns/endpoints/bargains';
import { groupBuys } from './campaigns/endpoints/groupBuys';
import { chat } from './chat';
import type { Platform } from './core/Platform';
import { devices } from './devices';
import { home } from './home';
import { favorites } from './kept';
import { cityCatalogue } from './location/endpoints/cities';
import { map } from './location/endpoints/map';
import { membership } from './membership';
import { merchant } from './merchant';
import { shopOrders } from './orders';
import { otherApps } from './otherApps';
import { payments } from './payment';
import { friends } from './people';
import { pictures } from './pictures';
import { profile } from './profile';
import { realName } from './realName';
import { configuration } from './service/endpoints/configuration';
import { customerService } from './service/endpoints/talk';
import { deactivation } from './settings/endpoints/deactivation';
import { preferences } from './settings/endpoints/preferences';
import { referrer } from './settings/endpoints/referrer';
import { shopGoods } from './shops/endpoints/goods';
import { shops } from './shops/endpoints/shops';
import { signIn } from './signIn';
import { talentAssessment } from './talents/endpoints/assessment';
import { talentCentre } from './talents/endpoints/centre';
import { talentSquare } from './talents/endpoints/square';
import { storage } from './uploads';
import { recordings } from './videos/endpoints/recordings';
import { videos } from './videos/endpoints/videos';
import { bankCards } from './wallet/endpoints/bankCards';
import { coupons } from './wallet/endpoints/coupons';
import { dividends } from './wallet/endpoints/dividends';
import { withdrawals } from './wallet/endpoints/withdrawals';

/** Every domain adds its endpoints. */
export const areas: ((platform: Platform) => void)[] = [
  signIn,
  profile,
  addresses,
  preferences,
  contactChanges,
  links,
  devices,
  realName,
  referrer,
  deactivation,
  website,
  agreements,
  help,
  customerService,
  configuration,
  otherApps,
  cityCatalogue,
  map,
  pictures,
  home,
  shops,
  shopGoods,
  favorites,
  chat,
  friends,
  recordings,
  storage,
  payments,
  coupons,
  dividends,
  withdrawals,
  bankCards,
  membership,
  videos,
  merchant,
  shopOrders,
  agent,
  applications,
  groupBuys,
  bargains,
  talentSquare,
  talentCentre,
  talentAssessment,
  security,
];
