/*
 * Connects the general application code to the merchant endpoints of `apiService` and to the
 * sections that display a record.
 */
import type {
  MerchantApplication,
  MerchantApplicationRecord,
  MerchantApplicationRow,
} from '../../../api/account/merchantApplication';
import { apiService } from '../../../api/ApiService';
import type { ApplicationConfig } from '../common/applicationConfig';
import { getRecordSections } from './summary';

export const merchantApplicationConfig: ApplicationConfig<
  MerchantApplicationRecord,
  MerchantApplicationRow,
  MerchantApplication
> = {
  kind: 'merchant_apply',
  numberPrefix: 'MA',
  // The arrow functions keep `apiService` as the receiver and look up its method only when called.
  check: () => apiService.getMerchantApplyCheck(),
  list: (query) => apiService.getMerchantApplyList(query),
  detail: (id) => apiService.getMerchantApplyDetail(id),
  submit: (application) => apiService.submitMerchantApplication(application),
  getSections: getRecordSections,
};
