import { apiService } from '../../api/ApiService';
import { readText } from '../../api/core/fields';
import { useScreenData } from '../../hooks/useScreenData';

/**
 * Loads the name and ID number of the account's holder from the user's real-name authentication. Both are empty if the
 * user has none.
 */
export const useVerifiedIdentity = () =>
  useScreenData(
    async () => {
      const { data, ...response } = await apiService.getRealnameIdCardForMerchant();
      const { realName, idCard } = data ?? {};
      return {
        ...response,
        data: response.success ? { realName: readText(realName), idCard: readText(idCard) } : undefined,
      };
    },
    { sharedKey: 'account holder', whenEmpty: 'failed', whenRefused: { realName: '', idCard: '' } },
  );
