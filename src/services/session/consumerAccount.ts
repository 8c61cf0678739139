import type { ConsumerAccount } from '../../api/account/profile';
import { apiService } from '../../api/ApiService';
import { meansEmptyList, type ApiResult } from '../../api/core/ApiResult';
import { store } from '../../store/store';
import { setConsumerAccount } from '../../store/user';
import { sessionState } from './session';

let latest = 0;

const EMPTY: ConsumerAccount = {
  coupon_balance: 0,
  diamond_balance: 0,
  vip_exp: 0,
  is_recommender: false,
  yesterday_earning: 0,
  month_earning: 0,
  total_earning: 0,
};

/**
 * Loads coupons, diamonds and earnings anew; after a failure the last known ones stay. The platform may have no account yet
 * for somebody new, who then has nothing, and is no talent.
 */
export async function refreshConsumerAccount(): Promise<ApiResult<ConsumerAccount>> {
  const { isLoggedIn, userKey } = sessionState();
  // The platform would refuse, which opens the sign-in again for somebody who is just leaving it.
  if (!isLoggedIn) return { success: false };
  const asked = ++latest;
  const result = await apiService.getConsumerAccount();
  const { success, data } = result;
  const isFirst = !store.getState().user.consumerAccount;
  const isNone = !data && (success || meansEmptyList(result)) && isFirst;
  const told = success && data ? data : isNone ? EMPTY : undefined;
  // An older answer must not cover a newer one, nor reach whoever signed in since. Until a newer one has come, it tells more
  // than nothing.
  const isNews = asked === latest || isFirst;
  if (told && isNews && sessionState().userKey === userKey) store.dispatch(setConsumerAccount(told));
  return data ? result : { ...result, success: false, message: success ? undefined : result.message };
}
