import type { TalentOrderRow, TalentProductSpec } from '../../api/base/talentCampaigns';
import { readNumber, readText, trimmed, type Id } from '../../api/core/fields';
import {
  readOptionalNumber,
  readOptionalText,
  readOrderImages,
  readPositiveId,
  readTimestamp,
} from './readOrderFields';

const STATUSES = ['pending_payment', 'ongoing', 'success', 'failed', 'cancelled'] as const;
/**
 * `pending_payment`: the user who started the group hasn't paid yet. `ongoing`: others can join the group. `success`:
 * the group is complete. `failed`: the group wasn't complete in time.
 */
export type GroupBuyStatus = (typeof STATUSES)[number];

/**
 * A group buy (拼团): several users buy a product together at a lower price. A missing field was not sent by the server.
 */
export interface GroupBuyOrder {
  id: Id;
  /** Identifies the group in shared links, so that others can join it. */
  shareUuid: string;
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
  /** All prices are in yuan. */
  currentPrice: number;
  originalPrice: number;
  payAmount?: number;
  /**
   * The number of users that the group needs. `participants` is the number of users who have joined, including the one
   * who started it.
   */
  groupCount: number;
  participants: number;
  status: GroupBuyStatus;
  /**
   * The payment of the user who started the group: "pending", "paid", "expired" or "cancelled". The server may also
   * send other values.
   */
  paymentStatus?: string;
  paymentChannel?: string;
  payTxnSeqno?: string;
  cancelReason?: string;
  /** This timestamp and the following ones are in milliseconds. */
  paymentDeadline?: number;
  paidAt?: number;
  endTime?: number;
  createdAt?: number;
  receiverName?: string;
  receiverPhone?: string;
  receiverAddress?: string;
  deliveryStatus?: DeliveryStatus;
  trackingNo?: string;
  shippingCompany?: string;
  shippedAt?: number;
  /** This field and the following ones are only set if the signed-in user joined a group of another user. */
  joinedAt?: number;
  participantId?: Id;
  participantPaymentStatus?: string;
}

const DELIVERY_STATUSES = ['none', 'pending_shipment', 'shipped'] as const;
type DeliveryStatus = (typeof DELIVERY_STATUSES)[number];

const UNPAID_STATUSES = ['pending', 'unpaid', 'wait_pay'];

/** Converts a status from the server. An unknown status counts as `ongoing`. */
export function normalizeGroupBuyStatusFromApi(raw: unknown): GroupBuyStatus {
  const word = readText(raw).toLowerCase().replaceAll('-', '_');
  if (UNPAID_STATUSES.includes(word)) return 'pending_payment';
  return STATUSES.find((status) => status === word) ?? 'ongoing';
}

export function groupBuyOrderFromApi(row: TalentOrderRow): GroupBuyOrder {
  const status = normalizeGroupBuyStatusFromApi(row.status ?? row.order_status);
  const delivery = readText(row.deliveryStatus ?? row.delivery_status);
  return {
    id: readPositiveId(row.orderId ?? row.order_id ?? row.id) ?? 0,
    shareUuid: readText(row.shareUuid ?? row.share_uuid),
    productId: readPositiveId(row.productId ?? row.product_id),
    title: readText(row.title),
    ...readOrderImages(row.images, row.image ?? row.cover_image),
    description: readOptionalText(row.description),
    detailContent: readOptionalText(row.detailContent ?? row.detail_content),
    specLabel: readOptionalText(row.specLabel ?? row.spec_label),
    specIndex: readOptionalNumber(row.specIndex ?? row.spec_index),
    productSpecs: row.productSpecs?.length ? row.productSpecs : undefined,
    currentPrice: readNumber(row.currentPrice ?? row.current_price) ?? 0,
    originalPrice: readNumber(row.originalPrice ?? row.original_price) ?? 0,
    payAmount: readOptionalNumber(row.payAmount ?? row.pay_amount),
    groupCount: readNumber(row.groupCount ?? row.group_count) ?? 0,
    participants: Math.max(1, readNumber(row.participants) ?? 1),
    status,
    paymentStatus: readOptionalText(row.paymentStatus ?? row.payment_status) ?? IMPLIED_PAYMENT_STATUS[status],
    paymentChannel: readOptionalText(row.paymentChannel ?? row.payment_channel),
    payTxnSeqno: readOptionalText(row.payTxnSeqno ?? row.pay_txn_seqno),
    cancelReason: readOptionalText(row.cancelReason ?? row.cancel_reason),
    paymentDeadline: readOptionalNumber(row.paymentDeadline ?? row.payment_deadline),
    paidAt: readOptionalNumber(row.paidAt ?? row.paid_at),
    endTime: readOptionalNumber(row.endTime ?? row.end_time),
    createdAt: readTimestamp(row.createdAt ?? row.created_at),
    receiverName: readOptionalText(row.receiverName ?? row.receiver_name),
    receiverPhone: readOptionalText(row.receiverPhone ?? row.receiver_phone),
    receiverAddress: readOptionalText(row.receiverAddress ?? row.receiver_address),
    deliveryStatus: DELIVERY_STATUSES.find((word) => word === delivery),
    trackingNo: readTextIfSent(row.trackingNo ?? row.tracking_no),
    shippingCompany: readTextIfSent(row.shippingCompany ?? row.shipping_company),
    shippedAt: readTimestamp(row.shippedAt ?? row.shipped_at),
    joinedAt: readTimestamp(row.joinedAt ?? row.joined_at),
    participantId: readPositiveId(row.participantId ?? row.participant_id),
    participantPaymentStatus: readTextIfSent(row.participantPaymentStatus ?? row.participant_payment_status),
  };
}

