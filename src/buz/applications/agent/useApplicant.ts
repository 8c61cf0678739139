import { apiService } from '../../../api/ApiService';
import { readText } from '../../../api/core/fields';
import { useScreenData } from '../../../hooks/useScreenData';
import type { Applicant } from './checks';

/**
 * Loads the applicant's verified name, phone number and ID number. The server refuses if the user hasn't completed
 * real-name authentication.
 */
export const useApplicant = () =>
  useScreenData<Applicant>(
    async () => {
      const { data, ...response } = await apiService.getAgentApplyBasicInfo();
      if (response.success && data) {
        const { name, phone, id_card } = data;
        return { ...response, data: { name: readText(name), phone: readText(phone), idCard: readText(id_card) } };
      }
      return { ...response, success: false, message: response.message || '请先完成实名认证' };
    },
    { sharedKey: 'agent applicant', whenEmpty: 'failed' },
  );
