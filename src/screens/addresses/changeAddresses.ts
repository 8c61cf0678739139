import type { ShippingAddress } from '../../api/account/addresses';
import { apiService } from '../../api/ApiService';
import type { ApiResult } from '../../api/core/ApiResult';
import { readRows } from '../../api/core/fields';
import { settle } from '../../services/settle/settle';

/** Changes the address book. When no answer comes, the book itself tells whether it was done, by what `look` sees in it. */
export const changeAddresses = (
  what: string,
  send: () => Promise<ApiResult>,
  look: (addresses: ShippingAddress[]) => unknown,
) =>
  settle({
    what,
    where: '收货地址',
    send,
    trace: async () => {
      const answer = await apiService.getAddresses();
      return { ...answer, data: look(readRows(answer.data)) };
    },
    failed: '请稍后重试',
  });
