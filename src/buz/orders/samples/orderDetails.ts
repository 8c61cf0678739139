import type { Tone } from '../../../components/controls/Badge';
import type { IconName } from '../../../components/icons/iconShapes';
import { daysSince } from '../../../services/formats/calendar';
import { parseToDate } from '../../../services/formats/displayDate';
import type { ShopOrder } from '../../../services/navigation/routeRecords';

interface Status {
  label: string;
  tone: Tone;
  icon: IconName;
  /** What happens next. */
  sentence: string;
  /** Nothing is left to do. */
  isOver?: boolean;
}

export const STATUSES: Record<string, Status> = {
  pending_payment: { label: '待付款', tone: 'warning', icon: 'xdaizhifu', sentence: '等待客户付款' },
  pending_shipment: { label: '待接单', tone: 'info', icon: 'xbijijilu', sentence: '等待您接单' },
  pending_receipt: { label: '待收货', tone: 'cyan', icon: 'xwaimai', sentence: '订单已接单，等待客户收货' },
  pending_review: { label: '待评价', tone: 'violet', icon: 'xdaipingjia', sentence: '等待客户评价' },
  after_sale_refund: { label: '售后/退款', tone: 'danger', icon: 'xtuikuanshouhou', sentence: '订单售后处理中' },
  completed: { label: '已完成', tone: 'success', icon: 'xchenggong', sentence: '订单已完成', isOver: true },
  cancelled: { label: '已取消', tone: 'neutral', icon: 'clear', sentence: '订单已取消', isOver: true },
};

const UNKNOWN: Status = { label: '未知状态', tone: 'neutral', icon: 'xguanyu', sentence: '' };

export const statusOf = ({ status }: ShopOrder): Status => STATUSES[status] ?? UNKNOWN;

/** What comes back of an order, in yuan and unrounded: each product by its own ratio, five times over. */
export const calcOrderDividend = ({ items, profitRate = 0, totalPrice }: ShopOrder): number =>
  items?.length
    ? items.reduce((sum, item) => sum + dividendOfItem(item), 0)
    : Math.max(0, (profitRate / 100) * totalPrice * 5);

export const dividendOfItem = ({ profitRate, unitPrice, quantity }: NonNullable<ShopOrder['items']>[number]): number =>
  (profitRate / 100) * (unitPrice * quantity) * 5;

/** Estimates are written as they are, not rounded first. */
export const estimateText = (yuan: number): string => `¥${yuan.toFixed(2)}`;

export function findOrders(orders: ShopOrder[], status: string, words: string): ShopOrder[] {
  const query = words.trim().toLowerCase();
  return orders.filter(({ items = [], ...order }) => {
    const names = [order.orderNumber, order.productName, ...items.map((item) => item.productName), order.customerName];
    const mentions = [...names, order.customerPhone].some((text) => text.toLowerCase().includes(query));
    return (status === 'all' || status === order.status) && mentions;
  });
}

/** "今天 10:38", "昨天 10:38", "3天前", and the date of what is older. */
export function formatDate(createdAt: string, now = new Date()): string {
  const [day = '', time = ''] = createdAt.split(' ');
  const date = parseToDate(createdAt);
  const days = date ? daysSince(date, now) : Number.POSITIVE_INFINITY;
  if (days === 0) return `今天 ${time.slice(0, 5)}`;
  if (days === 1) return `昨天 ${time.slice(0, 5)}`;
  return days > 0 && days < 7 ? `${days}天前` : day;
}
