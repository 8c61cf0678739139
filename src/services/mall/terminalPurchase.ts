import type { LianlianAnswer, LianlianOrder } from '../../api/base/lianlian';
import { readText, trimmed, type Id } from '../../api/core/fields';
import type { MallOrderDraft } from '../../api/mall/merchantMall';
import { LIANLIAN_MCH_ID } from '../../config/settings';
import type { LianlianIpayDeviceInfo } from '../device/lianlianDevice';
import { twoDigits } from '../formats/clock';
import { roundToCents, twoDecimals } from '../formats/money';
import { LianlianIpayCreateOrder } from '../payment/lianlianOrder';
import type { MiniProgramQuery } from '../payment/payMiniProgram';
import { wholeNumber, type TerminalCartItem } from './terminalGoods';

export interface Receiver {
  name: string;
  phone: string;
  address: string;
}

export type ReceiverSource = 'shop' | 'address';

export type PaymentWay = 'alipay' | 'wechat';

/** What a merchant buys, and where it goes. */
export interface TerminalPurchase {
  merchantId: Id;
  cartItems: TerminalCartItem[];
  receiver: Receiver;
  receiverSource: ReceiverSource;
}

const BIZ = 'merchant_mall_terminal_checkout';
const GOODS_CATEGORY = 'Lumora物料商城';
/** So long the provider lets people pay for what was opened with it. */
export const PAY_EXPIRE_MINUTES = 30;

/** "ORD", the clock in milliseconds and four digits: the payment provider and the mall know the purchase by it. */
export const newOrderNumber = () => `ORD${Date.now()}${String(Math.floor(Math.random() * 10_000)).padStart(4, '0')}`;

const goodsIn = (lines: TerminalCartItem[]) =>
  JSON.stringify(lines.map(({ productId, skuId, quantity, price }) => [productId, skuId, quantity, price]));

/** The same goods, as many of each, for the same money. */
export const areSameLines = (one: TerminalCartItem[], other: TerminalCartItem[]): boolean =>
  goodsIn(one) === goodsIn(other);

/** Whoever pays for the same once more means the payment that is still open. */
export const isSamePurchase = (one: TerminalPurchase, other: TerminalPurchase): boolean => {
  const [first, second] = [one, other].map(({ merchantId, receiver }) =>
    JSON.stringify([String(merchantId), receiver.name, receiver.phone, receiver.address]),
  );
  return first === second && areSameLines(one.cartItems, other.cartItems);
};

/** Some of the goods are in both: paying for one would pay for them twice. */
export const shareGoods = (one: TerminalPurchase, other: TerminalPurchase): boolean =>
  one.cartItems.some((line) =>
    other.cartItems.some(({ productId, skuId }) => productId === line.productId && skuId === line.skuId),
  );

/** The goods by their numbers, as orders name them; undefined when one of them has none. */
export function orderedItems(cartItems: TerminalCartItem[]): MallOrderDraft['items'] {
  const items = cartItems.flatMap(({ productId, quantity, skuId }) => {
    const goods_id = wholeNumber(productId);
    const sku_id = wholeNumber(skuId);
    if (goods_id === undefined || (skuId !== undefined && sku_id === undefined)) return [];
    return { goods_id, quantity, ...(sku_id !== undefined && { sku_id }) };
  });
  return items.length === cartItems.length ? items : undefined;
}

/**
 * What the mall is to write down once the money is there. It is made before: undefined when one of the lines doesn't fit
 * in, so that nobody pays for what can't be ordered.
 */
export function buildMallOrder(
  { merchantId, cartItems, receiver }: TerminalPurchase,
  orderNumber: string,
): MallOrderDraft | undefined {
  const items = orderedItems(cartItems);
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

const cartLines = (cartItems: TerminalCartItem[]) =>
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

/** The order for the payment provider. */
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
    cart_lines: cartLines(cartItems),
  }),
  device_info,
  pay_method_infos: [LianlianIpayCreateOrder.payMethodAlipayNative(twoDecimals(calculatedTotalYuan))],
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

/** "20260301123005", by the phone's clock */
export const formatLianlianTxnTime = (date = new Date()): string =>
  [date.getFullYear(), date.getMonth() + 1, date.getDate(), date.getHours(), date.getMinutes(), date.getSeconds()]
    .map(twoDigits)
    .join('');

/** How the order was paid, for whoever has to compare the mall's books with the provider's. */
export const paymentFacts = (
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
    cart_lines: cartLines(cartItems),
  },
});

/** Chinese takes nine signs each in an address, and eight so. */
const asciiJson = (value: unknown) =>
  JSON.stringify(value).replace(/[\u0080-\uffff]/g, (sign) => `\\u${sign.charCodeAt(0).toString(16).padStart(4, '0')}`);

/** What the page can do without, since WeChat takes no long addresses. Orders are found by their names. */
export type LeftOut = 'image' | 'specLabel';

/** What the mini-program's page needs to show and take the order. */
export const buildTerminalMiniQuery = (
  { cartItems, receiver, receiverSource }: TerminalPurchase,
  without: LeftOut[] = [],
): MiniProgramQuery =>
  new Map<string, string | number>([
    [
      'items',
      asciiJson(
        cartItems.map(({ id, productId, name, image, price, quantity, specLabel, skuId, cartItemId }) => ({
          id,
          productId,
          name,
          image: (!without.includes('image') && image) || undefined,
          price,
          quantity,
          specLabel: (!without.includes('specLabel') && specLabel) || undefined,
          skuId,
          cartItemId,
        })),
      ),
    ],
    [
      'receiver',
      asciiJson({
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
