import type {
  MerchantApplication,
  MerchantApplicationRecord,
  MerchantApplicationRow,
} from '../../../api/account/merchantApplication';
import { apiService } from '../../../api/ApiService';
import { useScreenData } from '../../../hooks/useScreenData';
import type { ApplicationDesk } from '../common/applicationDesk';
import { recordSections } from './summary';

export const merchantDesk: ApplicationDesk<MerchantApplicationRecord, MerchantApplicationRow, MerchantApplication> = {
  kind: 'merchant_apply',
  letters: 'MA',
  list: (query) => apiService.getMerchantApplyList(query),
  detail: (id) => apiService.getMerchantApplyDetail(id),
  submit: (application) => apiService.submitMerchantApplication(application),
  sectionsOf: recordSections,
};

/** Whether somebody may apply: not while an application of theirs is open, or has been approved. */
export const useApplyCheck = () =>
  useScreenData(
    async () => {
      const { data, ...answer } = await apiService.getMerchantApplyCheck();
      return { ...answer, data: { hasPendingOrApproved: data?.hasPendingOrApproved === true } };
    },
    { shared: 'merchant application check' },
  );
