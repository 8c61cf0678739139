import type { Platform } from '../core/Platform';
import { shopGoods } from './endpoints/goods';
import { shops } from './endpoints/shops';

/** The shops of all cities, and what they sell. */
export function endpoints(platform: Platform): void {
  shopGoods(platform);
  shops(platform);
}
