import type { ApiResult } from '../../api/core/ApiResult';
import { readNumber, readRows, readText, type Id } from '../../api/core/fields';
import { getMerchantMallOrders, type TerminalOrder } from '../../api/mall/merchantMall';
import { toDay } from '../formats/calendar';
import { timeOfDay, twoDigits } from '../formats/clock';
import { parseToDate } from '../formats/displayDate';
import { loadAllPages } from '../loadAllPages';

export interface OrderedItem {
  name: string;
  image: unknown;
  price: number | null;
  quantity: number;
}

export type ReadOrder = ReturnType<typeof readTerminalOrder>;

/** An order of the mall, which names its fields in camel or in snake case. */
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

/** 2026/03/01 12:30:05, by the phone's clock; what is no time is shown as it came, and nothing as "—". */
export function formatDateTime(value: unknown): string {
  const text = readText(value);
  if (!text || value === 0) return '—';
  const date = typeof value === 'number' ? new Date(value) : parseToDate(value);
  if (!date) return text;
  return `${toDay(date).replaceAll('-', '/')} ${timeOfDay(date)}:${twoDigits(date.getSeconds())}`;
}

const PAYMENT_METHODS: Record<string, string> = {
  wechat: '微信支付',
  alipay: '支付宝',
  balance: '账户余额',
  bank: '银行卡支付',
};

/** `unknown` stands for ways that have no name here. */
export const getPaymentMethodName = (method: string, unknown: string): string => PAYMENT_METHODS[method] ?? unknown;

/** No money has come: the way to pay that it names was only chosen. */
export const isUnpaid = ({ status, paymentTime }: Pick<ReadOrder, 'status' | 'paymentTime'>): boolean =>
  status === 'pending' || (status === 'cancelled' && !paymentTime);

/** Money has come for it: an order may be there long before, and also when it was given up. */
export const provesPayment = ({ status }: Pick<ReadOrder, 'status'>): boolean =>
  status !== 'pending' && status !== 'cancelled';

const MOST_PAGES = 10;

/** All orders of a merchant, to find one among them that a payment has made. */
export async function ownMallOrders(merchant_id: Id): Promise<ApiResult<ReadOrder[]>> {
  const { rows, failure } = await loadAllPages(
    ({ page, page_size }) => getMerchantMallOrders({ merchant_id, page, pageSize: page_size }),
    { mostPages: MOST_PAGES },
  );
  return failure ? { ...failure, data: undefined } : { success: true, data: rows.map(readTerminalOrder) };
}
