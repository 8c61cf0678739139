import type { Tone } from '../../../components/controls/Badge';
import type { FactoryChannel, FactoryOrder } from '../../../services/navigation/routeRecords';
import { paidInMall } from '../orders/orders';

interface ChannelWallet {
  label: string;
  /** What the factory gets here is called. */
  income: string;
  totalCommission: number;
  withdrawable: number;
  frozen: number;
}

export const WALLETS: Record<FactoryChannel, ChannelWallet> = {
  union: { label: '联盟订单', income: '佣金', totalCommission: 98_650, withdrawable: 85_600, frozen: 13_050 },
  tavrin: { label: 'Selvane订单', income: '返佣', totalCommission: 52_380.5, withdrawable: 45_200, frozen: 7180.5 },
};

/** The mall's orders bear another name than its purse. */
export const walletOf = (type: FactoryChannel | undefined): FactoryChannel =>
  type === undefined || type === 'union' ? 'union' : 'tavrin';

interface WalletOrder {
  id: string;
  orderNumber: string;
  type: FactoryChannel;
  amount: number;
  commission: number;
  status: keyof typeof SETTLEMENTS;
  createdAt: string;
  productName: string;
  quantity: number;
}

export const SETTLEMENTS = {
  pending: { label: '待结算', tone: 'warning', order: 'pending_shipment' },
  completed: { label: '已结算', tone: 'success', order: 'completed' },
  cancelled: { label: '已取消', tone: 'neutral', order: 'cancelled' },
} satisfies Record<string, { label: string; tone: Tone; order: string }>;

/** The newest first. */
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

/** As the page of the order wants it. */
export function asFactoryOrder({
  type,
  amount,
  commission,
  quantity,
  productName,
  ...order
}: WalletOrder): FactoryOrder {
  const isUnion = type === 'union';
  return {
    id: order.id,
    orderNumber: order.orderNumber,
    channel: isUnion ? 'union' : 'mall',
    status: SETTLEMENTS[order.status].order,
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
      : paidInMall(amount)),
  };
}
