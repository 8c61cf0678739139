import type { TalentOrderRow, TalentProductSpec } from '../../api/base/talentCampaigns';
import { readNumber, readText, trimmed, type Id } from '../../api/core/fields';
import { idIn, instantIn, numberIn, picturesIn, textIn } from './orderRow';

const STATUSES = ['pending_payment', 'ongoing', 'success', 'failed', 'cancelled'] as const;
/** Waits for its starter's payment, takes participants, is complete, did not fill in time, or was called off. */
export type GroupBuyStatus = (typeof STATUSES)[number];

/** A group that buys together, as screens read it. What the platform didn't tell is missing. */
export interface GroupBuyOrder {
  id: Id;
  /** By which others join; it goes along in what is shared. */
  shareUuid: string;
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
  /** Yuan */
  currentPrice: number;
  originalPrice: number;
  payAmount?: number;
  /** People that it takes, and those who are in, its starter included. */
  groupCount: number;
  participants: number;
  status: GroupBuyStatus;
  /** Of its starter: "pending", "paid", "expired", "cancelled" or a word that the app doesn't know. */
  paymentStatus?: string;
  paymentChannel?: string;
  payTxnSeqno?: string;
  cancelReason?: string;
  /** Instants in milliseconds */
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
  /** The signed-in user's own part in a group that they joined. */
  joinedAt?: number;
  participantId?: Id;
  participantPaymentStatus?: string;
}

const DELIVERY_STATUSES = ['none', 'pending_shipment', 'shipped'] as const;
type DeliveryStatus = (typeof DELIVERY_STATUSES)[number];

const UNPAID_WORDS = ['pending', 'unpaid', 'wait_pay'];

export function normalizeGroupBuyStatusFromApi(raw: unknown): GroupBuyStatus {
  const word = readText(raw).toLowerCase().replaceAll('-', '_');
  if (UNPAID_WORDS.includes(word)) return 'pending_payment';
  return STATUSES.find((status) => status === word) ?? 'ongoing';
}

export function groupBuyOrderFromApi(row: TalentOrderRow): GroupBuyOrder {
  const status = normalizeGroupBuyStatusFromApi(row.status ?? row.order_status);
  const delivery = readText(row.deliveryStatus ?? row.delivery_status);
  return {
    id: idIn(row.orderId ?? row.order_id ?? row.id) ?? 0,
    shareUuid: readText(row.shareUuid ?? row.share_uuid),
    productId: idIn(row.productId ?? row.product_id),
    title: readText(row.title),
    ...picturesIn(row.images, row.image ?? row.cover_image),
    description: textIn(row.description),
    detailContent: textIn(row.detailContent ?? row.detail_content),
    specLabel: textIn(row.specLabel ?? row.spec_label),
    specIndex: numberIn(row.specIndex ?? row.spec_index),
    productSpecs: row.productSpecs?.length ? row.productSpecs : undefined,
    currentPrice: readNumber(row.currentPrice ?? row.current_price) ?? 0,
    originalPrice: readNumber(row.originalPrice ?? row.original_price) ?? 0,
    payAmount: numberIn(row.payAmount ?? row.pay_amount),
    groupCount: readNumber(row.groupCount ?? row.group_count) ?? 0,
    participants: Math.max(1, readNumber(row.participants) ?? 1),
    status,
    paymentStatus: textIn(row.paymentStatus ?? row.payment_status) ?? IMPLIED_PAYMENT[status],
    paymentChannel: textIn(row.paymentChannel ?? row.payment_channel),
    payTxnSeqno: textIn(row.payTxnSeqno ?? row.pay_txn_seqno),
    cancelReason: textIn(row.cancelReason ?? row.cancel_reason),
    paymentDeadline: numberIn(row.paymentDeadline ?? row.payment_deadline),
    paidAt: numberIn(row.paidAt ?? row.paid_at),
    endTime: numberIn(row.endTime ?? row.end_time),
    createdAt: instantIn(row.createdAt ?? row.created_at),
    receiverName: textIn(row.receiverName ?? row.receiver_name),
    receiverPhone: textIn(row.receiverPhone ?? row.receiver_phone),
    receiverAddress: textIn(row.receiverAddress ?? row.receiver_address),
    deliveryStatus: DELIVERY_STATUSES.find((word) => word === delivery),
    trackingNo: wordIn(row.trackingNo ?? row.tracking_no),
    shippingCompany: wordIn(row.shippingCompany ?? row.shipping_company),
    shippedAt: instantIn(row.shippedAt ?? row.shipped_at),
    joinedAt: instantIn(row.joinedAt ?? row.joined_at),
    participantId: idIn(row.participantId ?? row.participant_id),
    participantPaymentStatus: wordIn(row.participantPaymentStatus ?? row.participant_payment_status),
  };
}

