import type { ConsumerAccount } from '../../api/account/profile';
import { apiService } from '../../api/ApiService';
import type { ApiResult } from '../../api/core/ApiResult';
import { store } from '../../store/store';
import { setConsumerAccount } from '../../store/user';
import { sessionState } from './session';

let latest = 0;

/** Loads coupons, diamonds and earnings anew; after a failure the last known ones stay. */
export async function refreshConsumerAccount(): Promise<ApiResult<ConsumerAccount>> {
  const { isLoggedIn, personKey } = sessionState();
  // The platform would refuse, which opens the sign-in again for somebody who is just leaving it.
  if (!isLoggedIn) return { success: false };
  const asked = ++latest;
  const result = await apiService.getConsumerAccount();
  const { success, data } = result;
  // An older answer must not cover a newer one, nor reach whoever signed in since.
  if (success && data && asked === latest && sessionState().personKey === personKey) {
    store.dispatch(setConsumerAccount(data));
  }
  return data ? result : { ...result, success: false, message: success ? undefined : result.message };
}
