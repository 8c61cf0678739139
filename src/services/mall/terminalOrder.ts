import type { ApiResult } from '../../api/core/ApiResult';
import { readNumber, readRows, readText, type Id } from '../../api/core/fields';
import { getMerchantMallOrders, type TerminalOrder } from '../../api/mall/merchantMall';
import { toDay } from '../formats/calendar';
import { formatTimeOfDay, twoDigits } from '../formats/clock';
import { parseToDate } from '../formats/displayDate';
import { loadAllPages } from '../loadAllPages';

export interface OrderedItem {
  name: string;
  image: unknown;
  price: number | null;
  quantity: number;
}

export type MallOrder = ReturnType<typeof readTerminalOrder>;

/** The mall may send each field in camelCase or snake_case. */
export function readTerminalOrder(order: TerminalOrder) {
  const text = (camel: string, snake: string) => readText(order[camel] ?? order[snake]);
  return {
    id: readText(order.id),
    status: readText(order.status),
    orderNumber: readText(order.orderNumber) || readText(order.order_no),
    lianlianTxnSeqno: text('lianlianTxnSeqno', 'lianlian_txn_seqno'),
    lianlianPlatformTxno: text('lianlianPlatformTxno', 'lianlian_platform_txno'),
    totalAmount: readNumber(order.totalAmount ?? order.total_amount) ?? 0,
    paymentMethod: readText(order.paymentMethod) || readText(order.payment_method),
    items: readRows(order.items as Record<string, unknown>[]).map(readItem),
    contactName: text('contactName', 'receiver_name'),
    contactPhone: text('contactPhone', 'receiver_phone'),
    contactAddress: text('contactAddress', 'receiver_address'),
    createdAt: text('createdAt', 'created_at'),
    paymentTime: order.paymentTime ?? order.payment_time,
    shipmentTime: order.shipmentTime ?? order.shipment_time,
    logisticsCompany: text('logisticsCompany', 'logistics_company'),
    logisticsCompanyCode: text('logisticsCompanyCode', 'logistics_company_code'),
    trackingNo: text('trackingNo', 'tracking_no'),
  };
}

const readItem = ({ name, image, image_url, price, quantity }: Record<string, unknown>): OrderedItem => ({
  name: readText(name),
  image: image ?? image_url,
  price: readNumber(price),
  quantity: readNumber(quantity) ?? 1,
});

/**
 * Returns a local time such as "2026/03/01 12:30:05". A text that is no date is returned unchanged, an empty value as
 * "—".
 */
export function formatDateTime(value: unknown): string {
  const text = readText(value);
  if (!text || value === 0) return '—';
  const date = typeof value === 'number' ? new Date(value) : parseToDate(value);
  if (!date) return text;
  return `${toDay(date).replaceAll('-', '/')} ${formatTimeOfDay(date)}:${twoDigits(date.getSeconds())}`;
}

const PAYMENT_METHODS: Record<string, string> = {
  wechat: '微信支付',
  alipay: '支付宝',
  balance: '账户余额',
  bank: '银行卡支付',
};

export const getPaymentMethodName = (method: string, fallback: string): string => PAYMENT_METHODS[method] ?? fallback;

/** Whether an order wasn't paid. An unpaid order may still have a payment method: the one that the user chose. */
export const isUnpaid = ({ status, paymentTime }: Pick<MallOrder, 'status' | 'paymentTime'>): boolean =>
  status === 'pending' || (status === 'cancelled' && !paymentTime);

/**
 * Whether the status proves a payment. The existence of an order doesn't: it may be created before the payment, and
 * stay after the user has cancelled the payment.
 */
export const hasPaidStatus = ({ status }: Pick<MallOrder, 'status'>): boolean =>
  status !== 'pending' && status !== 'cancelled';

const MAX_PAGES = 10;

/** Loads all orders of a merchant, to find the one that belongs to a payment. */
export async function loadMallOrders(merchant_id: Id): Promise<ApiResult<MallOrder[]>> {
  const { rows, failure } = await loadAllPages(
    ({ page, page_size }) => getMerchantMallOrders({ merchant_id, page, pageSize: page_size }),
    { maxPages: MAX_PAGES },
  );
  return failure ? { ...failure, data: undefined } : { success: true, data: rows.map(readTerminalOrder) };
}
