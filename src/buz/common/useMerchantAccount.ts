import { apiService } from '../../api/ApiService';
import { omitInvalidData } from '../../api/core/ApiResult';
import { readText } from '../../api/core/fields';
import { useScreenData } from '../../hooks/useScreenData';

/** Loads the user's shop, and reloads it each time the screen becomes visible. */
export const useMerchantAccount = () =>
  useScreenData(async () => omitInvalidData(await apiService.getMerchantAccount()), {
    sharedKey: 'merchant account',
    whenEmpty: 'failed',
  });

/**
 * Returns the user's shop and its id. A merchant who was only just approved has no id yet, and can neither buy nor
 * sell: `merchantId` is undefined then.
 */
export function useMerchant() {
  const account = useMerchantAccount();
  const id = account.data?.merchant_id;
  return { account, merchantId: readText(id) === '0' ? undefined : id || undefined };
}
