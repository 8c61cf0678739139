/*
 * Answers an agent's requests for their status, wallet, ledger, shops and the orders of one shop.
 * Revenue is summed up from the counter orders on each request, while the balance and earnings
 * come from the ledger, so no total is stored here. The wallet and the shop list show shops with
 * their approved changes applied. Two events alter what later requests return: one stretches both
 * shop lists to 300 rows, the other adds 20,000 entries to the ledger.
 */
import type { AgentLedgerEntry, AgentRegionShop, BuzAgentWallet } from '../../src/api/account/agent';
import { roundToCents } from '../../src/services/formats/money';
import { Applications } from '../applications/Applications';
import { daysAgo, formatDate, formatDateTime, isInDateRange } from '../core/dates';
import { requireSignIn, type LocalServer } from '../core/LocalServer';
import { ok, paginate } from '../core/replies';
import { seededRandom } from '../core/seededRandom';
import { CounterOrders } from '../payment/CounterOrders';
import { shopPhotoUrl } from '../pictures/urls';
import { ShopChangeRequests } from '../shop/ShopChangeRequests';
import { UnreviewedShopSettings } from '../shop/UnreviewedShopSettings';
import { findShopByOwner, getReviewCount, type Shop } from '../shops/shopList';
import { AgentLedger, getCommission, type AgentEntry } from './AgentLedger';
import { AGENT_REGION, findShopOutsideRegion, getAgentShops } from './region';

export { addDemoData } from './demoData';

