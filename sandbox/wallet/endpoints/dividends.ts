/*
 * Reports the dividend rights of orders to the customers who paid them and to the merchants whose
 * shops received them, and adds events that move the simulation on. Both sides run through the
 * same endpoints, which differ in the path and in the function that selects a user's orders. Each
 * request computes its figures anew from the orders and their payouts, so a payout event shows up
 * in the next reply. Selection by user comes first, and filters, summaries and lookups work on its
 * result.
 */
import type {
  DividendRightDetail,
  DividendRightInstallment,
  DividendRightSummary,
} from '../../../src/api/account/dividends';
import { roundToCents } from '../../../src/services/formats/money';
import { formatDateTime, isInDateRange } from '../../core/dates';
import { requireSignIn, type LocalServer } from '../../core/LocalServer';
import { ok, paginate } from '../../core/replies';
import type { User } from '../../core/users';
import { CounterOrders, type CounterOrder } from '../../payment/CounterOrders';
import { findShopByOwner } from '../../shops/shopList';
import {
  getDividendState,
  getDividendTotal,
  getInstalments,
  getNextInstalment,
  getUnpaidDividend,
  INSTALMENT_COUNT,
  payNextInstalment,
  type DividendState,
} from '../dividends';
import { CURRENT_POOL_PERIOD, getDividendPools, toMerchantPool } from '../pools';

const MERCHANT_PATH = '/user/buz';

/** From this number of paid instalments on, the dividends of an order are about to end. */
const EXPIRING_FROM_INSTALMENT = 28;

/** Adds the endpoints for dividends (分红) on payments at shop counters, for customers and for merchants. */
export function addDividendEndpoints(server: LocalServer): void {
  const counterOrders = server.getState(CounterOrders);
  // Shared by the event that sets it and the region-pools endpoint that reads it. Nothing here
  // sets it back, so pools stay full for merchants until these endpoints are added anew.
  let isPoolFull = false;
  // A function instead of a list, so that orders paid after start-up are included. State `none`
  // means that the order isn't in state `paid`.
  const ordersWithDividend = () => counterOrders.listAll().filter((order) => getDividendState(order) !== 'none');

  const paidBy = (user: User) => ordersWithDividend().filter((order) => order.customer === user);
  const paidTo = (user: User) => {
    // The optional `shop?.id` below lets a user without a shop get an empty list instead of an
    // error.
    const shop = findShopByOwner(user.profile.uuid);
    return ordersWithDividend().filter((order) => order.shop.id === shop?.id);
  };
  // Both selectors must be assigned before these calls, whereas `addSideEndpoints` is hoisted and
  // can stand below them.
  addSideEndpoints('/user', paidBy);
  addSideEndpoints(MERCHANT_PATH, paidTo);

  /**
   * Adds the same endpoints for customers and for merchants. Customers see the dividends of orders that they paid,
   * merchants those of orders in their shop.
   */
  function addSideEndpoints(path: string, rightsOf: (user: User) => CounterOrder[]): void {
    server.addEndpoint<'getDividendRightSummary' | 'getBuzDividendRightSummary'>(
      `GET ${path}/dividend-right/summary`,
      requireSignIn(({ user }) => {
        const orders = rightsOf(user);
        // The number of frozen orders is given to merchants; for customers the field stays
        // undefined.
        const frozen_orders = path === '/user' ? undefined : orders.filter(({ freeze }) => freeze).length;
        return ok({ ...summaryOf(orders), frozen_orders });
      }),
    );

    server.addEndpoint<'getDividendRightDetail' | 'getBuzDividendRightDetail'>(
      `GET ${path}/dividend-right/detail`,
      requireSignIn(({ user, query }) => ok(paginate(rightsOf(user).filter(matchesQuery(query)).map(asDetail), query))),
    );

    // Some pools lack one or both of their ids: the app must handle this.
    server.addEndpoint<'getDividendRightRegionPools' | 'getBuzDividendRightRegionPools'>(
      `GET ${path}/dividend-right/region-pools`,
      requireSignIn(({ user }) => {
        const orders = rightsOf(user);
        // Taking `id` and `poolId` out of `pool` lets the position decide which are put back: the
        // first pool gets both, the second only `id`, later ones neither. `isPoolFull` is read per
        // request, so the event also affects pools that were shown before.
        const list = getDividendPools(orders).map(({ id, poolId, ...pool }, index) => ({
          ...(path === MERCHANT_PATH ? toMerchantPool(pool, { orders: orders.length, isFull: isPoolFull }) : pool),
          ...(index < 2 && { id }),
          ...(index === 0 && { poolId }),
        }));
        return ok({ list, total: list.length });
      }),
    );

    server.addEndpoint<'getDividendRightInstallments' | 'getBuzDividendRightInstallments'>(
      `GET ${path}/dividend-right/installments`,
      requireSignIn(({ user, query }) => {
        // The search covers just the orders that `rightsOf` selects, so the id of somebody else's
        // order gives an empty list, like an unknown one. Ids are compared as text because query
        // values are strings.
        const order = rightsOf(user).find(({ id }) => String(id) === query.order_id);
        const list = order ? rowsOf(order) : [];
        return ok({ list, total: list.length });
      }),
    );
  }

  // The reply leaves out all pools but the first, and sends one number as text: the app must handle this.
  server.addEndpoint<'getRegionDividendWeightPreview'>(
    'GET /frontend/user/region-dividend/weight-preview',
    requireSignIn(({ user, query }) => {
      // The ids arrive joined by commas, so "3,7" becomes two strings. A missing parameter becomes
      // one empty string, which matches no numeric id.
      const poolIds = (query.pool_ids ?? '').split(',');
      // Any role other than `merchant`, or none, is treated as the customer's side.
      const list = getDividendPools((query.role === 'merchant' ? paidTo : paidBy)(user))
        .filter(({ id }) => poolIds.includes(String(id)))
        .slice(0, 1)
        .map(({ id, expectedDividend, dividendWeight }) => ({
          pool_id: id,
          expectedDividend: expectedDividend.toFixed(2),
          dividendWeight,
        }));
      return ok({ list });
    }),
  );

  server.addEvent('商家和代理', '地区分红池达到触发线', () => {
    isPoolFull = true;
  });

  // One trigger pays at most one instalment per order. The check is needed because
  // `payNextInstalment` doesn't look at the state itself: `getNextInstalment` gives 0 for orders
  // that are frozen, expired, completed or unpaid.
  server.addEvent('钱包', '分红到账', () => {
    for (const order of counterOrders.listAll())
      if (getNextInstalment(order) > 0) payNextInstalment(server, order, { poolPeriod: CURRENT_POOL_PERIOD });
  });
}

