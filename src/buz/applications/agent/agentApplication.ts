import type { AgentApplication, AgentApplicationRecord } from '../../../api/account/agentApplication';
import { bodyOf, fromRecord } from '../common/fields';
import type { RegionIds } from '../common/openRegions';
import { FOREVER } from '../common/papers/days';
import { EMPTY, type AgentApplyForm } from './agentForm';
import { FIELDS } from './fields';

/** What is sent. The ids are those of the region's names. */
export const applicationOf = (form: AgentApplyForm, { cityId, districtId }: RegionIds): AgentApplication => ({
  ...bodyOf(FIELDS, form),
  region_city_id: cityId,
  region_district_id: districtId,
});

/** A refused application in the form again. Who applies is told by the platform, and the e-mail is proven anew. */
export function formOf(record: AgentApplicationRecord): AgentApplyForm {
  const sent = fromRecord(FIELDS, record);
  return {
    ...EMPTY,
    ...sent,
    step: 1,
    businessLicenseValidTo: sent.businessLicenseValidTo || FOREVER,
    legalIdValidTo: sent.legalIdValidTo || FOREVER,
  };
}
