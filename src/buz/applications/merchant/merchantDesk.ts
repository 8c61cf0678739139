import { apiService } from '../../../api/ApiService';
import type { ApplicationDesk } from '../common/sendApplication';

export const merchantDesk: ApplicationDesk = {
  what: 'apply as a merchant',
  list: (query) => apiService.getMerchantApplyList(query),
  detail: (id) => apiService.getMerchantApplyDetail(id),
};
