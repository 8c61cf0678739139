/*
 * Describes merchant applications to the shared desk code: their kind and letters, the four server
 * calls, and how a record is divided into sections.
 */
import type {
  MerchantApplication,
  MerchantApplicationRecord,
  MerchantApplicationRow,
} from '../../../api/account/merchantApplication';
import { apiService } from '../../../api/ApiService';
import type { ApplicationDesk } from '../common/applicationDesk';
import { recordSections } from './summary';

export const merchantDesk: ApplicationDesk<MerchantApplicationRecord, MerchantApplicationRow, MerchantApplication> = {
  kind: 'merchant_apply',
  letters: 'MA',
  // Calling through `apiService` keeps `this` intact, which passing the bare method wouldn't.
  check: () => apiService.getMerchantApplyCheck(),
  list: (query) => apiService.getMerchantApplyList(query),
  detail: (id) => apiService.getMerchantApplyDetail(id),
  submit: (application) => apiService.submitMerchantApplication(application),
  sectionsOf: recordSections,
};
