import type { Platform } from '../core/Platform';
import { bargains } from './endpoints/bargains';
import { groupBuys } from './endpoints/groupBuys';

export { demonstration } from './demonstration';

/** Group buys and bargains. */
export function endpoints(platform: Platform): void {
  bargains(platform);
  groupBuys(platform);
}
