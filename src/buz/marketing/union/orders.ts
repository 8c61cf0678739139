/*
 * Describes the orders of promoted products, maps their statuses to a label and a tone, and
 * provides sample orders. `STATUSES` is the common source: `getStatusInfo` looks up a status in
 * it, and `STATUS_TABS` makes a tab from each entry. A status added there therefore gets its tag
 * and its tab together.
 */
import type { Tone } from '../../../components/controls/Badge';

interface UnionOrderProduct {
  id: string;
  name: string;
  image: string;
  /** In yuan, like all amounts in this file. */
  price: number;
  quantity: number;
  /**
   * For the whole quantity, not for each piece: 88 × 2 pieces × 5% = 8.8.
   */
  commission: number;
  /** In percent. */
  commissionRate: number;
}

export interface UnionOrder {
  id: string;
  orderNumber: string;
  /**
   * Expected to be a key of `STATUSES`, but the type accepts any string, so `getStatusInfo` has a
   * fallback.
   */
  status: string;
  factoryName: string;
  factoryLogo: string;
  products: UnionOrderProduct[];
  /**
   * Stored, not calculated, so it has to be kept in step with the products. In the first sample
   * order, 88 × 2 + 25 × 3 = 251.
   */
  totalAmount: number;
  /**
   * The sum of the products' commissions, such as 8.8 + 3.75 = 12.55.
   */
  totalCommission: number;
  /** Masked, such as "周**". The phone number is masked, too. */
  customerName: string;
  customerPhone: string;
  address: string;
  createTime: string;
  /**
   * Missing until there is a shipment. In the samples, only the `pending_receipt` and `completed`
   * orders have both fields.
   */
  logisticsCompany?: string;
  logisticsNumber?: string;
}

/**
 * The order of the entries is also the order of the tabs, because `Object.entries` keeps the
 * insertion order of such keys.
 */
const STATUSES: Record<string, { text: string; tone: Tone }> = {
  pending_payment: { text: '待付款', tone: 'warning' },
  pending_shipment: { text: '待发货', tone: 'info' },
  pending_receipt: { text: '待收货', tone: 'cyan' },
  pending_review: { text: '待评价', tone: 'violet' },
  completed: { text: '已完成', tone: 'success' },
  after_sale: { text: '售后/退款', tone: 'danger' },
  cancelled: { text: '已取消', tone: 'neutral' },
};

/**
 * Never returns undefined, so callers can read `text` and `tone` directly. `as const` keeps
 * `neutral` a literal type that fits `Tone`.
 */
export const getStatusInfo = (status: string) => STATUSES[status] ?? { text: '未知', tone: 'neutral' as const };

/**
 * `all` isn't a status. `UnionOrders` takes it to mean that no order is filtered out. With the
 * seven statuses, this makes eight tabs.
 */
export const STATUS_TABS = [
  { key: 'all', label: '全部' },
  ...Object.entries(STATUSES).map(([key, { text }]) => ({ key, label: text })),
];

/**
 * Covers four of the seven statuses. The tabs for `pending_review`, `after_sale` and `cancelled`
 * therefore show the empty state.
 */
export const SAMPLE_ORDERS: UnionOrder[] = [
  {
    id: '1',
    orderNumber: 'LM202501200001',
    status: 'pending_shipment',
    factoryName: '黔北食品厂',
    factoryLogo: '',
    products: [
      { id: '1', name: '山野有机红糖姜茶', image: '', price: 88, quantity: 2, commission: 8.8, commissionRate: 5 },
      { id: '2', name: '刺梨果脯 500 克', image: '', price: 25, quantity: 3, commission: 3.75, commissionRate: 5 },
    ],
    totalAmount: 251,
    totalCommission: 12.55,
    customerName: '周**',
    customerPhone: '138****6620',
    address: '贵阳市云岩区北京路 128 号 3 单元 602',
    createTime: '2025-01-20 10:30:00',
  },
  {
    id: '2',
    orderNumber: 'LM202501180012',
    status: 'completed',
    factoryName: '赤水竹业',
    factoryLogo: '',
    products: [
      { id: '3', name: '竹浆本色抽纸 30 包', image: '', price: 50, quantity: 2, commission: 10, commissionRate: 10 },
    ],
    totalAmount: 100,
    totalCommission: 10,
    customerName: '吴**',
    customerPhone: '159****0318',
    address: '遵义市红花岗区中华路 9 号',
    createTime: '2025-01-18 16:05:00',
    logisticsCompany: '山城快运',
    logisticsNumber: 'SC7302218845',
  },
  {
    id: '3',
    orderNumber: 'LM202501170007',
    status: 'pending_payment',
    factoryName: '凯里绣坊',
    factoryLogo: '',
    products: [
      { id: '4', name: '苗绣棉麻抱枕套', image: '', price: 45, quantity: 4, commission: 18, commissionRate: 10 },
    ],
    totalAmount: 180,
    totalCommission: 18,
    customerName: '龙**',
    customerPhone: '186****7451',
    address: '凯里市营盘西路 33 号',
    createTime: '2025-01-17 21:12:00',
  },
  {
    id: '4',
    orderNumber: 'LM202501150003',
    status: 'pending_receipt',
    factoryName: '贵安光电',
    factoryLogo: '',
    products: [
      { id: '5', name: '便携磁吸补光灯', image: '', price: 96, quantity: 1, commission: 4.8, commissionRate: 5 },
    ],
    totalAmount: 96,
    totalCommission: 4.8,
    customerName: '陈**',
    customerPhone: '133****2096',
    address: '贵安新区湖潮乡大学城 5 栋',
    createTime: '2025-01-15 09:05:00',
    logisticsCompany: '山城快运',
    logisticsNumber: 'SC7302150092',
  },
];
