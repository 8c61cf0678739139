import { cityNamed } from '../sandbox/location/divisions';
import { payLinkOf } from '../sandbox/payment/payLinks';
import { shopsOf } from '../sandbox/shops/shopList';

const shopNamed = (name: string) => shopsOf(cityNamed('贵阳')!).find(({ row }) => row.name === name)!;

/** Shops of the local platform to pay at, each of which takes money in another way. */
export const counters = {
  takesCoupons: shopNamed('慢时光咖啡'),
  takesNoCoupons: shopNamed('邻里便利店'),
  blocked: shopNamed('街角手作汉堡'),
};

type Counter = (typeof counters)[keyof typeof counters];

export const shareOf = ({ id }: Counter) => new URL(payLinkOf('http://host', id)).searchParams.get('share')!;
