import type { TalentOrderRow, TalentProductSpec } from '../../api/base/talentCampaigns';
import { readNumber, readText, trimmed, type Id, type Numeric } from '../../api/core/fields';
import {
  readOptionalNumber,
  readOptionalText,
  readOrderImages,
  readPositiveId,
  readTimestamp,
} from './readOrderFields';

/**
 * A bargain (砍一刀): friends help the user to lower the price of a product. Fields of type `Numeric` may contain text, so
 * read them with `readNumber`.
 */
export interface CutOneOrder {
  id: Id;
  /** Identifies the bargain in shared links, so that friends can help. */
  shareUuid?: string;
  productId?: Id;
  title: string;
  image: string;
  images?: string[];
  description?: string;
  /** As HTML. */
  detailContent?: string;
  specLabel?: string;
  specIndex?: number;
  productSpecs?: TalentProductSpec[];
  /** In yuan. If the target price is 0, the product can become free. */
  targetPrice?: Numeric | null;
  currentPrice?: Numeric | null;
  originalPrice?: Numeric | null;
  payAmount?: number;
  helpCount?: Numeric | null;
  /**
   * The bargain succeeds for certain when `helpHeadSum` reaches this number. The help of one friend may count as
   * several heads (人头). Either both fields are set, or neither.
   */
  targetHelpHeads?: number;
  helpHeadSum?: number;
  /** "ongoing", "success", "expired" or "cancelled". The server may also send other values. */
  status: string;
  paymentStatus?: string;
  paymentChannel?: string;
  cancelReason?: string;
  /** This timestamp and the following ones are in milliseconds. */
  paymentDeadline?: number;
  paidAt?: number;
  endTime?: number;
  createdAt?: number;
}

export function cutOneOrderFromApi(row: TalentOrderRow): CutOneOrder {
  const heads = readOptionalNumber(row.targetHelpHeads);
  const hasTarget = heads !== undefined && heads > 0;
  return {
    id: readPositiveId(row.orderId) ?? 0,
    shareUuid: readOptionalText(row.shareUuid),
    productId: readPositiveId(row.productId ?? row.product_id),
    title: readText(row.title),
    ...readOrderImages(row.images, row.image),
    description: readOptionalText(row.description),
    detailContent: readOptionalText(row.detailContent),
    specLabel: readOptionalText(row.specLabel),
    specIndex: readOptionalNumber(row.specIndex),
    productSpecs: row.productSpecs?.length ? row.productSpecs : undefined,
    targetPrice: row.targetPrice,
    currentPrice: row.currentPrice,
    originalPrice: row.originalPrice,
    payAmount: readOptionalNumber(row.payAmount),
    helpCount: row.helpCount,
    targetHelpHeads: hasTarget ? heads : undefined,
    helpHeadSum: hasTarget ? (readNumber(row.helpHeadSum) ?? 0) : undefined,
    status: readText(row.status),
    paymentStatus: readOptionalText(row.paymentStatus ?? row.payment_status),
    paymentChannel: readOptionalText(row.paymentChannel),
    cancelReason: readOptionalText(row.cancelReason),
    paymentDeadline: readOptionalNumber(row.paymentDeadline),
    paidAt: readOptionalNumber(row.paidAt),
    endTime: readOptionalNumber(row.endTime),
    createdAt: readTimestamp(row.createdAt ?? row.created_at),
  };
}

export const isCutOneClosed = ({ status }: CutOneOrder): boolean => status === 'expired' || status === 'cancelled';

/** Whether the user can cancel their bargain. This is impossible once it is closed, or completed and paid. */
export const canCancelCutOneItem = (order: CutOneOrder): boolean =>
  !isCutOneClosed(order) && !(order.status === 'success' && trimmed(order.paymentStatus) === 'paid');

/** Explains to the user why the help of some friends counts more than once. */
export const CUT_ONE_WEIGHTED_HEAD_POLICY_APP =
  '多数助力每次计 1 个加权人头。仅当对方为近期新注册、注册时推荐人已绑定为本活动发起人、且从未在任意砍一刀中帮砍过，才可能随机 2～3 人头（约 1% 为 5 人头超级暴击）。';
export const CUT_ONE_WEIGHTED_HEAD_POLICY_APP_SHORT =
  '高额人头/暴击：需好友近期新注册、已绑定您为推荐人、且从未帮他人砍过。';
