import type { Platform } from '../core/Platform';
import { shopGoods } from './endpoints/goods';
import { materials } from './endpoints/materials';
import { merchantGoods } from './endpoints/merchantGoods';
import { shops } from './endpoints/shops';

/** The shops of all cities, and what they sell. */
export function endpoints(platform: Platform): void {
  shopGoods(platform);
  merchantGoods(platform);
  materials(platform);
  shops(platform);
}