/**
 * Frozen orders count as active here, since a freeze doesn't change the dividend state. Orders
 * about to end have 28 to 32 instalments paid; with the 33rd they are completed and leave the
 * active group.
 */
function summaryOf(orders: CounterOrder[]): DividendRightSummary {
  const inState = (state: DividendState) => orders.filter((order) => getDividendState(order) === state);
  const active = inState('active');
  return {
    total_orders: orders.length,
    active_orders: active.length,
    completed_orders: inState('completed').length,
    expired_orders: inState('expired').length,
    total_active_amount: roundToCents(active.reduce((sum, order) => sum + getUnpaidDividend(order), 0)),
    expiring_soon_count: active.filter(({ payouts }) => payouts.length >= EXPIRING_FROM_INSTALMENT).length,
  };
}

/**
 * Takes the query first and returns the test for one order, ready for `filter`. An empty status or
 * region means no restriction. The keyword is searched in order number and shop name joined
 * together, so either can match.
 */
const matchesQuery =
  ({ status = 'all', keyword = '', startDate, endDate, regionId }: Record<string, string>) =>
  (order: CounterOrder) =>
    (status === 'all' || !status || getDividendState(order) === status) &&
    `${order.orderNo}${order.shop.row.name}`.includes(keyword.trim()) &&
    isInDateRange(order.createdAt, startDate, endDate) &&
    (!regionId || String(order.shop.area.id) === regionId);

/**
 * Progress is rounded down, so 32 of 33 instalments give 96 and 100 appears only when all are
 * paid. A frozen order that is still active keeps its pool period but is reported as not eligible.
 */
function asDetail(order: CounterOrder): DividendRightDetail {
  const status = getDividendState(order);
  return {
    order_id: order.id,
    order_no: order.orderNo,
    shop_name: order.shop.row.name,
    status,
    is_frozen: order.freeze ? 1 : 0,
    frozen_at: order.freeze && formatDateTime(order.freeze.at),
    frozen_reason: order.freeze?.reason,
    order_amount: order.amount,
    unpaid_amount: getUnpaidDividend(order),
    dividend_total: getDividendTotal(order),
    paid_periods: order.payouts.length,
    total_periods: INSTALMENT_COUNT,
    progress_percent: Math.floor((order.payouts.length / INSTALMENT_COUNT) * 100),
    ...(status === 'active' && {
      pool_current_period_no: CURRENT_POOL_PERIOD,
      eligible_this_pool_period: order.freeze ? 0 : 1,
    }),
  };
}

/**
 * Lists expected instalments, paid or not. A total of 10.00 yuan is 1000 cents, which makes ten
 * instalments of 0.31 and 23 of 0.30. `periodsOnRecord` shortens the list: 20 keeps the first 20,
 * 0 keeps none, and `undefined` keeps all 33.
 */
const rowsOf = (order: CounterOrder): DividendRightInstallment[] =>
  getInstalments(order)
    .slice(0, order.periodsOnRecord)
    .map((period_amount, index) => {
      // Payouts are appended in instalment order, so the same index fits both lists, and no payout
      // at an index means not paid yet. If 2.00 was expected and the pool was 0.21 short, the paid
      // amount sent is 1.79.
      const payout = order.payouts[index];
      return {
        period_no: index + 1,
        period_amount,
        status: payout ? 1 : 0,
        ...(payout && {
          payout_pool_period_no: payout.poolPeriod,
          paid_time: formatDateTime(payout.at),
          // The server only sends the paid amount if it differs from the expected one.
          ...(payout.amount !== period_amount && { actual_paid_amount: payout.amount }),
        }),
      };
    });
