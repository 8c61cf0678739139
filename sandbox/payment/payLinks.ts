import { shopWithId } from '../shops/shopList';

const SHARE_START = 'counter-';

/** What a merchant's collection code holds. */
export const payLinkOf = (origin: string, shopId: string | number, amount?: number) =>
  `${origin}/pay.html?share=${SHARE_START}${shopId}${amount ? `&amount=${amount}` : ''}`;

export const shopBehind = (share: string) => shopWithId(share.replace(SHARE_START, ''));
