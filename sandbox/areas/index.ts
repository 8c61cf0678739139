import type { Platform } from '../core/Platform';
import { otherApps } from '../otherApps';
import { addresses } from './addresses';
import { agreements } from './agreements';
import { chat } from './chat';
import { cityCatalogue } from './cities';
import { configuration } from './configuration';
import { deactivation } from './deactivation';
import { favorites } from './favorites';
import { home } from './home';
import { map } from './map';
import { membership } from './membership';
import { merchant } from './merchant';
import { payments } from './payments';
import { pictures } from './pictures';
import { preferences } from './preferences';
import { profile } from './profile';
import { security } from './security';
import { shops } from './shops';
import { signIn } from './signIn';
import { storage } from './storage';
import { website } from './website';

/** Each area of the platform is a file of its own that adds its endpoints. */
export const areas: ((platform: Platform) => void)[] = [
  signIn,
  profile,
  addresses,
  preferences,
  deactivation,
  website,
  agreements,
  configuration,
  otherApps,
  cityCatalogue,
  map,
  pictures,
  home,
  shops,
  favorites,
  chat,
  storage,
  payments,
  membership,
  merchant,
  security,
];
