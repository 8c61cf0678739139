import { toSearchText, type Id, type Numeric } from '../core/fields';

/** A product for group buys (拼团) or bargains (砍一刀). All prices are in yuan. */
export interface TalentProduct {
  id: Id;
  title: string;
  description?: string;
  /** As HTML. */
  detail_content?: string;
  cover_image: string;
  cover_images?: string[];
  specs?: TalentProductSpec[];
  price_from?: number | null;
  original_price: number;
  /** Only set for group buys: the price for each user, and the number of users that a group needs. */
  group_price?: number;
  group_count?: number;
  /** Only set for bargains. If the target price is 0, the product can become free. */
  target_price?: number;
  target_help_heads?: number | null;
  end_hours?: number;
  max_active_per_promoter?: number;
  sort_order?: number;
}

export interface TalentProductSpec {
  name: string;
  group_price?: number;
  target_price?: number;
  original_price: number;
  /** Missing if the stock is unlimited. */
  stock?: number | null;
}

/** The fields of a group buy or a bargain. Prices are in yuan. Times are in milliseconds or dates as text. */
interface TalentOrderFields {
  orderId: Id;
  shareUuid: string;
  productId: Id;
  title: string;
  /** The URL of an image, or several URLs as JSON text. */
  image: string;
  images: string[];
  description: string;
  /** As HTML. */
  detailContent: string;
  specLabel: string;
  specIndex: Numeric;
  productSpecs: TalentProductSpec[];
  currentPrice: Numeric;
  originalPrice: Numeric;
  status: string;
  paymentStatus: string;
  paymentChannel: string;
  payAmount: Numeric;
  paymentDeadline: Numeric;
  paidAt: Numeric;
  payTxnSeqno: string;
  cancelReason: string;
  endTime: Numeric;
  createdAt: Numeric;

  /** The following fields are only set for group buys. */
  groupCount: Numeric;
  participants: Numeric;
  receiverName: string;
  receiverPhone: string;
  receiverAddress: string;
  deliveryStatus: string;
  trackingNo: string;
  shippingCompany: string;
  shippedAt: Numeric;
  joinedAt: Numeric;
  participantId: Id;
  participantPaymentStatus: string;

  /** The following fields are only set for bargains. */
  targetPrice: Numeric;
  helpCount: Numeric;
  targetHelpHeads: Numeric;
  helpHeadSum: Numeric;
}

type SnakeCase<Name extends string> = Name extends `${infer First}${infer Rest}`
  ? `${First extends Lowercase<First> ? First : `_${Lowercase<First>}`}${SnakeCase<Rest>}`
  : Name;

/** An order as the server sends it. Any field may be missing or null, or may have its older name in snake case. */
export type TalentOrderRow = {
  [Name in keyof TalentOrderFields]?: TalentOrderFields[Name] | null;
} & {
  [Name in keyof TalentOrderFields as SnakeCase<Name>]?: TalentOrderFields[Name] | null;
} & { id?: Id | null; cover_image?: string | null; order_status?: string | null };

export interface ProductSearch {
  q?: string;
  keyword?: string;
}

export const toProductSearchParams = ({ q, keyword }: ProductSearch = {}) => ({ q: toSearchText(q ?? keyword) });

/** Returns the data that the server needs to start a group buy or a bargain. */
export const createOrderBody = (product_id: Id, end_hours?: number, spec_index = 0) => ({
  product_id,
  spec_index,
  end_hours,
});
