import type { Rows } from '../core/ApiResult';
import { toPageParams, type Flag, type Id, type Numeric, type PageOptions } from '../core/fields';
import { pathSegment } from '../core/path';
import type { Request } from '../core/request';
import {
  createOrderBody,
  toProductSearchParams,
  type ProductSearch,
  type TalentOrderRow,
  type TalentProduct,
} from './talentCampaigns';

/** The help of one friend in a bargain. */
export interface CutOneHelpRecord {
  helperMask: string;
  helperAvatar?: string;
  /** In milliseconds, or a date as text. */
  createdAt: Numeric;
  /** In yuan. */
  cutAmount: Numeric;
  headWeight?: Numeric;
}

export type CutOneOrderDetail = TalentOrderRow & { helpList?: CutOneHelpRecord[] };

const ORDERS = '/api/public/talent-cut-one-orders';

export const talentBargainApi = (request: Request) => ({
  getTalentCutOneProducts: (search?: ProductSearch) =>
    request<TalentProduct[]>('/api/public/talent-cut-one-products', {
      method: 'GET',
      defaultData: [],
      params: toProductSearchParams(search),
    }),

  createTalentCutOneOrder: (productId: Id, endHours?: number, specIndex?: number) =>
    request<TalentOrderRow>(ORDERS, { method: 'POST', data: createOrderBody(productId, endHours, specIndex) }),

  getMyTalentCutOneOrders: (page?: PageOptions) =>
    request<Rows<TalentOrderRow>>(`${ORDERS}/my`, {
      method: 'GET',
      defaultData: { list: [] },
      params: toPageParams(page),
    }),

  getTalentCutOneOrderDetail: (order_id: Id) =>
    request<CutOneOrderDetail>(`${ORDERS}/detail`, { method: 'GET', params: { order_id } }),

  getTalentCutOneOrderByShareUuid: (uuid: string) =>
    request<CutOneOrderDetail>(`${ORDERS}/by-uuid/${pathSegment(uuid)}`, { method: 'GET' }),

  /**
   * Lowers the price of another user's bargain. `super_crit` means that this help counted as the help of five friends.
   */
  helpTalentCutOneOrder: (uuid: string) =>
    request<{ super_crit?: Flag }>(`${ORDERS}/help`, { method: 'POST', data: { uuid } }),

  createTalentCutOnePayOrder: (order_id: Id, pay_channel: string) =>
    request(`${ORDERS}/pay/create`, { method: 'POST', data: { order_id, pay_channel } }),

  confirmTalentCutOnePay: (order_id: Id) => request(`${ORDERS}/pay/confirm`, { method: 'POST', data: { order_id } }),

  cancelTalentCutOneOrder: (order_id: Id, reason?: string) =>
    request(`${ORDERS}/cancel`, { method: 'POST', data: { order_id, reason: reason || undefined } }),

  requestTalentCutOneRefund: (order_id: Id, reason?: string) =>
    request(`${ORDERS}/refund/request`, {
      method: 'POST',
      data: { order_id, reason: reason || undefined },
    }),
});
