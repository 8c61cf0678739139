/*
 * Builds two fixed lists of orders when the module loads: one with orders in different states, and
 * one with orders that wait to be accepted and carry a countdown. The entries of both pass through
 * the same helper, which turns the short notation into a full order with a masked phone number, a
 * complete address and a payment time. The lists themselves aren't changed: the store in
 * useSampleOrders keeps the user's changes by order number and lays them over copies, so order
 * numbers must stay unique. The tests expect the ids, amounts and sequence of the first list.
 */
import { addNonBreakingSpaces } from '../../../services/addresses/addresses';
import type { ShopOrder } from '../../../services/navigation/routeRecords';

/**
 * Adds five to the minutes and leaves the hour alone, so the minutes must not exceed 54. The
 * latest paid sample, 23:50:48, becomes 23:55:48. The pattern is anchored to the end, so it
 * matches minutes and seconds, not hours and minutes. Text that doesn't end this way is returned
 * unchanged.
 */
const fiveMinutesAfter = (createdAt: string) =>
  createdAt.replace(
    /(\d\d):(\d\d)$/,
    (_all, minute: string, second: string) => `${String(Number(minute) + 5).padStart(2, '0')}:${second}`,
  );

/**
 * The three omitted fields are derived by the helper below, so an entry can't set them itself and
 * contradict the short fields that replace them.
 */
type Sample = Omit<ShopOrder, 'customerPhone' | 'shippingAddress' | 'paymentTime'> & {
  /** Only the last four digits. */
  phone: string;
  /**
   * The part after the city and district, which are the same for all samples and are put in front
   * later.
   */
  street: string;
  isPaid?: boolean;
};

/**
 * Takes the three short fields out before the rest is spread, so that they don't end up in the
 * order. The phone 5620 becomes 138****5620. An order counts as paid unless the entry says
 * otherwise; an unpaid one has an undefined payment time.
 */
const sample = ({ phone, street, isPaid = true, ...order }: Sample): ShopOrder => ({
  ...order,
  customerPhone: `138****${phone}`,
  shippingAddress: addNonBreakingSpaces(`贵阳市观山湖区${street}`),
  paymentTime: isPaid ? fiveMinutesAfter(order.createdAt) : undefined,
});

/**
 * These phone numbers are already masked, because riders don't go through the helper that masks
 * the customers' numbers.
 */
const RIDERS = {
  wu: { id: 'rider001', name: '吴师傅', phone: '139****2046' },
  long: { id: 'rider002', name: '龙师傅', phone: '137****8813' },
};

/** Sample data: the server doesn't support deliveries yet. */
export const SAMPLE_ORDERS: ShopOrder[] = [
  sample({
    id: '1',
    orderNumber: '2025012010380001',
    status: 'pending_payment',
    totalPrice: 128,
    productName: '红酸汤双人锅',
    quantity: 1,
    customerName: '周雨桐',
    phone: '5620',
    street: '林城东路 18 号 2 栋 1104',
    createdAt: '2025-01-20 10:38:12',
    isPaid: false,
    profitRate: 15,
  }),
  sample({
    id: '2',
    orderNumber: '2025012009150002',
    status: 'pending_shipment',
    totalPrice: 258,
    productName: '酸汤鱼礼盒',
    quantity: 2,
    customerName: '何志远',
    phone: '1187',
    street: '长岭南路 160 号 5 栋 602',
    createdAt: '2025-01-20 09:15:40',
    profitRate: 12,
  }),
  sample({
    id: '6',
    orderNumber: '2025011918200006',
    status: 'pending_receipt',
    totalPrice: 188,
    productName: '牛肉火锅套餐',
    quantity: 1,
    customerName: '罗安琪',
    phone: '3342',
    street: '金朱东路 8 号 1 栋 2301',
    createdAt: '2025-01-19 18:20:05',
    acceptTime: '2025-01-19 18:28:31',
    riderInfo: RIDERS.wu,
    profitRate: 10,
  }),
  sample({
    id: '3',
    orderNumber: '2025011900040003',
    status: 'pending_receipt',
    totalPrice: 368,
    productName: '全家福酸汤宴',
    quantity: 1,
    customerName: '杨立新',
    phone: '9075',
    street: '观山东路 2 号 9 栋 301',
    createdAt: '2025-01-18 23:50:48',
    acceptTime: '2025-01-19 09:31:02',
    riderInfo: RIDERS.long,
    profitRate: 20,
  }),
  sample({
    id: '4',
    orderNumber: '2025011812050004',
    status: 'completed',
    totalPrice: 99,
    productName: '糟辣椒炒饭套餐',
    quantity: 1,
    customerName: '陈小满',
    phone: '7701',
    street: '诚信北路 81 号 3 栋 1502',
    createdAt: '2025-01-18 12:05:19',
    acceptTime: '2025-01-18 12:12:40',
    profitRate: 18,
  }),
  sample({
    id: '5',
    orderNumber: '2025011911420005',
    status: 'after_sale_refund',
    totalPrice: 199,
    productName: '手工糍粑年货装',
    quantity: 1,
    customerName: '郑文博',
    phone: '4418',
    street: '石林西路 6 号 7 栋 1801',
    createdAt: '2025-01-19 11:42:33',
    profitRate: 8,
  }),
  sample({
    id: '7',
    orderNumber: '2025012112300007',
    status: 'pending_shipment',
    totalPrice: 96,
    productName: '单人简餐 3 样',
    quantity: 4,
    customerName: '谢佳宁',
    phone: '2259',
    street: '兴筑西路 21 号 4 栋 907',
    createdAt: '2025-01-21 12:30:27',
    items: [
      { productName: '怪噜饭', unitPrice: 18, quantity: 2, profitRate: 10 },
      { productName: '丝娃娃拼盘', unitPrice: 28, quantity: 1, profitRate: 18 },
      { productName: '冰粉大桶', unitPrice: 32, quantity: 1, profitRate: 22 },
    ],
  }),
];

/** Orders that wait to be accepted, sorted from newest to oldest. */
export const INCOMING_ORDERS: (ShopOrder & { secondsLeft: number })[] = (
  [
    ['1', 'ORD202501211236001', 128, 2, '酸汤肥牛单人锅', '12:36:10', 300, '林晓', '6021', '八匹马路 3 号 1201'],
    ['2', 'ORD202501211234002', 258, 1, '酸汤鱼四人餐', '12:34:02', 180, '赵磊', '8130', '云潭南路 9 号 605'],
    ['3', 'ORD202501211233003', 89.5, 3, '恋爱豆腐果', '12:33:15', 120, '宋佳', '4477', '黔灵山路 57 号 2 单元'],
  ] as const
).map(([id, orderNumber, totalPrice, quantity, productName, time, secondsLeft, customerName, phone, street]) => ({
  ...sample({
    id,
    orderNumber,
    status: 'pending_shipment',
    totalPrice,
    productName,
    quantity,
    customerName,
    phone,
    street,
    createdAt: `2025-01-21 ${time}`,
    isPaid: false,
  }),
  secondsLeft,
}));