/** Adds the endpoints for agents, who look after the shops of a region and earn on the payments there. */
export function addEndpoints(server: LocalServer): void {
  const counterOrders = server.getState(CounterOrders);
  const ledger = server.getState(AgentLedger);
  const applications = server.getState(Applications);
  const shopSettings = server.getState(UnreviewedShopSettings);
  const changeRequests = server.getState(ShopChangeRequests);
  // A function rather than a list, so that a change approved between two requests shows up in the
  // next reply.
  const currentShops = () => getAgentShops().map((shop) => changeRequests.withApprovedChanges(shop));
  // Infinity means that no count is set, and `repeatRows` then returns its rows untouched.
  let shopCount = Number.POSITIVE_INFINITY;
  /** Repeats the rows under new ids until there are `shopCount`, to test a region with hundreds of shops. */
  const repeatRows = <Row extends object>(rows: Row[], key: keyof Row): Row[] =>
    Number.isFinite(shopCount)
      ? Array.from({ length: shopCount }, (_, index) => {
          const row = rows[index % rows.length]!;
          // The first pass keeps the real ids, so those rows can still be looked up. Only copies
          // get the index appended: with 12 rows, index 12 copies row 0, and its id 7 becomes
          // '712'.
          return index < rows.length ? row : { ...row, [key]: `${row[key]}${index}` };
        })
      : rows;

  // A refunded order no longer has the state `paid`, so it drops out of the revenue.
  const paidOrdersAt = (shop: Shop) =>
    counterOrders.listAll().filter((order) => order.shop.id === shop.id && order.state === 'paid');
  // Dates are compared as text, so `since` can be just the start of a date: '2025-03-09' >=
  // '2025-03' holds, and '2025-02-28' >= '2025-03' doesn't.
  const revenueOf = (shop: Shop, since = '') =>
    roundToCents(
      paidOrdersAt(shop)
        .filter(({ createdAt }) => formatDate(createdAt) >= since)
        .reduce((sum, { amount }) => sum + amount, 0),
    );

  server.addEndpoint<'getBuzAgentStatus'>(
    'GET /user/buz/agent-status',
    requireSignIn(({ user }) =>
      ok(
        user.isAgent
          ? { isAgent: true, agent_region: AGENT_REGION, company: { name: applications.approvedNameOf(user, 'agent') } }
          : { isAgent: false },
      ),
    ),
  );

  server.addEndpoint<'getBuzAgentWallet'>(
    'GET /user/buz/agent-wallet',
    requireSignIn(({ user, headers }) => {
      // Other users get an empty object instead of an error.
      if (!user.isAgent) return ok({});
      const today = formatDate(new Date());
      const shops = currentShops();
      const total = (since: string) => roundToCents(shops.reduce((sum, shop) => sum + revenueOf(shop, since), 0));
      // The rebate counts only entries with an order at this shop. Entries without an order, such
      // as bonuses, appear only in `total_earned_amount`, so the rebates can add up to less than
      // that.
      const rows = shops.map((shop) => ({
        merchant_id: shop.id,
        name: shop.row.name,
        revenue: revenueOf(shop),
        rebate: ledger.earningsOf(user, shop),
        store_avatar: new URL(shop.row.image!, `http://${headers.host}`).href,
        offline_profit_ratio: shop.row.offline_profit_ratio,
      }));
      // The balance includes withdrawals unless they were rejected, while the total earned leaves
      // out all withdrawals. Cutting today's date to 7 or 4 characters gives the month or the year
      // from which `total` counts.
      return ok<BuzAgentWallet, object>({
        account: {
          withdrawable_amount: ledger.balanceOf(user),
          month_order_total: total(today.slice(0, 7)),
          year_order_total: total(today.slice(0, 4)),
          total_earned_amount: ledger.earningsOf(user),
          stats_updated_at: formatDateTime(new Date()),
        },
        shops: repeatRows(rows as NonNullable<BuzAgentWallet['shops']>, 'merchant_id'),
      });
    }),
  );

  // The order of the steps matters. Dates are filtered while `at` is still a Date, but type and
  // status only exist once `toLedgerEntry` has derived them. Pages are cut last, so that they
  // contain only matching rows. A filter that is missing or `all` matches every row.
  server.addEndpoint<'getBuzAgentWalletLedger'>(
    'GET /user/buz/agent-wallet-ledger',
    requireSignIn(({ user, query, headers }) =>
      ok(
        paginate(
          ledger
            .entriesOf(user)
            .filter(({ at }) => isInDateRange(at, query.startDate, query.endDate))
            .map((entry) => toLedgerEntry(entry, `http://${headers.host}`))
            .filter((row) =>
              (['type', 'category', 'status'] as const).every(
                (field) => !query[field] || query[field] === 'all' || query[field] === row[field],
              ),
            ),
          query,
        ),
      ),
    ),
  );

  server.addEndpoint<'getBuzAgentRegionShops'>(
    'GET /user/buz/agent-region-shops',
    requireSignIn(({ user, headers }) => {
      if (!user.isAgent) return ok({ list: [] });
      const origin = `http://${headers.host}`;
      // A newly approved shop only has the data from its application, and isn't open yet.
      const newShops = applications.all.filter(
        ({ role, status, user: owner }) =>
          role === 'merchant' && status !== 'rejected' && !findShopByOwner(owner.profile.uuid),
      );
      // The owner's own setting decides whether a shop is active. Without one, the shops at index
      // 3, 8, 13 and so on are inactive, so that both states occur. Only the shop outside the
      // region is marked as bound to the agent.
      const shops = currentShops().map((shop, index): AgentRegionShop => ({
        id: shop.id,
        name: shop.row.name,
        description: shop.row.address,
        status: (shopSettings.get(shop.detail.owner_uuid).is_open ?? index % 5 !== 3) ? 'active' : 'inactive',
        source: 'merchant',
        avatar: new URL(shop.row.image!, origin).href,
        region: shop.area.name,
        ownerName: OWNERS[index % OWNERS.length],
        offlineProfitRatio: shop.row.offline_profit_ratio,
        // The app shows this number as 评价数.
        orderCount: getReviewCount(shop),
        salesAmount: revenueOf(shop),
        rating: shop.row.rating,
        createTime: formatDateTime(shopJoinedAt(shop, index)),
        is_bound_to_agent: shop.id === findShopOutsideRegion().id,
      }));
      // Applications come before the existing shops. The prefix marks an id that isn't a shop yet:
      // application 4106 is listed as 'pending-4106' while it waits, and as 4106 and inactive once
      // approved.
      const list = [
        ...newShops.map(({ id, name, user: owner, at, status, form }): AgentRegionShop => ({
          ...(status === 'pending'
            ? { id: `pending-${id}`, status, source: 'pending_application' }
            : { id, status: 'inactive', source: 'merchant' }),
          name,
          avatar: origin + shopPhotoUrl('storefront', name),
          region: String(form.shop_district ?? AGENT_REGION.district),
          is_bound_to_agent: form.bound_agent_uuid === user.profile.uuid,
          ownerName: owner.profile.nickname,
          orderCount: 0,
          salesAmount: 0,
          createTime: formatDateTime(at),
        })),
        ...shops,
      ];
      // Applications count towards `shopCount` too, because the rows are repeated after both lists
      // are joined.
      return ok({
        list: repeatRows(list, 'id'),
        hint: `当前展示${AGENT_REGION.city}${AGENT_REGION.district}的店铺，以及绑定您识别码的店铺`,
      });
    }),
  );

  server.addEndpoint<'getBuzAgentRegionShopOrders'>(
    'GET /user/buz/agent-region-shop/orders',
    requireSignIn(({ user, query }) => {
      // The id is compared as text because query values are text. For other users or a shop that
      // isn't the agent's, `shop` is falsy, and the filter below then drops all orders.
      const shop = user.isAgent && getAgentShops().find(({ id }) => String(id) === query.merchant_id);
      const orders = counterOrders
        .listAll()
        .filter((order) => shop && order.shop.id === shop.id && (order.state === 'paid' || order.state === 'refunded'))
        .filter(({ createdAt }) => isInDateRange(createdAt, query.startDate, query.endDate));
      // The rebate is calculated from the order, not read from the ledger, so a refunded order
      // still shows its commission, with the status `cancelled`.
      return ok({
        list: orders.map((order) => ({
          id: order.id,
          orderNumber: order.orderNo,
          orderAmount: order.amount,
          rebateAmount: getCommission(order),
          orderTime: formatDateTime(order.createdAt),
          status: order.state === 'paid' ? 'completed' : 'cancelled',
        })),
      });
    }),
  );

  server.addEvent('商家和代理', '观山湖区有 300 家店铺', () => {
    shopCount = 300;
  });
  // The entries have no order, so they raise the balance and total earnings but no shop's rebate.
  // Each trigger adds another 20,000.
  server.addEvent('商家和代理', '周敏两年来有 20000 笔收益', () => {
    const user = server.users.findByUuid('person-zhou')!;
    for (let index = 0; index < 20_000; index += 1) {
      // 3,153,600 ms is about 53 minutes, and 20,000 such steps make 730 days.
      const at = new Date(Date.now() - index * 3_153_600);
      // Amounts run from 0.10 to 9.09 yuan and then start again.
      ledger.addEntry(user, (index % 900) / 100 + 0.1, { category: 'commission', title: '线下订单分红', at });
    }
  });
}

