/*
 * Reads and updates the membership data of the user: experience, diamonds, levels, tasks and
 * orders paid with diamonds. The ledger and the order list build their parameters from the same
 * two helpers, so they take the same paging and day filters. Order lists can arrive in two shapes,
 * and the fallback is a plain empty list, so callers must check for an array before they read
 * `list` or `has_more`. No state is kept here.
 */
import type { Rows } from '../core/ApiResult';
import { optionalText, toPageParams, type Flag, type Id, type Numeric, type PageOptions } from '../core/fields';
import { pathSegment } from '../core/path';
import type { Request } from '../core/request';

/**
 * Without `checkin_status`, it is unknown whether the user has checked in today, which differs
 * from a false `today_checked`.
 */
export interface MemberCenterData {
  vip_exp: number;
  diamond_balance: number;
  total_consume_amount?: number;
  next_level_exp?: number;
  checkin_status?: { today_checked: Flag };
}

/** A member level that replaces a built-in one. */
export interface MemberLevelConfig {
  level: number;
  id: string;
  name: string;
  min_exp: number;
  gradient: string[];
  icon?: string;
}

export interface MemberTask {
  uuid: string;
  name: string;
  completed_today: Flag;
  diamond_reward?: number | null;
  exp_reward?: number | null;
}

export interface DiamondLedgerEntry {
  id: Id;
  title: string;
  /** In diamonds. Negative if the user has spent them. */
  amount: number;
  created_at: string;
  balance_after?: number | null;
}

/**
 * `stats` can be missing or null, and the default data of the ledger request leaves it out.
 */
interface DiamondLedger extends Rows<DiamondLedgerEntry> {
  has_more: Flag;
  stats?: { income_total: number; expense_total: number; net_total: number } | null;
}

/** A product that the user has bought with diamonds. */
export interface MemberOrder {
  uuid: string;
  product_name?: string;
  product_uuid?: string;
  status: string;
  diamond_price?: Numeric;
  created_at: string;
  extra?: MemberOrderExtra;
}

/** How the user receives the product. `type` decides which fields are set. */
export interface MemberOrderExtra {
  type?: string;
  shipping_address?: {
    receiver_name?: string;
    mobile?: string;
    full_address?: string;
    province?: string;
    city?: string;
    district?: string;
    detail_address?: string;
  };
  company?: string;
  tracking_no?: string;
  remark?: string;
  code?: string;
  url?: string;
  amount?: Numeric;
  exp?: Numeric;
}

interface DayRange {
  /** As YYYY-MM-DD. */
  date_from?: string;
  date_to?: string;
}

/**
 * Turns an empty text into undefined, so `date_from: ''` counts as no start day. The default
 * covers an omitted query, but null would throw.
 */
const toDayParams = ({ date_from, date_to }: DayRange = {}) => ({
  date_from: date_from || undefined,
  date_to: date_to || undefined,
});

export const membershipApi = (request: Request) => ({
  getMemberCenter: () => request<MemberCenterData>('/user/member/center', { method: 'GET' }),

  getMemberLevelConfig: () => request<{ levels: MemberLevelConfig[] }>('/user/member/level-config', { method: 'GET' }),

  // Returns only two fields of `MemberCenterData`, so merge them into loaded data instead of
  // replacing it. A missing or empty `taskType` becomes "7day_checkin".
  memberCheckin: (taskType?: string) =>
    request<Pick<MemberCenterData, 'vip_exp' | 'diamond_balance'>>('/user/member/checkin', {
      method: 'POST',
      data: { task_type: taskType || '7day_checkin' },
    }),

  // The data is the array itself, not an object with `list`, so the default is a bare array too.
  getMemberTasks: () => request<MemberTask[]>('/user/member/tasks', { method: 'GET', defaultData: [] }),

  memberTaskShareReport: (channel: string) =>
    request('/user/member/task-share-report', { method: 'POST', data: { channel } }),

  getMemberDiamondLedger: (query?: PageOptions & DayRange) =>
    request<DiamondLedger>('/user/member/diamond-ledger', {
      method: 'GET',
      defaultData: { list: [], has_more: false },
      params: { ...toPageParams(query), ...toDayParams(query) },
    }),

  /** `data` is either a plain list, or an object with `list` and `has_more`. */
  getMemberOrders: (query?: PageOptions & DayRange & { keyword?: string }) =>
    request<MemberOrder[] | (Rows<MemberOrder> & { has_more?: Flag })>('/user/member/orders', {
      method: 'GET',
      defaultData: [],
      params: { ...toPageParams(query), ...toDayParams(query), keyword: optionalText(query?.keyword) },
    }),

  // The order number is part of the path, so it goes through `pathSegment` first.
  getMemberOrderDetail: (orderNo: string) =>
    request<MemberOrder>(`/user/member/orders/${pathSegment(orderNo)}`, { method: 'GET' }),
});
