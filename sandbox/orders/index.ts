/*
 * Shows a merchant the counter payments of his own shop: a filtered list, figures for today and
 * yesterday, a chart, and refunds. Every endpoint starts from the same selection of orders by shop
 * owner, so nothing here reaches the orders of another shop. The orders live in the shared
 * CounterOrders, and the helpers below the endpoints only filter, convert or count them.
 */
import type { AggregateChannelOrder } from '../../src/api/account/shopOrders';
import { roundToCents } from '../../src/services/formats/money';
import { formatDate, formatDateTime, isInDateRange } from '../core/dates';
import { requireSignIn, type LocalServer } from '../core/LocalServer';
import { ok, okWithMessage, paginateAs, refuse } from '../core/replies';
import type { User } from '../core/users';
import { CounterOrders, getPaymentNo, getPayStatusFields, type CounterOrder } from '../payment/CounterOrders';
import { splitPayment } from '../payment/splitPayment';
import { findShopByOwner } from '../shops/shopList';
import { getDividendTotal } from '../wallet/dividends';

const PATH = '/user/buz/offline-orders';

/** Adds the endpoints for payments at a shop's counter, as the merchant sees them. */
export function addEndpoints(server: LocalServer): void {
  const counterOrders = server.getState(CounterOrders);
  // For a user without a shop, `shop?.id` is undefined and matches no order, so the list is empty
  // and the figures are zero.
  const ordersOf = (user: User) => {
    const shop = findShopByOwner(user.profile.uuid);
    return counterOrders.listAll().filter((order) => order.shop.id === shop?.id);
  };
  // An order counts on the day it was created and only while its state is paid, so a refunded one
  // drops out of that day's figures, even yesterday's.
  const paidOn = (orders: CounterOrder[], day: string) =>
    orders.filter(({ state, createdAt }) => state === 'paid' && formatDate(createdAt) === day);
  // Adding amounts as floating-point numbers leaves residue: 0.1 + 0.2 gives 0.30000000000000004,
  // which rounding turns into 0.3.
  const sumOrders = (orders: CounterOrder[]) => ({
    orderAmount: roundToCents(orders.reduce((sum, { amount }) => sum + amount, 0)),
    orderCount: orders.length,
  });
  // A function, not a constant, because the server may keep running past midnight.
  const today = () => formatDate(new Date());
  const yesterday = () => formatDate(new Date(Date.now() - 86_400_000));

  // Two calls of the app share this route and get the same reply.
  server.addEndpoint<'getMyShopOfflineOrders' | 'getBuzAggregateChannelOfflineOrders'>(
    `GET ${PATH}`,
    requireSignIn(({ user, query }) =>
      ok(paginateAs(ordersOf(user).filter(matchesQuery(query)), query, toMerchantOrder)),
    ),
  );

  server.addEndpoint<'getBuzOfflineOrdersTodayStats'>(
    `GET ${PATH}/today-stats`,
    requireSignIn(({ user }) => ok(sumOrders(paidOn(ordersOf(user), today())))),
  );

  server.addEndpoint<'getBuzOfflineOrdersStats'>(
    `GET ${PATH}/stats`,
    requireSignIn(({ user, query }) => {
      const orders = ordersOf(user);
      return ok({
        today: sumOrders(paidOn(orders, today())),
        yesterday: sumOrders(paidOn(orders, yesterday())),
        chart: createChart(orders, query.period ?? 'day'),
      });
    }),
  );

  const findOrder = (user: User, orderNo: string) => ordersOf(user).find((order) => order.orderNo === orderNo);
  server.addEndpoint<'checkBuzOfflineOrderRefund'>(
    `POST ${PATH}/refund/check`,
    requireSignIn(({ user, body }) => {
      const order = findOrder(user, body.orderNo);
      if (!order) return refuse('订单不存在');
      return ok(
        order.state === 'paid' ? { canRefund: true } : { canRefund: false, message: '只有已付款的订单可以退款' },
      );
    }),
  );
  server.addEndpoint<'executeBuzOfflineOrderRefund'>(
    `POST ${PATH}/refund/execute`,
    requireSignIn(({ user, body }) => {
      const order = findOrder(user, body.orderNo);
      // Covers an unknown order as well as one in another state. The state is tested again here
      // because a client can call this endpoint without the check before it.
      if (order?.state !== 'paid') return refuse('当前订单不可退款');
      counterOrders.refund(order);
      // The refund is for the full amount, and its number is the payment number with RF in front.
      return okWithMessage('退款成功', {
        orderNo: order.orderNo,
        refundSeqno: `RF${getPaymentNo(order)}`,
        refundedAmount: order.amount,
      });
    }),
  );
}

