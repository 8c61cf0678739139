import type { TalentOrderRow, TalentProductSpec } from '../../api/base/talentCampaigns';
import { readNumber, readText, trimmed, type Id, type Numeric } from '../../api/core/fields';
import { idIn, instantIn, numberIn, picturesIn, textIn } from './orderRow';

/** A price that friends bring down, as screens read it. Numbers that may have come as text are read where they are used. */
export interface CutOneOrder {
  id: Id;
  /** By which friends help; it goes along in what is shared. */
  shareUuid?: string;
  productId?: Id;
  title: string;
  image: string;
  images?: string[];
  description?: string;
  /** HTML */
  detailContent?: string;
  specLabel?: string;
  specIndex?: number;
  productSpecs?: TalentProductSpec[];
  /** Yuan; a target of 0 goes down to free. */
  targetPrice?: Numeric | null;
  currentPrice?: Numeric | null;
  originalPrice?: Numeric | null;
  payAmount?: number;
  helpCount?: Numeric | null;
  /** Weighted heads that make it sure, and those gathered so far. Both or neither. */
  targetHelpHeads?: number;
  helpHeadSum?: number;
  /** "ongoing", "success", "expired", "cancelled" or a word that the app doesn't know */
  status: string;
  paymentStatus?: string;
  paymentChannel?: string;
  cancelReason?: string;
  /** Instants in milliseconds */
  paymentDeadline?: number;
  paidAt?: number;
  endTime?: number;
  createdAt?: number;
}

export function cutOneOrderFromApi(row: TalentOrderRow): CutOneOrder {
  const heads = numberIn(row.targetHelpHeads);
  const hasTarget = heads !== undefined && heads > 0;
  return {
    id: idIn(row.orderId) ?? 0,
    shareUuid: textIn(row.shareUuid),
    productId: idIn(row.productId ?? row.product_id),
    title: readText(row.title),
    ...picturesIn(row.images, row.image),
    description: textIn(row.description),
    detailContent: textIn(row.detailContent),
    specLabel: textIn(row.specLabel),
    specIndex: numberIn(row.specIndex),
    productSpecs: row.productSpecs?.length ? row.productSpecs : undefined,
    targetPrice: row.targetPrice,
    currentPrice: row.currentPrice,
    originalPrice: row.originalPrice,
    payAmount: numberIn(row.payAmount),
    helpCount: row.helpCount,
    targetHelpHeads: hasTarget ? heads : undefined,
    helpHeadSum: hasTarget ? (readNumber(row.helpHeadSum) ?? 0) : undefined,
    status: readText(row.status),
    paymentStatus: textIn(row.paymentStatus ?? row.payment_status),
    paymentChannel: textIn(row.paymentChannel),
    cancelReason: textIn(row.cancelReason),
    paymentDeadline: numberIn(row.paymentDeadline),
    paidAt: numberIn(row.paidAt),
    endTime: numberIn(row.endTime),
    createdAt: instantIn(row.createdAt ?? row.created_at),
  };
}

export const isCutOneClosed = ({ status }: CutOneOrder): boolean => status === 'expired' || status === 'cancelled';

/** Whether whoever started it may call it off. */
export const canCancelCutOneItem = (order: CutOneOrder): boolean =>
  !isCutOneClosed(order) && !(order.status === 'success' && trimmed(order.paymentStatus) === 'paid');

/** Why some friends count for more than one. */
export const CUT_ONE_WEIGHTED_HEAD_POLICY_APP =
  '多数助力每次计 1 个加权人头。仅当对方为近期新注册、注册时推荐人已绑定为本活动发起人、且从未在任意砍一刀中帮砍过，才可能随机 2～3 人头（约 1% 为 5 人头超级暴击）。';
export const CUT_ONE_WEIGHTED_HEAD_POLICY_APP_SHORT =
  '高额人头/暴击：需好友近期新注册、已绑定您为推荐人、且从未帮他人砍过。';
