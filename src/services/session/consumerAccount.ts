import { apiService } from '../../api/ApiService';
import { store } from '../../store/store';
import { setConsumerAccount } from '../../store/user';
import { sessionState } from './session';

let latest = 0;

/** Loads coupons, diamonds and earnings anew; after a failure the last known ones stay. */
export async function refreshConsumerAccount(): Promise<void> {
  const { isLoggedIn, userInfo } = sessionState();
  // The platform would refuse, which opens the sign-in again for somebody who is just leaving it.
  if (!isLoggedIn) return;
  const asked = ++latest;
  const { success, data } = await apiService.getConsumerAccount();
  // An older answer must not cover a newer one, nor reach whoever signed in since.
  if (success && data && asked === latest && sessionState().userInfo?.phone === userInfo?.phone) {
    store.dispatch(setConsumerAccount(data));
  }
}