/**
 * Takes the query first and returns the test for one order. A filter that is missing or empty lets
 * every order through. Lists are split at commas and compared as whole values, so 'wechat,alipay'
 * accepts both methods, and statuses are compared as text. The keyword may be part of the order
 * number, the payment number or the customer's nickname.
 */
const matchesQuery =
  ({ orderKeyword = '', aggregateChannel, paymentMethods, orderStatuses, ...days }: Record<string, string>) =>
  (order: CounterOrder) =>
    (aggregateChannel !== '1' || splitPayment(order).channel > 0) &&
    `${order.orderNo} ${getPaymentNo(order)} ${order.customer.profile.nickname}`.includes(orderKeyword) &&
    (!paymentMethods || paymentMethods.split(',').includes(order.method)) &&
    (!orderStatuses || orderStatuses.split(',').includes(String(getPayStatusFields(order).status))) &&
    isInDateRange(order.createdAt, days.startDate, days.endDate);

const toMerchantOrder = (order: CounterOrder): AggregateChannelOrder => {
  const { coupons, channel, wechat, alipay, fee, couponPrincipal, channelPrincipal } = splitPayment(order);
  // A refunded order keeps its paidAt, since it was paid once. An order without an alipay part
  // counts as wechat, even if coupons covered it all.
  return {
    id: order.id,
    orderNumber: order.orderNo,
    paymentOrderNo: getPaymentNo(order),
    createdAt: formatDateTime(order.createdAt),
    paidAt: order.state === 'paid' || order.state === 'refunded' ? formatDateTime(order.createdAt) : undefined,
    paymentMethod: order.method,
    orderStatus: Number(getPayStatusFields(order).status),
    amount: order.amount,
    couponAmount: coupons,
    wechatAmount: wechat,
    alipayAmount: alipay,
    lianlianFee: fee,
    refundServiceFee: fee,
    couponPrincipal,
    channelPrincipal,
    // The server sends this amount as text.
    channelAmount: channel.toFixed(2),
    dominantPayChannel: alipay > 0 ? 'alipay' : 'wechat',
    payerName: order.customer.profile.nickname,
    aggregatePayStatus: order.state,
    hybridKind: coupons > 0 ? 'combined' : 'aggregate',
    profitRatio: Number(order.shop.row.offline_profit_ratio),
    isRefunded: order.state === 'refunded',
    canRefund: order.state === 'paid',
    dividendPaidPeriods: order.payouts.length,
    merchantDividendRightTotal: getDividendTotal(order),
    shopName: order.shop.row.name,
    shopAddress: order.shop.row.address,
    cityName: order.shop.city.name,
    regionName: order.shop.area.name,
    consumerNickname: order.customer.profile.nickname,
    consumerAvatar: order.customer.profile.avatar,
  };
};

/** Counts paid orders by the hours of today, the days of this month or the months of this year. */
function createChart(orders: CounterOrder[], period: string): { label: string; value: number }[] {
  // Read once, so that all bars are measured against the same moment.
  const now = new Date();
  const [year, month] = [now.getFullYear(), now.getMonth()];
  const paid = orders.filter(({ state }) => state === 'paid').map(({ createdAt }) => createdAt);
  const count = (fits: (at: Date) => boolean) => paid.filter(fits).length;
  if (period === 'year')
    return Array.from({ length: 12 }, (_, index) => ({
      label: `${index + 1}月`,
      value: count((at) => at.getFullYear() === year && at.getMonth() === index),
    }));
  // Day 0 of the next month is the last day of this one: for February 2024, new Date(2024, 2, 0)
  // is the 29th, which gives 29 bars. The year is compared too, or the same month of earlier years
  // would be counted.
  if (period === 'month')
    return Array.from({ length: new Date(year, month + 1, 0).getDate() }, (_, index) => ({
      label: `${index + 1}日`,
      value: count((at) => at.getFullYear() === year && at.getMonth() === month && at.getDate() === index + 1),
    }));
  // Any other period ends up here, not only 'day'.
  return Array.from({ length: 24 }, (_, hour) => ({
    label: `${hour}时`,
    value: count((at) => formatDate(at) === formatDate(now) && at.getHours() === hour),
  }));
}
