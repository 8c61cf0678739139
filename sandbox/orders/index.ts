import type { AggregateChannelOrder } from '../../src/api/account/shopOrders';
import { roundToCents } from '../../src/services/formats/money';
import { isWithin, localDay, localTime } from '../core/localTime';
import type { Person } from '../core/people';
import { signedIn, type Platform } from '../core/Platform';
import { done, ok, pageAs, refuse } from '../core/replies';
import { CounterOrders, paymentNoOf, statusOf, type CounterOrder } from '../payment/CounterOrders';
import { partsOf } from '../payment/partsOf';
import { shopOwnedBy } from '../shops/shopList';
import { dividendOf } from '../wallet/dividends';

const PATH = '/user/buz/offline-orders';

/** The payments at a merchant's counter, as the merchant sees them. */
export function endpoints(platform: Platform): void {
  const counterOrders = platform.of(CounterOrders);
  const ordersOf = (person: Person) => {
    const shop = shopOwnedBy(person.profile.uuid);
    return counterOrders.known().filter((order) => order.shop.id === shop?.id);
  };
  const paidOn = (orders: CounterOrder[], day: string) =>
    orders.filter(({ state, createdAt }) => state === 'paid' && localDay(createdAt) === day);
  const figures = (orders: CounterOrder[]) => ({
    orderAmount: roundToCents(orders.reduce((sum, { amount }) => sum + amount, 0)),
    orderCount: orders.length,
  });
  const today = () => localDay(new Date());
  const yesterday = () => localDay(new Date(Date.now() - 86_400_000));

  platform.on<'getMyShopOfflineOrders' | 'getBuzAggregateChannelOfflineOrders'>(
    `GET ${PATH}`,
    signedIn(({ person, query }) => ok(pageAs(ordersOf(person).filter(fitting(query)), query, asMerchantSees))),
  );

  platform.on<'getBuzOfflineOrdersTodayStats'>(
    `GET ${PATH}/today-stats`,
    signedIn(({ person }) => ok(figures(paidOn(ordersOf(person), today())))),
  );

  platform.on<'getBuzOfflineOrdersStats'>(
    `GET ${PATH}/stats`,
    signedIn(({ person, query }) => {
      const orders = ordersOf(person);
      return ok({
        today: figures(paidOn(orders, today())),
        yesterday: figures(paidOn(orders, yesterday())),
        chart: chartOf(orders, query.period ?? 'day'),
      });
    }),
  );

  const numbered = (person: Person, orderNo: string) => ordersOf(person).find((order) => order.orderNo === orderNo);
  platform.on<'checkBuzOfflineOrderRefund'>(
    `POST ${PATH}/refund/check`,
    signedIn(({ person, body }) => {
      const order = numbered(person, body.orderNo);
      if (!order) return refuse('订单不存在');
      return ok(
        order.state === 'paid' ? { canRefund: true } : { canRefund: false, message: '只有已付款的订单可以退款' },
      );
    }),
  );
  platform.on<'executeBuzOfflineOrderRefund'>(
    `POST ${PATH}/refund/execute`,
    signedIn(({ person, body }) => {
      const order = numbered(person, body.orderNo);
      if (order?.state !== 'paid') return refuse('当前订单不可退款');
      counterOrders.refund(order);
      return done('退款成功', {
        orderNo: order.orderNo,
        refundSeqno: `RF${paymentNoOf(order)}`,
        refundedAmount: order.amount,
      });
    }),
  );
}

const fitting =
  ({ orderKeyword = '', aggregateChannel, paymentMethods, orderStatuses, ...days }: Record<string, string>) =>
  (order: CounterOrder) =>
    (aggregateChannel !== '1' || partsOf(order).channel > 0) &&
    `${order.orderNo} ${paymentNoOf(order)} ${order.person.profile.nickname}`.includes(orderKeyword) &&
    (!paymentMethods || paymentMethods.split(',').includes(order.method)) &&
    (!orderStatuses || orderStatuses.split(',').includes(String(statusOf(order).status))) &&
    isWithin(order.createdAt, days.startDate, days.endDate);

const asMerchantSees = (order: CounterOrder): AggregateChannelOrder => {
  const { coupons, channel, wechat, alipay, fee, couponPrincipal, channelPrincipal } = partsOf(order);
  return {
    id: order.id,
    orderNumber: order.orderNo,
    paymentOrderNo: paymentNoOf(order),
    createdAt: localTime(order.createdAt),
    paidAt: order.state === 'paid' || order.state === 'refunded' ? localTime(order.createdAt) : undefined,
    paymentMethod: order.method,
    orderStatus: Number(statusOf(order).status),
    amount: order.amount,
    couponAmount: coupons,
    wechatAmount: wechat,
    alipayAmount: alipay,
    lianlianFee: fee,
    refundServiceFee: fee,
    couponPrincipal,
    channelPrincipal,
    // Decimals are kept as text.
    channelAmount: channel.toFixed(2),
    dominantPayChannel: alipay > 0 ? 'alipay' : 'wechat',
    payerName: order.person.profile.nickname,
    aggregatePayStatus: order.state,
    hybridKind: coupons > 0 ? 'combined' : 'aggregate',
    profitRatio: Number(order.shop.row.offline_profit_ratio),
    isRefunded: order.state === 'refunded',
    canRefund: order.state === 'paid',
    dividendPaidPeriods: order.payouts.length,
    merchantDividendRightTotal: dividendOf(order),
    shopName: order.shop.row.name,
    shopAddress: order.shop.row.address,
    cityName: order.shop.city.name,
    regionName: order.shop.area.name,
    consumerNickname: order.person.profile.nickname,
    consumerAvatar: order.person.profile.avatar,
  };
};

/** How many orders came in each hour of the day, day of the month or month of the year. */
function chartOf(orders: CounterOrder[], period: string): { label: string; value: number }[] {
  const now = new Date();
  const [year, month] = [now.getFullYear(), now.getMonth()];
  const paid = orders.filter(({ state }) => state === 'paid').map(({ createdAt }) => createdAt);
  const count = (fits: (at: Date) => boolean) => paid.filter(fits).length;
  if (period === 'year')
    return Array.from({ length: 12 }, (_, index) => ({
      label: `${index + 1}月`,
      value: count((at) => at.getFullYear() === year && at.getMonth() === index),
    }));
  if (period === 'month')
    return Array.from({ length: new Date(year, month + 1, 0).getDate() }, (_, index) => ({
      label: `${index + 1}日`,
      value: count((at) => at.getFullYear() === year && at.getMonth() === month && at.getDate() === index + 1),
    }));
  return Array.from({ length: 24 }, (_, hour) => ({
    label: `${hour}时`,
    value: count((at) => localDay(at) === localDay(now) && at.getHours() === hour),
  }));
}
