import { dayField, documentPhotoField, expiryDayField, personNameField, textField, type ValuesOf } from '../fields';
import type { ApplicationValues } from '../useApplicationForm';

/** The fields of the business licence. Both the agent's and the merchant's form have them. */
export const LICENCE_FIELDS = {
  subjectName: textField('subject_name', '主体名称：'),
  businessLicenseUrl: {
    ...documentPhotoField('business_license_url', '营业执照：'),
    serialize: (photoUrl: string) => photoUrl,
  },
  businessLicenseValidFrom: dayField('business_license_valid_from', '注册日期：'),
  businessLicenseValidTo: expiryDayField('business_license_valid_to', '到期日期：'),
  businessLicenseRegisteredAddress: textField('business_license_registered_address', '注册地址：'),
  businessLicenseBusinessScope: textField('business_license_business_scope', '营业范围：'),
  businessLicenseLegalRepresentative: personNameField('business_license_legal_representative', '法人代表：'),
};

interface SeparatelyMappedFields {
  subjectType: string;
  legalIdFrontUrl: string;
  legalIdBackUrl: string;
  legalIdValidFrom: string;
  legalIdValidTo: string;
}

/** The values that the shared document fields need. The agent's and the merchant's form both use these names. */
export type CompanyDocuments = ApplicationValues & ValuesOf<typeof LICENCE_FIELDS> & SeparatelyMappedFields;
