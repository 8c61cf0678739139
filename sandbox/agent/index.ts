import type { AgentLedgerEntry, AgentRegionShop, BuzAgentWallet } from '../../src/api/account/agent';
import { roundToCents } from '../../src/services/formats/money';
import { Applications } from '../applications/Applications';
import { daysAgo, isWithin, localDay, localTime } from '../core/localTime';
import { signedIn, type Platform } from '../core/Platform';
import { ok, page } from '../core/replies';
import { share } from '../core/share';
import { CounterOrders } from '../payment/CounterOrders';
import { shopPhotoOf } from '../pictures/urls';
import { ShopChanges } from '../shop/ShopChanges';
import { ShopChoices } from '../shop/ShopChoices';
import type { Shop } from '../shops/shopList';
import { AgentLedger, partOf, type AgentEntry } from './AgentLedger';
import { boundShop, REGION, regionShops } from './region';

export { demonstration } from './demonstration';

/** Agents look after the shops of a region, and earn on what is paid there. */
export function endpoints(platform: Platform): void {
  const counterOrders = platform.of(CounterOrders);
  const ledger = platform.of(AgentLedger);
  const applications = platform.of(Applications);
  const choices = platform.of(ShopChoices);
  const changes = platform.of(ShopChanges);
  const shopsNow = () => regionShops().map((shop) => changes.present(shop));
  let most = Number.POSITIVE_INFINITY;
  /** A region may have hundreds of shops: the same again, under other numbers. */
  const repeated = <Row extends object>(rows: Row[], key: keyof Row): Row[] =>
    Number.isFinite(most)
      ? Array.from({ length: most }, (_, index) => {
          const row = rows[index % rows.length]!;
          return index < rows.length ? row : { ...row, [key]: `${row[key]}${index}` };
        })
      : rows;

  const paidAt = (shop: Shop) =>
    counterOrders.known().filter((order) => order.shop.id === shop.id && order.state === 'paid');
  const revenueOf = (shop: Shop, since = '') =>
    roundToCents(
      paidAt(shop)
        .filter(({ createdAt }) => localDay(createdAt) >= since)
        .reduce((sum, { amount }) => sum + amount, 0),
    );

  platform.on<'getBuzAgentStatus'>(
    'GET /user/buz/agent-status',
    signedIn(({ person }) =>
      ok(
        person.isAgent
          ? { isAgent: true, agent_region: REGION, company: { name: '贵阳云栖商务服务有限公司' } }
          : { isAgent: false },
      ),
    ),
  );

  platform.on<'getBuzAgentWallet'>(
    'GET /user/buz/agent-wallet',
    signedIn(({ person, headers }) => {
      if (!person.isAgent) return ok({});
      const today = localDay(new Date());
      const shops = shopsNow();
      const total = (since: string) => roundToCents(shops.reduce((sum, shop) => sum + revenueOf(shop, since), 0));
      const rows = shops.map((shop) => ({
        merchant_id: shop.id,
        name: shop.row.name,
        revenue: revenueOf(shop),
        rebate: ledger.earnedBy(person, shop),
        store_avatar: `http://${headers.host}${shop.row.image}`,
        offline_profit_ratio: shop.row.offline_profit_ratio,
      }));
      return ok<BuzAgentWallet, object>({
        account: {
          withdrawable_amount: ledger.balanceOf(person),
          month_order_total: total(today.slice(0, 7)),
          year_order_total: total(today.slice(0, 4)),
          total_earned_amount: ledger.earnedBy(person),
          stats_updated_at: localTime(new Date()),
        },
        shops: repeated(rows as NonNullable<BuzAgentWallet['shops']>, 'merchant_id'),
      });
    }),
  );

  platform.on<'getBuzAgentWalletLedger'>(
    'GET /user/buz/agent-wallet-ledger',
    signedIn(({ person, query, headers }) =>
      ok(
        page(
          ledger
            .of(person)
            .filter(({ at }) => isWithin(at, query.startDate, query.endDate))
            .map((entry) => asRecord(entry, `http://${headers.host}`))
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

  platform.on<'getBuzAgentRegionShops'>(
    'GET /user/buz/agent-region-shops',
    signedIn(({ person, headers }) => {
      if (!person.isAgent) return ok({ list: [] });
      const origin = `http://${headers.host}`;
      const asked = applications.all.filter(({ role, status }) => role === 'merchant' && status === 'pending');
      const shops = shopsNow().map((shop, index): AgentRegionShop => ({
        id: shop.id,
        name: shop.row.name,
        description: shop.row.address,
        status: (choices.of(shop.detail.owner_uuid).is_open ?? index % 5 !== 3) ? 'active' : 'inactive',
        source: 'merchant',
        avatar: origin + shop.row.image,
        region: shop.area.name,
        ownerName: OWNERS[index % OWNERS.length],
        offlineProfitRatio: shop.row.offline_profit_ratio,
        orderCount: paidAt(shop).length,
        salesAmount: revenueOf(shop),
        rating: shop.row.rating,
        createTime: localTime(joinedAt(shop, index)),
        is_bound_to_agent: shop.id === boundShop().id,
      }));
      const list = [
        ...asked.map(({ id, name, person: owner, at }): AgentRegionShop => ({
          id: `pending-${id}`,
          name,
          status: 'pending',
          source: 'pending_application',
          avatar: origin + shopPhotoOf('storefront', name),
          region: REGION.district,
          ownerName: owner.profile.nickname,
          orderCount: 0,
          salesAmount: 0,
          createTime: localTime(at),
        })),
        ...shops,
      ];
      return ok({
        list: repeated(list, 'id'),
        hint: `当前展示${REGION.city}${REGION.district}的店铺，以及绑定您识别码的店铺`,
      });
    }),
  );

  platform.on<'getBuzAgentRegionShopOrders'>(
    'GET /user/buz/agent-region-shop/orders',
    signedIn(({ person, query }) => {
      const shop = person.isAgent && regionShops().find(({ id }) => String(id) === query.merchant_id);
      const orders = counterOrders
        .known()
        .filter((order) => shop && order.shop.id === shop.id && order.state !== 'closed')
        .filter(({ createdAt }) => isWithin(createdAt, query.startDate, query.endDate));
      return ok({
        list: orders.map((order) => ({
          id: order.id,
          orderNumber: order.orderNo,
          orderAmount: order.amount,
          rebateAmount: partOf(order),
          orderTime: localTime(order.createdAt),
          status: { paid: 'completed', refunded: 'cancelled', pending: 'pending', closed: 'closed' }[order.state],
        })),
      });
    }),
  );

  platform.event('商家和代理', '观山湖区有 300 家店铺', () => {
    most = 300;
  });
  platform.event('商家和代理', '周敏两年来有 20000 笔收益', () => {
    const person = platform.people.withUuid('person-zhou')!;
    for (let index = 0; index < 20_000; index += 1) {
      const at = new Date(Date.now() - index * 3_153_600);
      ledger.post(person, (index % 900) / 100 + 0.1, { category: 'commission', title: '线下订单分红', at });
    }
  });
}

const OWNERS = ['王一诺', '陈建国', '周敏', '欧阳沈知夏', '李木子'];

/** Some have come today, one came yesterday. */
const joinedAt = ({ id }: Shop, index: number): Date => {
  if (index < 2) return new Date(Math.max(Number(daysAgo(0, '00:00:00')), Date.now() - (index + 1) * 5_400_000));
  const hour = String(8 + Math.floor(share('joined at', id) * 12)).padStart(2, '0');
  return daysAgo(index === 2 ? 1 : 2 + Math.floor(share('joined', id) * 700), `${hour}:20:00`);
};

function asRecord(entry: AgentEntry, origin: string): AgentLedgerEntry {
  const { id, amount, category, title, at, order, withdrawal, remark } = entry;
  const shop = order?.shop;
  const state = withdrawal && ({ pending: 'pending', approved: 'completed', rejected: 'failed' } as const);
  return {
    id,
    type: amount < 0 ? 'expense' : 'income',
    category,
    title,
    // Some of the platform's decimals are written as text.
    amount: category === 'bonus' ? Math.abs(amount).toFixed(2) : Math.abs(amount),
    time: localTime(at),
    status: entry.status ?? state?.[withdrawal!.status] ?? (order?.frozen ? 'pending' : 'completed'),
    remark: withdrawal?.reason ?? remark,
    ...(withdrawal && { bankName: withdrawal.card.bankName, bankAccount: `****${withdrawal.card.cardNumber}` }),
    ...(shop && {
      relatedInfo: `来自：${shop.row.name}`,
      orderNumber: order.orderNo,
      merchantId: shop.id,
      shopName: shop.row.name,
      shopAvatar: origin + shop.row.image,
      offlineProfitRatio: shop.row.offline_profit_ratio,
    }),
  };
}
