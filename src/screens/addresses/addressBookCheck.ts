import type { ShippingAddress } from '../../api/account/addresses';
import { apiService } from '../../api/ApiService';
import { readRows } from '../../api/core/fields';

export type LoadAddresses = typeof apiService.getAddresses;

/**
 * Returns the part that all actions on the address book share.
 *
 * If a response is lost, the app loads the addresses again to find out whether the change was saved. `readState` picks
 * the data that shows this, such as the ids of matching addresses.
 */
export const createAddressActionOptions = <Sought>(
  readState: (addresses: ShippingAddress[], action: Sought) => unknown,
) => ({
  whereToCheck: '收货地址',
  loadServerState: async (action: Sought, loadAddresses: LoadAddresses = apiService.getAddresses) => {
    const response = await loadAddresses();
    return { ...response, data: readState(readRows(response.data), action) };
  },
  failureMessage: '请稍后重试',
});
