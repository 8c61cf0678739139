/*
 * Declares the licence fields once, pairing form keys with stored names and labels, and derives
 * the type of their form values from that table. CompanyPapers joins these with the common
 * application values, and the readers of photographs check what they return against it.
 */
import { day, document, lastDay, personName, text, type ValuesOf } from '../fields';
import type { ApplicationValues } from '../useApplicationForm';

/** What both applications hold of a business licence. */
export const LICENCE_FIELDS = {
  subjectName: text('subject_name', '主体名称：'),
  businessLicenseUrl: { ...document('business_license_url', '营业执照：'), send: (address: string) => address },
  businessLicenseValidFrom: day('business_license_valid_from', '注册日期：'),
  businessLicenseValidTo: lastDay('business_license_valid_to', '到期日期：'),
  businessLicenseRegisteredAddress: text('business_license_registered_address', '注册地址：'),
  businessLicenseBusinessScope: text('business_license_business_scope', '营业范围：'),
  businessLicenseLegalRepresentative: personName('business_license_legal_representative', '法人代表：'),
};

/**
 * These have no entry in LICENCE_FIELDS, so ValuesOf can't derive them.
 */
interface OfTheirOwn {
  subjectType: string;
  legalIdFrontUrl: string;
  legalIdBackUrl: string;
  legalIdValidFrom: string;
  legalIdValidTo: string;
}

/** A company's papers, as far as both applications name them alike. */
export type CompanyPapers = ApplicationValues & ValuesOf<typeof LICENCE_FIELDS> & OfTheirOwn;
