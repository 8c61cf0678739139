import type { Tone } from '../../../components/controls/Badge';
import type { IconName } from '../../../components/icons/iconShapes';
import { daysSince } from '../../../services/formats/calendar';
import { parseToDate } from '../../../services/formats/displayDate';
import type { ShopOrder } from '../../../services/navigation/routeRecords';

interface Status {
  label: string;
  tone: Tone;
  icon: IconName;
  /** A sentence such as "等待客户付款" (waiting for the customer's payment). */
  nextStep: string;
  /** Whether there is nothing left to do. */
  isOver?: boolean;
}

export const STATUSES: Record<string, Status> = {
  pending_payment: { label: '待付款', tone: 'warning', icon: 'xdaizhifu', nextStep: '等待客户付款' },
  pending_shipment: { label: '待接单', tone: 'info', icon: 'xbijijilu', nextStep: '等待您接单' },
  pending_receipt: { label: '待收货', tone: 'cyan', icon: 'xwaimai', nextStep: '订单已接单，等待客户收货' },
  pending_review: { label: '待评价', tone: 'violet', icon: 'xdaipingjia', nextStep: '等待客户评价' },
  after_sale_refund: { label: '售后/退款', tone: 'danger', icon: 'xtuikuanshouhou', nextStep: '订单售后处理中' },
  completed: { label: '已完成', tone: 'success', icon: 'xchenggong', nextStep: '订单已完成', isOver: true },
  cancelled: { label: '已取消', tone: 'neutral', icon: 'clear', nextStep: '订单已取消', isOver: true },
};

const UNKNOWN: Status = { label: '未知状态', tone: 'neutral', icon: 'xguanyu', nextStep: '' };

export const getOrderStatusInfo = ({ status }: ShopOrder): Status => STATUSES[status] ?? UNKNOWN;

/**
 * Returns the estimated dividend of an order in yuan, not rounded: the points ratio of the price, times five. Each
 * product has its own ratio, so the dividends of the products are added up.
 */
export const calcOrderDividend = ({ items, profitRate = 0, totalPrice }: ShopOrder): number =>
  items?.length
    ? items.reduce((sum, item) => sum + calcItemDividend(item), 0)
    : Math.max(0, (profitRate / 100) * totalPrice * 5);

export const calcItemDividend = ({
  profitRate,
  unitPrice,
  quantity,
}: NonNullable<ShopOrder['items']>[number]): number => (profitRate / 100) * (unitPrice * quantity) * 5;

/** Estimates aren't rounded to cents before they are formatted, unlike other amounts. */
export const formatEstimate = (yuan: number): string => `¥${yuan.toFixed(2)}`;

export function filterSampleOrders(orders: ShopOrder[], status: string, searchText: string): ShopOrder[] {
  const query = searchText.trim().toLowerCase();
  return orders.filter(({ items = [], ...order }) => {
    const names = [order.orderNumber, order.productName, ...items.map((item) => item.productName), order.customerName];
    const mentions = [...names, order.customerPhone].some((text) => text.toLowerCase().includes(query));
    return (status === 'all' || status === order.status) && mentions;
  });
}

/** Returns "今天 10:38" (today), "昨天 10:38" (yesterday), "3天前" (3 days ago), or the date from seven days on. */
export function formatDate(createdAt: string, now = new Date()): string {
  const [day = '', time = ''] = createdAt.split(' ');
  const date = parseToDate(createdAt);
  const days = date ? daysSince(date, now) : Number.POSITIVE_INFINITY;
  if (days === 0) return `今天 ${time.slice(0, 5)}`;
  if (days === 1) return `昨天 ${time.slice(0, 5)}`;
  return days > 0 && days < 7 ? `${days}天前` : day;
}
