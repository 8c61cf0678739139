import type { Platform } from '../core/Platform';
import { agreements } from './agreements';
import { chat } from './chat';
import { cityCatalogue } from './cities';
import { configuration } from './configuration';
import { favorites } from './favorites';
import { home } from './home';
import { map } from './map';
import { pictures } from './pictures';
import { profile } from './profile';
import { shops } from './shops';
import { website } from './website';

/** Each area of the platform is a file of its own that adds its endpoints. */
export const areas: ((platform: Platform) => void)[] = [
  profile,
  website,
  agreements,
  configuration,
  cityCatalogue,
  map,
  pictures,
  home,
  shops,
  favorites,
  chat,
];
