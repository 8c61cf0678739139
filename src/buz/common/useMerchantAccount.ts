import { apiService } from '../../api/ApiService';
import { omitInvalidData } from '../../api/core/ApiResult';
import { readText } from '../../api/core/fields';
import { useScreenData } from '../../hooks/useScreenData';

/** The shop of whoever is signed in, brought up to date each time that the screen comes to the front. */
export const useMerchantAccount = () =>
  useScreenData(async () => omitInvalidData(await apiService.getMerchantAccount()), {
    sharedKey: 'merchant account',
    whenEmpty: 'failed',
  });

/** Whose shop it is. Whoever has just been let in has no id yet, and can neither buy nor sell. */
export function useMerchant() {
  const account = useMerchantAccount();
  const id = account.data?.merchant_id;
  return { account, merchantId: readText(id) === '0' ? undefined : id || undefined };
}
