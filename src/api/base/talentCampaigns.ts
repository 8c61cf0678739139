import { toSearchText, type Id, type Numeric } from '../core/fields';

/** A product that talents start a group buy or a bargain on. Prices in yuan. */
export interface TalentProduct {
  id: Id;
  title: string;
  description?: string;
  /** HTML */
  detail_content?: string;
  cover_image: string;
  cover_images?: string[];
  specs?: TalentProductSpec[];
  price_from?: number | null;
  original_price: number;
  /** Group buys: the price in a group, and how many it takes. */
  group_price?: number;
  group_count?: number;
  /** Bargains: 0 goes down to free. */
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
  /** No limit when absent. */
  stock?: number | null;
}

/** What an order of either campaign may carry. Prices in yuan, instants in milliseconds or as a date. */
interface TalentOrderFields {
  orderId: Id;
  shareUuid: string;
  productId: Id;
  title: string;
  /** An address, or a list of them written as JSON */
  image: string;
  images: string[];
  description: string;
  /** HTML */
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

  /** Group buys */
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

  /** Bargains */
  targetPrice: Numeric;
  helpCount: Numeric;
  targetHelpHeads: Numeric;
  helpHeadSum: Numeric;
}

type SnakeCase<Name extends string> = Name extends `${infer First}${infer Rest}`
  ? `${First extends Lowercase<First> ? First : `_${Lowercase<First>}`}${SnakeCase<Rest>}`
  : Name;

/** An order as it comes: any field may be missing, null, or stand under its older snake-case name. */
export type TalentOrderRow = {
  [Name in keyof TalentOrderFields]?: TalentOrderFields[Name] | null;
} & {
  [Name in keyof TalentOrderFields as SnakeCase<Name>]?: TalentOrderFields[Name] | null;
} & { id?: Id | null; cover_image?: string | null; order_status?: string | null };

export interface ProductSearch {
  q?: string;
  keyword?: string;
}

export const productSearch = ({ q, keyword }: ProductSearch = {}) => ({ q: toSearchText(q ?? keyword) });

/** What a talent opens an order with. */
export const orderDraft = (product_id: Id, end_hours?: number, spec_index = 0) => ({
  product_id,
  spec_index,
  end_hours,
});
