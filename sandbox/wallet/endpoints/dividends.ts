import type {
  DividendRightDetail,
  DividendRightInstallment,
  DividendRightSummary,
} from '../../../src/api/account/dividends';
import { roundToCents } from '../../../src/services/formats/money';
import { isWithin, localTime } from '../../core/localTime';
import type { Person } from '../../core/people';
import { signedIn, type Platform } from '../../core/Platform';
import { ok, page } from '../../core/replies';
import { CounterOrders, type CounterOrder } from '../../payment/CounterOrders';
import { shopOwnedBy } from '../../shops/shopList';
import {
  dividendOf,
  dividendStateOf,
  instalmentsOf,
  nextInstalmentOf,
  payInstalment,
  PERIODS,
  unpaidOf,
  type DividendState,
} from '../dividends';
import { asMerchantSees, POOL_PERIOD, poolsOf } from '../pools';

const MERCHANTS = '/user/buz';

/** With so many instalments paid, a right is about to end. */
const SOON_OVER = 28;

/** What comes back of each payment at a counter. */
export function dividends(platform: Platform): void {
  const counterOrders = platform.of(CounterOrders);
  let isFull = false;
  const withRight = () => counterOrders.known().filter((order) => dividendStateOf(order) !== 'none');

  const paidBy = (person: Person) => withRight().filter((order) => order.person === person);
  const paidTo = (person: Person) => {
    const shop = shopOwnedBy(person.profile.uuid);
    return withRight().filter((order) => order.shop.id === shop?.id);
  };
  side('/user', paidBy);
  side(MERCHANTS, paidTo);

  /** Consumers see the rights of what they paid, merchants those of what was paid to them. */
  function side(path: string, rightsOf: (person: Person) => CounterOrder[]): void {
    platform.on<'getDividendRightSummary' | 'getBuzDividendRightSummary'>(
      `GET ${path}/dividend-right/summary`,
      signedIn(({ person }) => {
        const orders = rightsOf(person);
        const frozen_orders = path === '/user' ? undefined : orders.filter(({ frozen }) => frozen).length;
        return ok({ ...summaryOf(orders), frozen_orders });
      }),
    );

    platform.on<'getDividendRightDetail' | 'getBuzDividendRightDetail'>(
      `GET ${path}/dividend-right/detail`,
      signedIn(({ person, query }) => ok(page(rightsOf(person).filter(fitting(query)).map(asDetail), query))),
    );

    // The smaller pools come with an id under its other name, or with none at all.
    platform.on<'getDividendRightRegionPools' | 'getBuzDividendRightRegionPools'>(
      `GET ${path}/dividend-right/region-pools`,
      signedIn(({ person }) => {
        const orders = rightsOf(person);
        const list = poolsOf(orders).map(({ id, poolId, ...pool }, index) => ({
          ...(path === MERCHANTS ? asMerchantSees(pool, { orders: orders.length, isFull }) : pool),
          ...(index < 2 && { id }),
          ...(index === 0 && { poolId }),
        }));
        return ok({ list, total: list.length });
      }),
    );

    platform.on<'getDividendRightInstallments' | 'getBuzDividendRightInstallments'>(
      `GET ${path}/dividend-right/installments`,
      signedIn(({ person, query }) => {
        const order = rightsOf(person).find(({ id }) => String(id) === query.order_id);
        const list = order ? rowsOf(order) : [];
        return ok({ list, total: list.length });
      }),
    );
  }

  // One figure comes as text, and only the first pool has been worked out anew.
  platform.on<'getRegionDividendWeightPreview'>(
    'GET /frontend/user/region-dividend/weight-preview',
    signedIn(({ person, query }) => {
      const asked = (query.pool_ids ?? '').split(',');
      const list = poolsOf((query.role === 'merchant' ? paidTo : paidBy)(person))
        .filter(({ id }) => asked.includes(String(id)))
        .slice(0, 1)
        .map(({ id, expectedDividend, dividendWeight }) => ({
          pool_id: id,
          expectedDividend: expectedDividend.toFixed(2),
          dividendWeight,
        }));
      return ok({ list });
    }),
  );

  platform.event('商家和代理', '地区分红池达到触发线', () => {
    isFull = true;
  });

  platform.event('钱包', '分红到账', () => {
    for (const order of counterOrders.known())
      if (nextInstalmentOf(order) > 0) payInstalment(platform, order, { poolPeriod: POOL_PERIOD });
  });
}

function summaryOf(orders: CounterOrder[]): DividendRightSummary {
  const inState = (state: DividendState) => orders.filter((order) => dividendStateOf(order) === state);
  const active = inState('active');
  return {
    total_orders: orders.length,
    active_orders: active.length,
    completed_orders: inState('completed').length,
    expired_orders: inState('expired').length,
    total_active_amount: roundToCents(active.reduce((sum, order) => sum + unpaidOf(order), 0)),
    expiring_soon_count: active.filter(({ payouts }) => payouts.length >= SOON_OVER).length,
  };
}

const fitting =
  ({ status = 'all', keyword = '', startDate, endDate, regionId }: Record<string, string>) =>
  (order: CounterOrder) =>
    (status === 'all' || !status || dividendStateOf(order) === status) &&
    `${order.orderNo}${order.shop.row.name}`.includes(keyword.trim()) &&
    isWithin(order.createdAt, startDate, endDate) &&
    (!regionId || String(order.shop.area.id) === regionId);

function asDetail(order: CounterOrder): DividendRightDetail {
  const status = dividendStateOf(order);
  return {
    order_id: order.id,
    order_no: order.orderNo,
    shop_name: order.shop.row.name,
    status,
    is_frozen: order.frozen ? 1 : 0,
    frozen_at: order.frozen && localTime(order.frozen.at),
    frozen_reason: order.frozen?.reason,
    order_amount: order.amount,
    unpaid_amount: unpaidOf(order),
    dividend_total: dividendOf(order),
    paid_periods: order.payouts.length,
    total_periods: PERIODS,
    progress_percent: Math.floor((order.payouts.length / PERIODS) * 100),
    ...(status === 'active' && {
      pool_current_period_no: POOL_PERIOD,
      eligible_this_pool_period: order.frozen ? 0 : 1,
    }),
  };
}

const rowsOf = (order: CounterOrder): DividendRightInstallment[] =>
  instalmentsOf(order)
    .slice(0, order.periodsOnRecord)
    .map((period_amount, index) => {
      const payout = order.payouts[index];
      return {
        period_no: index + 1,
        period_amount,
        status: payout ? 1 : 0,
        ...(payout && {
          payout_pool_period_no: payout.poolPeriod,
          paid_time: localTime(payout.at),
          // What was expected is only written down again where less came.
          ...(payout.amount !== period_amount && { actual_paid_amount: payout.amount }),
        }),
      };
    });
