import { apiService } from '../../api/ApiService';
import { readText } from '../../api/core/fields';
import { useScreenData } from '../../hooks/useScreenData';

/** Who has the account, as the real-name authentication says; both are empty for people without one. */
export const useHolder = () =>
  useScreenData(
    async () => {
      const { data, ...reply } = await apiService.getRealnameIdCardForMerchant();
      const { realName, idCard } = data ?? {};
      return { ...reply, data: reply.success ? { realName: readText(realName), idCard: readText(idCard) } : undefined };
    },
    { sharedKey: 'account holder', whenEmpty: 'failed', whenRefused: { realName: '', idCard: '' } },
  );