/** For those who joined it. Its starter may leave, and get their money back: the others go on. */
export function joinedGroupBuyFromApi(row: TalentOrderRow): GroupBuyOrder {
  const order = groupBuyOrderFromApi(row);
  return order.status === 'ongoing' ? { ...order, paymentStatus: IMPLIED_PAYMENT.ongoing } : order;
}

/** What was given may be empty: then the platform says that there is none. */
const wordIn = (value: unknown) => (value === undefined || value === null ? undefined : readText(value));

/** What a group's status says about its payment when the platform doesn't. */
const IMPLIED_PAYMENT: Partial<Record<GroupBuyStatus, string>> = { pending_payment: 'pending', ongoing: 'paid' };

/** How the starter's payment stands, whatever word the platform has for it. */
export function groupBuyEffectivePaymentStatus({ status, paymentStatus }: GroupBuyOrder): string | undefined {
  const word = trimmed(paymentStatus) || undefined;
  if (!holdsPart(word)) return word;
  if (status === 'pending_payment') return word === 'paid' ? word : 'pending';
  return status === 'ongoing' ? 'paid' : word;
}

/** The platform itself says that its starter's money is there: nothing is guessed from what it leaves out. */
export function groupBuyIsSurelyPaid(row: TalentOrderRow): boolean {
  const said = readText(row.paymentStatus ?? row.payment_status) || readText(row.status ?? row.order_status);
  return ['paid', 'ongoing', 'success'].includes(said.toLowerCase()) && !isGroupBuyClosed(groupBuyOrderFromApi(row));
}

/** Nobody can pay, join or share it any more. */
export const isGroupBuyClosed = (order: GroupBuyOrder): boolean =>
  order.status === 'failed' ||
  order.status === 'cancelled' ||
  (order.status !== 'success' && !holdsPart(order.paymentStatus));

/** Whether somebody with such a payment is in the group: whoever has left, or never paid, may join this or another one. */
export const holdsPart = (paymentStatus: unknown): boolean =>
  !['expired', 'cancelled', 'refunding', 'refunded'].includes(trimmed(paymentStatus));

/** It waits for its starter's money. */
export const isGroupBuyPayable = (order: GroupBuyOrder): boolean =>
  order.status === 'pending_payment' && groupBuyEffectivePaymentStatus(order) === 'pending';

/** How it stands once its payment counts, too: nobody reads "待支付" over what can't be paid. */
export function groupBuyStanding(order: GroupBuyOrder): GroupBuyStatus {
  const { status } = order;
  if (status !== 'failed' && isGroupBuyClosed(order)) return 'cancelled';
  return status === 'pending_payment' && !isGroupBuyPayable(order) ? 'ongoing' : status;
}

export const groupBuyHasReceiver = ({ receiverName, receiverPhone, receiverAddress }: GroupBuyOrder): boolean =>
  [receiverName, receiverPhone, receiverAddress].every((part) => trimmed(part) !== '');

/** Whether its starter may call it off, or leave it to the others. */
export const groupBuyPromoterCanCancelOrExit = (order: GroupBuyOrder): boolean =>
  isGroupBuyPayable(order) || (order.status === 'ongoing' && groupBuyEffectivePaymentStatus(order) === 'paid');

export const groupBuyPromoterCancelActionLabel = (order: GroupBuyOrder): '取消拼团' | '退出拼团' =>
  order.status === 'ongoing' && groupBuyEffectivePaymentStatus(order) === 'paid' && order.participants > 1
    ? '退出拼团'
    : '取消拼团';
