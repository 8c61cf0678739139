import type { ConsumerAccount } from '../../api/account/profile';
import { apiService } from '../../api/ApiService';
import { meansEmptyList, type ApiResult } from '../../api/core/ApiResult';
import { store } from '../../store/store';
import { setConsumerAccount } from '../../store/user';
import { sessionState } from './session';

let latestRequest = 0;

const EMPTY_ACCOUNT: ConsumerAccount = {
  coupon_balance: 0,
  diamond_balance: 0,
  vip_exp: 0,
  is_recommender: false,
  yesterday_earning: 0,
  month_earning: 0,
  total_earning: 0,
};

/**
 * Loads the user's coupons, diamonds and earnings. If the request fails, the known values stay.
 *
 * The server may have no account yet for a new user: all values are then 0.
 */
export async function refreshConsumerAccount(): Promise<ApiResult<ConsumerAccount>> {
  const { isLoggedIn, userKey } = sessionState();
  // The server would reject the request. The app would then open the sign-in screen again, which the user may just be
  // leaving.
  if (!isLoggedIn) return { success: false };
  const requestNumber = ++latestRequest;
  const result = await apiService.getConsumerAccount();
  const { success, data } = result;
  const isFirst = !store.getState().user.consumerAccount;
  const hasNoAccount = !data && (success || meansEmptyList(result)) && isFirst;
  const account = success && data ? data : hasNoAccount ? EMPTY_ACCOUNT : undefined;
  // Ignore a response that is older than the newest request, or for a previous user. While no account is known yet, an
  // older response is better than none.
  const isNewest = requestNumber === latestRequest || isFirst;
  if (account && isNewest && sessionState().userKey === userKey) store.dispatch(setConsumerAccount(account));
  return data ? result : { ...result, success: false, message: success ? undefined : result.message };
}
