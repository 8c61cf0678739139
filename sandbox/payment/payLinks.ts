import { findShop } from '../shops/shopList';

const SHARE_START = 'counter-';

/** Returns the link that a shop's payment code (收款码) contains. */
export const createPayLink = (origin: string, shopId: string | number, amount?: number) =>
  `${origin}/pay.html?share=${SHARE_START}${shopId}${amount ? `&amount=${amount}` : ''}`;

export const findShopByShareCode = (share: string) => findShop(share.replace(SHARE_START, ''));