/**
 * Reads a group that the user has joined. The group continues for its members even if the user who started it leaves
 * and gets a refund. So a running group always counts as paid here.
 */
export function joinedGroupBuyFromApi(row: TalentOrderRow): GroupBuyOrder {
  const order = groupBuyOrderFromApi(row);
  return order.status === 'ongoing' ? { ...order, paymentStatus: IMPLIED_PAYMENT_STATUS.ongoing } : order;
}

/** Returns undefined only if the server sent nothing. An empty text means that there is no value. */
const readTextIfSent = (value: unknown) => (value === undefined || value === null ? undefined : readText(value));

/** The payment status that follows from the status of a group. Used if the server sends no payment status. */
const IMPLIED_PAYMENT_STATUS: Partial<Record<GroupBuyStatus, string>> = { pending_payment: 'pending', ongoing: 'paid' };

/**
 * Returns the payment status of the user who started the group. If the server's value doesn't fit the status of the
 * group, returns the value that does.
 */
export function groupBuyEffectivePaymentStatus({ status, paymentStatus }: GroupBuyOrder): string | undefined {
  const word = trimmed(paymentStatus) || undefined;
  if (!hasPlaceInGroup(word)) return word;
  if (status === 'pending_payment') return word === 'paid' ? word : 'pending';
  return status === 'ongoing' ? 'paid' : word;
}

/**
 * Whether the server itself reports that the group is paid. `groupBuyOrderFromApi` assumes a payment status if the
 * server sends none, so this function reads the original row.
 */
export function isGroupBuyConfirmedPaid(row: TalentOrderRow): boolean {
  const serverStatus = readText(row.paymentStatus ?? row.payment_status) || readText(row.status ?? row.order_status);
  return (
    ['paid', 'ongoing', 'success'].includes(serverStatus.toLowerCase()) && !isGroupBuyClosed(groupBuyOrderFromApi(row))
  );
}

/** Whether nobody can pay for, join or share the group any more. */
export const isGroupBuyClosed = (order: GroupBuyOrder): boolean =>
  order.status === 'failed' ||
  order.status === 'cancelled' ||
  (order.status !== 'success' && !hasPlaceInGroup(order.paymentStatus));

/**
 * Whether a user with this payment status has a place in the group. A user who left or never paid may join a group
 * again.
 */
export const hasPlaceInGroup = (paymentStatus: unknown): boolean =>
  !['expired', 'cancelled', 'refunding', 'refunded'].includes(trimmed(paymentStatus));

/** Whether the user who started the group still has to pay. */
export const canStarterPayGroupBuy = (order: GroupBuyOrder): boolean =>
  order.status === 'pending_payment' && groupBuyEffectivePaymentStatus(order) === 'pending';

/**
 * Returns the status to show to the user, which also depends on the payment. "待支付" (to be paid) must not appear if the
 * order can't be paid any more.
 */
export function getGroupBuyDisplayStatus(order: GroupBuyOrder): GroupBuyStatus {
  const { status } = order;
  if (status !== 'failed' && isGroupBuyClosed(order)) return 'cancelled';
  return status === 'pending_payment' && !canStarterPayGroupBuy(order) ? 'ongoing' : status;
}

export const groupBuyHasReceiver = ({ receiverName, receiverPhone, receiverAddress }: GroupBuyOrder): boolean =>
  [receiverName, receiverPhone, receiverAddress].every((part) => trimmed(part) !== '');

/**
 * Whether the user who started the group can cancel or leave it. If they leave, the group continues for the other
 * members.
 */
export const groupBuyPromoterCanCancelOrExit = (order: GroupBuyOrder): boolean =>
  canStarterPayGroupBuy(order) || (order.status === 'ongoing' && groupBuyEffectivePaymentStatus(order) === 'paid');

/** Returns 退出拼团 (leave the group) if others have joined a paid group, otherwise 取消拼团 (cancel the group). */
export const groupBuyPromoterCancelActionLabel = (order: GroupBuyOrder): '取消拼团' | '退出拼团' =>
  order.status === 'ongoing' && groupBuyEffectivePaymentStatus(order) === 'paid' && order.participants > 1
    ? '退出拼团'
    : '取消拼团';
