/*
 * Builds the group-buy part of the API from a `request` function that the caller passes in, and
 * keeps no state between calls. Each method only shapes a path, query or body, and returns what
 * `request` returns. A group has two payment paths, both with a create step followed by a confirm
 * step: the order's own payment is addressed by `order_id`, and a joining member's payment by
 * `participant_id`.
 */
import type { Rows } from '../core/ApiResult';
import { toPageParams, type Flag, type Id, type PageOptions } from '../core/fields';
import { pathSegment } from '../core/path';
import type { Request } from '../core/request';
import type { LianlianCreatedPayment } from './lianlian';
import {
  createOrderBody,
  toProductSearchParams,
  type ProductSearch,
  type TalentOrderRow,
  type TalentProduct,
} from './talentCampaigns';

export interface GroupBuyReceiver {
  receiver_name: string;
  receiver_phone: string;
  receiver_address: string;
}

/** The signed-in user's own part in a group buy. Times are in milliseconds. */
export interface GroupBuyParticipantRecord {
  /**
   * A join payment needs a participant's id, and the order's id doesn't replace it.
   */
  participantId: Id;
  paymentStatus?: string;
  joinPayAmount?: number;
  paidAt?: number;
  payTxnSeqno?: string;
  paymentChannel?: string;
  receiverName?: string;
  receiverPhone?: string;
  receiverAddress?: string;
  deliveryStatus?: string;
  trackingNo?: string;
  shippingCompany?: string;
  shippedAt?: number;
}

export interface GroupBuyRosterMember {
  /** "promoter" for the user who started the group. */
  role: string;
  /**
   * May be missing, so it can't serve as the only key of a row.
   */
  recordId?: Id;
  tag?: string;
  nameMasked: string;
  paymentStatus?: string;
  payAmount?: number;
  payTxnSeqno?: string;
  paidAt?: number;
}

/** All members of a group, with partly hidden names. */
export interface GroupBuyRoster {
  groupCount: number;
  participantCount: number;
  members: GroupBuyRosterMember[];
}

/** `paid` if the money has arrived, `failed` if the order was closed before the money arrived. */
export interface PaymentState {
  /**
   * Read both fields with `readFlag`: the texts "0" and "false" are truthy in JavaScript. If
   * neither reads as true, the response reports neither outcome, so don't treat a missing `paid`
   * as a failure.
   */
  paid?: Flag;
  failed?: Flag;
}

const ORDERS = '/api/public/talent-group-buy-orders';

export const talentGroupBuyApi = (request: Request) => ({
  getTalentGroupBuyProducts: (search?: ProductSearch) =>
    request<TalentProduct[]>('/api/public/talent-group-buy-products', {
      method: 'GET',
      defaultData: [],
      params: toProductSearchParams(search),
    }),

  // `endHours` and `specIndex` are both optional numbers, so the compiler doesn't notice if they
  // are swapped. To set only `specIndex`, pass undefined for `endHours`.
  createTalentGroupBuyOrder: (productId: Id, endHours?: number, specIndex?: number) =>
    request<TalentOrderRow>(ORDERS, { method: 'POST', data: createOrderBody(productId, endHours, specIndex) }),

  /** Returns the groups that the user has started. */
  getMyTalentGroupBuyOrders: (page?: PageOptions) =>
    request<Rows<TalentOrderRow>>(`${ORDERS}/my`, {
      method: 'GET',
      defaultData: { list: [] },
      params: toPageParams(page),
    }),

  /** Returns the groups of other users that the user has joined. */
  getMyJoinedTalentGroupBuyOrders: (page?: PageOptions) =>
    request<Rows<TalentOrderRow>>(`${ORDERS}/my-joined`, {
      method: 'GET',
      defaultData: { list: [] },
      params: toPageParams(page),
    }),

  getTalentGroupBuyOrderDetail: (order_id: Id) =>
    request<TalentOrderRow>(`${ORDERS}/detail`, { method: 'GET', params: { order_id } }),

  // The uuid becomes part of the path, so `pathSegment` has to escape it. The ids in the
  // neighbouring methods are sent as query parameters or in the body instead.
  getTalentGroupBuyOrderByShareUuid: (uuid: string) =>
    request<TalentOrderRow>(`${ORDERS}/by-uuid/${pathSegment(uuid)}`, { method: 'GET' }),

  // The result may be null, so check the record before you read its `participantId`.
  getTalentGroupBuyMyParticipant: (order_id: Id) =>
    request<GroupBuyParticipantRecord | null>(`${ORDERS}/participant/me`, { method: 'GET', params: { order_id } }),

  getTalentGroupBuyRoster: (order_id: Id, share_uuid: string) =>
    request<GroupBuyRoster>(`${ORDERS}/roster`, { method: 'GET', params: { order_id, share_uuid } }),

  // Keep the ids last, so that a field of the receiver can't overwrite them.
  joinTalentGroupBuyOrder: (uuid: string, receiver: GroupBuyReceiver) =>
    request(`${ORDERS}/join`, { method: 'POST', data: { ...receiver, uuid } }),

  // The spread copies every property of `receiver`, so an object with more fields than
  // `GroupBuyReceiver` sends those, too.
  updateTalentGroupBuyOrderReceiver: (order_id: Id, receiver: GroupBuyReceiver) =>
    request(`${ORDERS}/receiver`, { method: 'POST', data: { ...receiver, order_id } }),

  // An empty or null `miniProgram` becomes undefined, and JSON leaves out such a field. `raw` is
  // optional in the response, so check it before starting the payment.
  createTalentGroupBuyJoinPayOrder: (participant_id: Id, pay_channel: string, miniProgram?: unknown) =>
    request<{ raw?: LianlianCreatedPayment }>(`${ORDERS}/join/pay/create`, {
      method: 'POST',
      data: { participant_id, pay_channel, wechat_miniprogram: miniProgram || undefined },
    }),

  confirmTalentGroupBuyJoinPay: (participant_id: Id) =>
    request<PaymentState>(`${ORDERS}/join/pay/confirm`, { method: 'POST', data: { participant_id } }),

  createTalentGroupBuyPayOrder: (order_id: Id, pay_channel: string) =>
    request<{ raw?: LianlianCreatedPayment }>(`${ORDERS}/pay/create`, {
      method: 'POST',
      data: { order_id, pay_channel },
    }),

  confirmTalentGroupBuyPay: (order_id: Id) =>
    request<PaymentState>(`${ORDERS}/pay/confirm`, { method: 'POST', data: { order_id } }),

  cancelTalentGroupBuyOrder: (order_id: Id, reason?: string) =>
    request(`${ORDERS}/cancel`, { method: 'POST', data: { order_id, reason: reason || undefined } }),

  // Takes the order's id, not the participant's. The body is the same as for cancelling the whole
  // order, and only the path tells the two apart.
  cancelTalentGroupBuyParticipant: (order_id: Id, reason?: string) =>
    request(`${ORDERS}/participant/cancel`, { method: 'POST', data: { order_id, reason: reason || undefined } }),

  requestTalentGroupBuyRefund: (order_id: Id, role: string, reason?: string) =>
    request(`${ORDERS}/refund/request`, {
      method: 'POST',
      data: { order_id, role, reason: reason || undefined },
    }),
});
