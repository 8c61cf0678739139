import type { LianlianAnswer, LianlianOrder } from '../../api/base/lianlian';
import { readText, trimmed, type Id } from '../../api/core/fields';
import type { MallOrderDraft } from '../../api/mall/merchantMall';
import { LIANLIAN_MCH_ID } from '../../config/settings';
import type { LianlianIpayDeviceInfo } from '../device/lianlianDevice';
import { twoDigits } from '../formats/clock';
import { formatTwoDecimals, roundToCents } from '../formats/money';
import { LianlianIpayCreateOrder } from '../payment/lianlianOrder';
import type { MiniProgramQuery } from '../payment/payMiniProgram';
import { parseWholeNumber, type TerminalCartItem } from './terminalGoods';

export interface Receiver {
  name: string;
  phone: string;
  address: string;
}

export type ReceiverSource = 'shop' | 'address';

export type PaymentWay = 'alipay' | 'wechat';

export interface TerminalPurchase {
  merchantId: Id;
  cartItems: TerminalCartItem[];
  receiver: Receiver;
  receiverSource: ReceiverSource;
}

const BIZ = 'merchant_mall_terminal_checkout';
const GOODS_CATEGORY = 'Lumora物料商城';
/** The payment provider closes an unpaid transaction after this time. */
export const PAY_EXPIRE_MINUTES = 30;

/**
 * Returns "ORD", the time in milliseconds and four random digits. The payment provider and the mall both identify the
 * purchase by this number.
 */
export const createOrderNumber = () => `ORD${Date.now()}${String(Math.floor(Math.random() * 10_000)).padStart(4, '0')}`;

const contentKeyOf = (lines: TerminalCartItem[]) =>
  JSON.stringify(lines.map(({ productId, skuId, quantity, price }) => [productId, skuId, quantity, price]));

/** Returns whether both lists have the same products, variants, quantities and prices. */
export const areSameItems = (one: TerminalCartItem[], other: TerminalCartItem[]): boolean =>
  contentKeyOf(one) === contentKeyOf(other);

/**
 * Whether both purchases have the same items, merchant and receiver. The second one can then use the payment link of
 * the first, as long as the link is valid.
 */
export const isSamePurchase = (one: TerminalPurchase, other: TerminalPurchase): boolean => {
  const [first, second] = [one, other].map(({ merchantId, receiver }) =>
    JSON.stringify([String(merchantId), receiver.name, receiver.phone, receiver.address]),
  );
  return first === second && areSameItems(one.cartItems, other.cartItems);
};

/** Whether both purchases contain the same product. Paying for both would buy it twice. */
export const haveCommonGoods = (one: TerminalPurchase, other: TerminalPurchase): boolean =>
  one.cartItems.some((line) =>
    other.cartItems.some(({ productId, skuId }) => productId === line.productId && skuId === line.skuId),
  );

/** Converts cart items to the items of an order. Returns undefined if a product or its variant has no numeric id. */
export function toOrderItems(cartItems: TerminalCartItem[]): MallOrderDraft['items'] {
  const items = cartItems.flatMap(({ productId, quantity, skuId }) => {
    const goods_id = parseWholeNumber(productId);
    const sku_id = parseWholeNumber(skuId);
    if (goods_id === undefined || (skuId !== undefined && sku_id === undefined)) return [];
    return { goods_id, quantity, ...(sku_id !== undefined && { sku_id }) };
  });
  return items.length === cartItems.length ? items : undefined;
}

/**
 * Builds the order that is sent to the mall after the payment. Call it before the payment: it returns undefined if the
 * items can't be ordered, and then the user must not pay.
 */
export function buildMallOrderIfValid(
  { merchantId, cartItems, receiver }: TerminalPurchase,
  orderNumber: string,
): MallOrderDraft | undefined {
  const items = toOrderItems(cartItems);
  const rows = cartItems.flatMap(({ cartItemId }) => cartItemId ?? []);
  if (!items?.length) return undefined;
  return {
    merchant_id: merchantId,
    receiver_name: receiver.name.trim(),
    receiver_phone: receiver.phone.trim(),
    receiver_address: receiver.address.trim(),
    order_no: orderNumber,
    ...(rows.length === cartItems.length ? { cart_item_ids: rows } : { items }),
    payment_method: 'alipay',
  };
}

const toCartLines = (cartItems: TerminalCartItem[]) =>
  cartItems.map(({ productId, name, quantity, price, specLabel, cartItemId }) => ({
    goods_id: productId,
    name,
    qty: quantity,
    price,
    spec_label: specLabel || undefined,
    cart_item_id: cartItemId,
  }));

interface CreatePayInput extends TerminalPurchase {
  payerUserId: Id;
  txnSeqno: string;
  calculatedTotalYuan: number;
  selectedPayment: PaymentWay;
  notifyUrl: string;
  device_info: LianlianIpayDeviceInfo;
}

