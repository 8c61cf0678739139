import type { LocalServer } from '../core/LocalServer';
import { addMaterialEndpoints } from './endpoints/materials';
import { addMerchantGoodsEndpoints } from './endpoints/merchantGoods';
import { addShopGoodsEndpoints } from './endpoints/shopGoods';

/** Adds the endpoints for products of shops, for customers and for merchants. */
export function addEndpoints(server: LocalServer): void {
  addShopGoodsEndpoints(server);
  addMerchantGoodsEndpoints(server);
  addMaterialEndpoints(server);
}