/**
 * Assigned by position, so the names repeat after five shops.
 */
const OWNERS = ['王一诺', '陈建国', '周敏', '欧阳沈知夏', '李木子'];

/** Returns when the shop joined: the first two shops today, the third yesterday, the others earlier. */
const shopJoinedAt = ({ id }: Shop, index: number): Date => {
  // The shops joined 1.5 and 3 hours ago, but not before midnight. At 02:00 the second would fall
  // on yesterday at 23:00, so it gets 00:00 today instead.
  if (index < 2) return new Date(Math.max(Number(daysAgo(0, '00:00:00')), Date.now() - (index + 1) * 5_400_000));
  // Seeded with the shop's id, so that the time doesn't change between requests. A random value of
  // 0.5 gives 8 + 6, so 14:20.
  const hour = String(8 + Math.floor(seededRandom('joined at', id) * 12)).padStart(2, '0');
  return daysAgo(index === 2 ? 1 : 2 + Math.floor(seededRandom('joined', id) * 700), `${hour}:20:00`);
};

/**
 * Turns the signed amount into a type and a positive number.
 */
function toLedgerEntry(entry: AgentEntry, origin: string): AgentLedgerEntry {
  const { id, amount, category, title, at, order, withdrawal, remark } = entry;
  const shop = order?.shop;
  // Stays undefined for entries that aren't withdrawals, so the lookup by status below is skipped
  // for them.
  const state = withdrawal && ({ pending: 'pending', approved: 'completed', rejected: 'failed' } as const);
  // An explicit status wins, then the withdrawal's. Otherwise an entry is pending while its order
  // is frozen, and completed if not. The reason given for a withdrawal replaces the entry's own
  // remark.
  return {
    id,
    type: amount < 0 ? 'expense' : 'income',
    category,
    title,
    // The server sends some amounts as text, and others as numbers: the app must read both.
    amount: category === 'bonus' ? Math.abs(amount).toFixed(2) : Math.abs(amount),
    time: formatDateTime(at),
    status: entry.status ?? state?.[withdrawal!.status] ?? (order?.freeze ? 'pending' : 'completed'),
    remark: withdrawal?.reason ?? remark,
    ...(withdrawal && { bankName: withdrawal.card.bankName, bankAccount: `****${withdrawal.card.cardNumber}` }),
    ...(shop && {
      relatedInfo: `来自：${shop.row.name}`,
      orderNumber: order.orderNo,
      merchantId: shop.id,
      shopName: shop.row.name,
      shopAvatar: new URL(shop.row.image!, origin).href,
      offlineProfitRatio: shop.row.offline_profit_ratio,
    }),
  };
}
