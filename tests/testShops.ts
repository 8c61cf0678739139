/*
 * Picks three sandbox shops by name and reads the token from a shop's pay link.
 */
import { findCityByName } from '../sandbox/location/divisions';
import { createPayLink } from '../sandbox/payment/payLinks';
import { getShops } from '../sandbox/shops/shopList';

/**
 * The exclamation marks check nothing at run time: an unknown shop name gives undefined, which
 * fails only when used.
 */
const findShop = (name: string) => getShops(findCityByName('贵阳')!).find(({ row }) => row.name === name)!;

/** Shops of the local server, each of which accepts different payments. */
export const testShops = {
  takesCoupons: findShop('慢时光咖啡'),
  takesNoCoupons: findShop('邻里便利店'),
  blocked: findShop('街角手作汉堡'),
};

type TestShop = (typeof testShops)[keyof typeof testShops];

export const getPayLinkToken = ({ id }: TestShop) =>
  new URL(createPayLink('http://host', id)).searchParams.get('share')!;
