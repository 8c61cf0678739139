/*
 * Lists, creates, changes and deletes the user's shipping addresses, and picks the default one,
 * each with a single request under `/user/addresses`.
 */
import type { Flag, Id } from '../core/fields';
import { pathSegment } from '../core/path';
import type { Request } from '../core/request';

export interface ShippingAddress {
  id: number;
  receiver_name: string;
  mobile: string;
  province: string;
  city: string;
  district: string;
  detail_address: string;
  is_default: Flag;
  /** GCJ-02 coordinates. Null if the address was never placed on the map. */
  latitude: number | null;
  longitude: number | null;
}

/**
 * Has no `id`, because a new address doesn't have one yet and an update carries it in the path.
 * All other fields are required, so an update sends the whole address too.
 */
export interface ShippingAddressDraft extends Omit<ShippingAddress, 'id'> {
  /**
   * Replaces `Flag`, so that a draft can hold only a number here.
   */
  is_default: number;
}

export const addressesApi = (request: Request) => ({
  getAddresses: () => request<ShippingAddress[]>('/user/addresses', { method: 'GET', defaultData: [] }),

  createAddress: (address: ShippingAddressDraft) => request('/user/addresses', { method: 'POST', data: address }),

  updateAddress: (id: Id, address: ShippingAddressDraft) =>
    request(`/user/addresses/${pathSegment(id)}`, { method: 'PUT', data: address }),

  deleteAddress: (id: Id) => request(`/user/addresses/${pathSegment(id)}`, { method: 'DELETE' }),

  setDefaultAddress: (id: Id) => request(`/user/addresses/${pathSegment(id)}/set-default`, { method: 'PUT' }),
});
