/*
 * Holds the sample figures of the wallets and turns wallet orders into the shape that the order
 * detail page takes. Short rows become full orders, with the number, the commission and the time
 * derived from them. The status of such an order then selects a label, a tone and the detail
 * page's status from one table, and its type decides whether a rebate or a split into points and
 * cash is added.
 */
import type { Tone } from '../../../components/controls/Badge';
import type { FactoryChannel, FactoryOrder } from '../../../services/navigation/routeRecords';
import { splitIntoPointsAndCash } from '../orders/orders';

interface ChannelWallet {
  label: string;
  /** What the income is called in this channel, such as "佣金" (commission). */
  incomeLabel: string;
  /**
   * In both samples, this is the sum of the two fields below: 85,600 + 13,050 = 98,650.
   */
  totalCommission: number;
  withdrawable: number;
  frozen: number;
}

export const SAMPLE_WALLETS: Record<FactoryChannel, ChannelWallet> = {
  union: { label: '联盟订单', incomeLabel: '佣金', totalCommission: 98_650, withdrawable: 85_600, frozen: 13_050 },
  tavrin: {
    label: 'Selvane订单',
    incomeLabel: '返佣',
    totalCommission: 52_380.5,
    withdrawable: 45_200,
    frozen: 7180.5,
  },
};

/** Returns the wallet of a sales channel. Mall orders have the type "mall", but their wallet is called "tavrin". */
export const toWalletChannel = (type: FactoryChannel | undefined): FactoryChannel =>
  type === undefined || type === 'union' ? 'union' : 'tavrin';

interface WalletOrder {
  id: string;
  orderNumber: string;
  type: FactoryChannel;
  /**
   * Covers the whole quantity, so the price of one item is amount / quantity.
   */
  amount: number;
  commission: number;
  /**
   * Tied to the keys of the table below, so an order can't have a status that lacks a label and a
   * tone.
   */
  status: keyof typeof SETTLEMENT_STATUSES;
  createdAt: string;
  productName: string;
  quantity: number;
}

/**
 * Checked with "satisfies" instead of a type annotation, because an annotation would widen the
 * keys to string and WalletOrder's status would accept any text.
 */
export const SETTLEMENT_STATUSES = {
  pending: { label: '待结算', tone: 'warning', orderStatus: 'pending_shipment' },
  completed: { label: '已结算', tone: 'success', orderStatus: 'completed' },
  cancelled: { label: '已取消', tone: 'neutral', orderStatus: 'cancelled' },
} satisfies Record<string, { label: string; tone: Tone; orderStatus: string }>;

/** Sample orders, sorted from newest to oldest. */
export const RECENT_ORDERS: WalletOrder[] = (
  [
    ['union', '30', '优质大米礼盒', 1280, 4, 'completed'],
    ['tavrin', '25', '精选茶叶礼盒', 2560, 8, 'completed'],
    ['union', '20', '手工辣椒酱组合', 860, 10, 'pending'],
    ['tavrin', '15', '高山蜂蜜', 640, 2, 'completed'],
    ['union', '10', '有机杂粮套装', 1990, 5, 'completed'],
  ] as const
).map(([type, minute, productName, amount, quantity, status], index) => ({
  id: String(index + 1),
  orderNumber: `${type === 'union' ? 'UN' : 'SV'}2025012014${minute}00${index + 1}`,
  type,
  amount,
  commission: amount / 10,
  status,
  createdAt: `2025-01-20 14:${minute}`,
  productName,
  quantity,
}));

/** Converts an order of the wallet page into one for the order detail page. */
export function toSampleFactoryOrder({
  type,
  amount,
  commission,
  quantity,
  productName,
  ...order
}: WalletOrder): FactoryOrder {
  // Any type other than "union" becomes "mall" below, the name for which the detail page shows the
  // payment.
  const isUnion = type === 'union';
  // The first sample order costs 1280 for 4 items, so the price is 320. Its commission of 128 is
  // split into 89.6 for the merchant and 38.4 for the factory. The quantity is a divisor and must
  // not be zero.
  return {
    id: order.id,
    orderNumber: order.orderNumber,
    channel: isUnion ? 'union' : 'mall',
    status: SETTLEMENT_STATUSES[order.status].orderStatus,
    products: [{ id: '1', name: productName, price: amount / quantity, quantity }],
    totalAmount: amount,
    customerName: '客户',
    customerPhone: '138****8888',
    address: '贵州省贵阳市观山湖区林泉街道花果街36号',
    createTime: order.createdAt,
    ...(isUnion
      ? {
          rebateRate: 10,
          totalRebate: commission,
          merchantCommission: commission * 0.7,
          factoryCommission: commission * 0.3,
        }
      : splitIntoPointsAndCash(amount)),
  };
}