/** Builds the request that creates the transaction at the payment provider. */
export const buildMerchantMallLianlianCreatePayParams = ({
  merchantId,
  payerUserId,
  txnSeqno,
  calculatedTotalYuan,
  selectedPayment,
  cartItems,
  receiver,
  receiverSource,
  notifyUrl,
  device_info,
}: CreatePayInput) => ({
  mch_id: LIANLIAN_MCH_ID,
  user_id: payerUserId,
  busi_type: '100001',
  txn_seqno: txnSeqno,
  txn_time: formatLianlianTxnTime(),
  order_amount: roundToCents(calculatedTotalYuan),
  order_info: `${GOODS_CATEGORY}-${txnSeqno}`,
  pay_expire: PAY_EXPIRE_MINUTES,
  notify_url: notifyUrl,
  risk_item: JSON.stringify({ user_info_mercht_userno: payerUserId }),
  extend_info: JSON.stringify({
    biz: BIZ,
    merchant_id: merchantId,
    txn_seqno_client: txnSeqno,
    receiver_source: receiverSource,
    payment_channel: selectedPayment,
    receiver_name: receiver.name.trim(),
    receiver_phone: receiver.phone.trim(),
    receiver_address: receiver.address.trim(),
    cart_lines: toCartLines(cartItems),
  }),
  device_info,
  pay_method_infos: [LianlianIpayCreateOrder.payMethodAlipayNative(formatTwoDecimals(calculatedTotalYuan))],
  goods_info: cartItems.map(({ productId, name, price, quantity, specLabel }) =>
    LianlianIpayCreateOrder.goodsLine({
      goods_category: GOODS_CATEGORY,
      goods_quantity: quantity,
      goods_price: price,
      goods_body: specLabel ? `${name}（${specLabel}）` : name,
      goods_id: productId,
      goods_name: name,
    }),
  ),
});

/** Returns the local time as 14 digits, such as "20260301123005". */
export const formatLianlianTxnTime = (date = new Date()): string =>
  [date.getFullYear(), date.getMonth() + 1, date.getDate(), date.getHours(), date.getMinutes(), date.getSeconds()]
    .map(twoDigits)
    .join('');

/**
 * Builds the payment details that are stored with the order, so that the mall's accounts can be compared with the
 * provider's.
 */
export const buildPaymentDetails = (
  { cartItems, receiverSource }: TerminalPurchase,
  {
    orderNumber,
    payer,
    created,
    paid,
  }: { orderNumber: string; payer: Id; created: LianlianAnswer; paid: LianlianOrder },
) => ({
  lianlian_txn_seqno: readText(paid.txn_seqno) || orderNumber,
  lianlian_platform_txno: readText(paid.platform_txno) || readText(created.platform_txno) || undefined,
  payer_user_uuid: payer,
  payment_snapshot: {
    biz: BIZ,
    txn_seqno_client: orderNumber,
    receiver_source: receiverSource,
    payer_user_uuid: payer,
    lianlian_create: created,
    lianlian_query_final: paid,
    alipay_client: { launch: 'alipay_native_deeplink', saId: '10000007' },
    cart_lines: toCartLines(cartItems),
  },
});

/** Escapes Chinese characters to save space: in a URL, "\u4f60" takes 8 characters, the character itself 9. */
const toAsciiJson = (value: unknown) =>
  JSON.stringify(value).replace(/[\u0080-\uffff]/g, (sign) => `\\u${sign.charCodeAt(0).toString(16).padStart(4, '0')}`);

/**
 * Fields that may be left out to shorten the URL, because WeChat limits its length. The product name is always needed:
 * it identifies the order later.
 */
export type OptionalItemField = 'image' | 'specLabel';

/** Builds the URL parameters for the checkout page of the WeChat mini-program. */
export const buildMiniProgramCheckoutQuery = (
  { cartItems, receiver, receiverSource }: TerminalPurchase,
  omittedFields: OptionalItemField[] = [],
): MiniProgramQuery =>
  new Map<string, string | number>([
    [
      'items',
      toAsciiJson(
        cartItems.map(({ id, productId, name, image, price, quantity, specLabel, skuId, cartItemId }) => ({
          id,
          productId,
          name,
          image: (!omittedFields.includes('image') && image) || undefined,
          price,
          quantity,
          specLabel: (!omittedFields.includes('specLabel') && specLabel) || undefined,
          skuId,
          cartItemId,
        })),
      ),
    ],
    [
      'receiver',
      toAsciiJson({
        receiver_name: trimmed(receiver.name),
        mobile: trimmed(receiver.phone),
        full_address: trimmed(receiver.address),
        source: receiverSource,
      }),
    ],
    ['from_app', 1],
    ['auto_wechat_pay', 1],
    ['return_to_app', 1],
  ]);
