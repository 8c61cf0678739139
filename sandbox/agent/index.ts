import type { AgentRegionShop, BuzAgentWallet } from '../../src/api/account/agent';
import { roundToCents } from '../../src/services/formats/money';
import { localDay, localTime } from '../core/localTime';
import { signedIn, type Platform } from '../core/Platform';
import { ok, page } from '../core/replies';
import { cityNamed } from '../location/divisions';
import { CounterOrders } from '../payment/CounterOrders';
import { shopsOf, type Shop } from '../shops/shopList';
import { Withdrawals } from '../wallet/Withdrawals';

/** The district that 周敏 looks after. */
const REGION = '观山湖区';
/** An agent's part of what is paid in their region. */
const REBATE = 0.005;

/** What 周敏 can withdraw. */
export const demonstration = (platform: Platform): void =>
  platform.of(Withdrawals).credit(platform.people.withUuid('person-zhou')!, 1934.75);

/** Agents look after the shops of a region, and earn on what is paid there. */
export function endpoints(platform: Platform): void {
  const counterOrders = platform.of(CounterOrders);
  const withdrawals = platform.of(Withdrawals);
  const shops = () => shopsOf(cityNamed('贵阳')!).filter(({ area }) => area.name === REGION);
  const paidAt = (shop: Shop) => counterOrders.known().filter((order) => order.shop === shop && order.state === 'paid');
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
          ? {
              isAgent: true,
              agent_region: { city: '贵阳市', district: REGION, full_text: `贵州省贵阳市${REGION}` },
              company: { name: '贵阳云栖商务服务有限公司' },
            }
          : { isAgent: false },
      ),
    ),
  );

  platform.on<'getBuzAgentWallet'>(
    'GET /user/buz/agent-wallet',
    signedIn(({ person }) => {
      if (!person.isAgent) return ok({});
      const today = localDay(new Date());
      const total = (since?: string) => roundToCents(shops().reduce((sum, shop) => sum + revenueOf(shop, since), 0));
      return ok<BuzAgentWallet, object>({
        account: {
          withdrawable_amount: withdrawals.available(person, 'agent'),
          month_order_total: total(today.slice(0, 7)),
          year_order_total: total(today.slice(0, 4)),
          total_earned_amount: roundToCents(total() * REBATE),
          stats_updated_at: localTime(new Date()),
        },
        shops: shops().map((shop) => ({
          merchant_id: shop.id,
          name: shop.row.name,
          revenue: revenueOf(shop),
          rebate: roundToCents(revenueOf(shop) * REBATE),
          store_avatar: shop.row.image,
          offline_profit_ratio: shop.row.offline_profit_ratio,
        })),
      });
    }),
  );

  platform.on<'getBuzAgentRegionShops'>(
    'GET /user/buz/agent-region-shops',
    signedIn(({ person, query }) =>
      ok(
        page(
          (person.isAgent ? shops() : []).map((shop): AgentRegionShop => ({
            id: shop.id,
            name: shop.row.name,
            status: 'active',
            avatar: shop.row.image,
            region: REGION,
            offlineProfitRatio: Number(shop.row.offline_profit_ratio),
            orderCount: paidAt(shop).length,
            salesAmount: revenueOf(shop),
            rating: Number(shop.row.rating),
            isBoundToAgent: true,
          })),
          { pageSize: '200', ...query },
        ),
      ),
    ),
  );
}
