import type { AgentApplication, AgentApplicationRecord } from '../../../api/account/agentApplication';
import { NO_EXPIRY } from '../common/documents/days';
import { toRequestBody, valuesFromRecord } from '../common/fields';
import type { RegionIds } from '../common/serviceRegions';
import { EMPTY, type AgentApplyForm } from './agentForm';
import { FIELDS } from './fields';

/**
 * Returns the request body for the server. The region's ids come separately, because old drafts contain only its name.
 */
export const buildApplicationBody = (form: AgentApplyForm, { cityId, districtId }: RegionIds): AgentApplication => ({
  ...toRequestBody(FIELDS, form),
  region_city_id: cityId,
  region_district_id: districtId,
});

/**
 * Turns a rejected application back into a form, so that the user can correct it. The email address has to be verified
 * again.
 */
export function formFromRecord(record: AgentApplicationRecord): AgentApplyForm {
  const values = valuesFromRecord(FIELDS, record);
  return {
    ...EMPTY,
    ...values,
    step: 1,
    businessLicenseValidTo: values.businessLicenseValidTo || NO_EXPIRY,
    legalIdValidTo: values.legalIdValidTo || NO_EXPIRY,
  };
}
