import type { ShippingAddress } from '../../api/account/addresses';
import { apiService } from '../../api/ApiService';
import { readRows } from '../../api/core/fields';

export type ReadBook = typeof apiService.getAddresses;

/** What a change of the address book is told by when no answer comes: by what `look` sees in the book itself. */
export const inAddressBook = <Sought>(look: (addresses: ShippingAddress[], sought: Sought) => unknown) => ({
  whereToCheck: '收货地址',
  loadServerState: async (sought: Sought, read: ReadBook = apiService.getAddresses) => {
    const answer = await read();
    return { ...answer, data: look(readRows(answer.data), sought) };
  },
  failureMessage: '请稍后重试',
});
