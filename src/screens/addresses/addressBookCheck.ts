import type { ShippingAddress } from '../../api/account/addresses';
import { apiService } from '../../api/ApiService';
import { readRows } from '../../api/core/fields';

export type LoadAddresses = typeof apiService.getAddresses;

/**
 * Returns the fields that an `ExactlyOnceAction` needs to change the address book. If no response arrives, `readState`
 * finds out from the addresses whether the change was saved.
 */
export const createAddressBookCheck = <Sought>(
  readState: (addresses: ShippingAddress[], action: Sought) => unknown,
) => ({
  whereToCheck: '收货地址',
  loadServerState: async (action: Sought, loadAddresses: LoadAddresses = apiService.getAddresses) => {
    const answer = await loadAddresses();
    return { ...answer, data: readState(readRows(answer.data), action) };
  },
  failureMessage: '请稍后重试',
});
