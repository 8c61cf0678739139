import type { Platform } from '../core/Platform';
import { shopGoods } from './endpoints/goods';
import { materials } from './endpoints/materials';
import { merchantGoods } from './endpoints/merchantGoods';

/** What shops sell, as buyers see it and as those who run them keep it. */
export function endpoints(platform: Platform): void {
  shopGoods(platform);
  merchantGoods(platform);
  materials(platform);
}
