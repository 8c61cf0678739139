import { apiService } from '../../api/ApiService';
import { withRecord } from '../../api/core/ApiResult';
import { useScreenData } from '../../hooks/useScreenData';

/** The shop of whoever is signed in, brought up to date each time that the screen comes to the front. */
export const useMerchantAccount = () =>
  useScreenData(async () => withRecord(await apiService.getMerchantAccount()), { shared: 'merchant account' });
