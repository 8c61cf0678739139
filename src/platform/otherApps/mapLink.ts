import { AMAP_NAVIGATION_URL } from '../../config/settings';

/** The web page of the map service that leads there, by its address or else by its point. */
export const amapLink = (to: string) => `${AMAP_NAVIGATION_URL}?to=${to}&mode=car&callnative=1`;
