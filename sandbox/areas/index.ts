import type { Platform } from '../core/Platform';
import { otherApps } from '../otherApps';
import { addresses } from './addresses';
import { agent } from './agent';
import { agreements } from './agreements';
import { applications } from './applications';
import { bankCards } from './bankCards';
import { bargains } from './bargains';
import { chat } from './chat';
import { cityCatalogue } from './cities';
import { configuration } from './configuration';
import { contactChanges } from './contactChanges';
import { coupons } from './coupons';
import { customerService } from './customerService';
import { deactivation } from './deactivation';
import { devices } from './devices';
import { dividends } from './dividends';
import { favorites } from './favorites';
import { friends } from './friends';
import { groupBuys } from './groupBuys';
import { help } from './help';
import { home } from './home';
import { links } from './links';
import { map } from './map';
import { membership } from './membership';
import { merchant } from './merchant';
import { payments } from './payments';
import { pictures } from './pictures';
import { preferences } from './preferences';
import { profile } from './profile';
import { realName } from './realName';
import { recordings } from './recordings';
import { referrer } from './referrer';
import { security } from './security';
import { shopGoods } from './shopGoods';
import { shopOrders } from './shopOrders';
import { shops } from './shops';
import { signIn } from './signIn';
import { storage } from './storage';
import { talentAssessment } from './talentAssessment';
import { talentCentre } from './talentCentre';
import { talentSquare } from './talentSquare';
import { videos } from './videos';
import { website } from './website';
import { withdrawals } from './withdrawals';

/** Each area of the platform is a file of its own that adds its endpoints. */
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
