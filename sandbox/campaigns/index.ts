import type { LocalServer } from '../core/LocalServer';
import { addBargainEndpoints } from './endpoints/bargains';
import { addGroupBuyEndpoints } from './endpoints/groupBuys';

export { addDemoData } from './demoData';

/** Adds the endpoints for group buys (拼团) and bargains (砍价). */
export function addEndpoints(server: LocalServer): void {
  addBargainEndpoints(server);
  addGroupBuyEndpoints(server);
}
