import { apiService } from '../../api/ApiService';
import { readText } from '../../api/core/fields';
import { useScreenData } from '../../hooks/useScreenData';

/** Who has the account, as the real-name authentication says; both are empty for people without one. */
export const useHolder = () =>
  useScreenData(
    async () => {
      const reply = await apiService.getRealnameIdCardForMerchant();
      // A refusal says that there is no record; silence says nothing.
      if (!reply.success && (reply.unanswered || reply.requiresLogin)) return reply;
      const { realName, idCard } = reply.data ?? {};
      return { success: true, data: { realName: readText(realName), idCard: readText(idCard) } };
    },
    { shared: 'account holder', none: 'failed' },
  );
