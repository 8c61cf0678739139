export { addShopEndpoints as addEndpoints } from './endpoints/shops';
