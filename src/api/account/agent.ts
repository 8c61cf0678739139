import type { Rows } from '../core/ApiResult';
import type { Flag, Id, Numeric } from '../core/fields';
import type { Request } from '../core/request';
import type { WalletLedgerQuery } from './businessWallet';

export interface BuzAgentStatus {
  isAgent: Flag;
  agent_region?: { city?: string; district?: string; full_text?: string };
  company?: { name?: string };
}

/** All amounts are in yuan. */
export interface BuzAgentWallet {
  account?: {
    withdrawable_amount?: Numeric | null;
    month_order_total?: Numeric | null;
    year_order_total?: Numeric | null;
    total_earned_amount?: Numeric | null;
    stats_updated_at?: string | null;
  };
  shops?: {
    merchant_id: Id;
    name?: string;
    revenue?: Numeric | null;
    rebate?: Numeric | null;
    store_avatar?: string;
    offline_profit_ratio?: Numeric | null;
  }[];
}

export interface AgentLedgerEntry {
  id: Id;
  /** "income" for money received. All other values stand for money paid out. */
  type: string;
  category: string;
  title: string;
  /** In yuan, without a sign. */
  amount?: Numeric | null;
  time: string;
  status: string;
  relatedInfo?: string;
  orderNumber?: string;
  merchantId?: Id;
  shopName?: string;
  shopAvatar?: string;
  offlineProfitRatio?: Numeric | null;
  bankName?: string;
  bankAccount?: string;
  remark?: string;
}

/**
 * A shop in the agent's region. If the id begins with "pending-", this is a shop that has applied and isn't approved
 * yet.
 */
export interface AgentRegionShop {
  id: Id;
  name: string;
  description?: string;
  /** Missing if the server knows only the shop's payments, and nothing else about the shop. */
  status?: string;
  source?: string;
  avatar?: string;
  region?: string;
  ownerName?: string;
  offlineProfitRatio?: Numeric | null;
  orderCount?: Numeric | null;
  salesAmount?: Numeric | null;
  rating?: Numeric | null;
  createTime?: string;
  isBoundToAgent?: boolean;
  is_bound_to_agent?: boolean;
}

export interface AgentRegionShopOrder {
  id: Id;
  orderNumber: string;
  orderAmount?: Numeric | null;
  rebateAmount?: Numeric | null;
  orderTime: string;
  status: string;
}

interface ShopOrdersQuery {
  merchant_id: string;
  startDate?: string;
  endDate?: string;
}

export const agentApi = (request: Request) => ({
  getBuzAgentStatus: () => request<BuzAgentStatus>('/user/buz/agent-status', { method: 'GET' }),

  getBuzAgentWallet: () => request<BuzAgentWallet>('/user/buz/agent-wallet', { method: 'GET' }),

  getBuzAgentWalletLedger: (query?: WalletLedgerQuery) =>
    request<Rows<AgentLedgerEntry>>('/user/buz/agent-wallet-ledger', {
      method: 'GET',
      defaultData: { list: [] },
      params: query,
    }),

  getBuzAgentRegionShops: () =>
    request<Rows<AgentRegionShop> & { hint?: string }>('/user/buz/agent-region-shops', {
      method: 'GET',
      defaultData: { list: [] },
    }),

  getBuzAgentRegionShopOrders: ({ merchant_id, startDate, endDate }: ShopOrdersQuery) =>
    request<Rows<AgentRegionShopOrder>>('/user/buz/agent-region-shop/orders', {
      method: 'GET',
      defaultData: { list: [] },
      params: { merchant_id, startDate: startDate || undefined, endDate: endDate || undefined },
    }),
});
