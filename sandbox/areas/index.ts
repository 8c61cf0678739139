import type { Platform } from '../core/Platform';
import { cityCatalogue } from './cities';
import { map } from './map';
import { profile } from './profile';
import { website } from './website';

/** Each area of the platform is a file of its own that adds its endpoints. */
export const areas: ((platform: Platform) => void)[] = [
  profile,
  website,
  cityCatalogue,
  map,
];
