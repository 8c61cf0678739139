import type { AgentApplication, AgentApplicationRecord } from '../../../api/account/agentApplication';
import { readNumber, readText } from '../../../api/core/fields';
import { isBranchPrcptcdCode } from '../../../services/wallet/branchCodes';
import type { RegionIds } from '../common/openRegions';
import { FOREVER, normalizeDateToYYYYMMDD, normalizeEnd, normalizeLegalIdValidToFromDb } from '../common/papers/days';
import { isSubjectType } from '../common/papers/subjectTypes';
import { accountTypeOf, EMPTY, type AgentApplyForm } from './agentForm';

const given = (text: string) => text.trim() || null;

/** What is sent. The ids are those of the region's names. */
export const applicationOf = (form: AgentApplyForm, { cityId, districtId }: RegionIds): AgentApplication => ({
  email: given(form.contactEmail),
  region_province: given(form.regionProvince),
  region_city: given(form.regionCity),
  region_district: given(form.regionDistrict),
  region_city_id: cityId,
  region_district_id: districtId,
  subject_name: given(form.subjectName),
  subject_type: form.subjectType || null,
  business_license_no: given(form.businessLicenseNo),
  business_license_valid_from: given(form.businessLicenseValidFrom),
  business_license_valid_to: given(form.businessLicenseValidTo),
  business_license_registered_address: given(form.businessLicenseRegisteredAddress),
  business_license_business_scope: given(form.businessLicenseBusinessScope),
  business_license_legal_representative: given(form.businessLicenseLegalRepresentative),
  agent_certificate_no: given(form.agentCertificateNo),
  bank_account: form.bankAccount.replace(/\s/g, ''),
  bank_name: form.bankName.trim(),
  settlement_account_type: form.settlementAccountType,
  cnaps_code: isBranchPrcptcdCode(form.cnapsCode) ? form.cnapsCode.trim() : null,
  cnaps_name: given(form.cnapsName),
  business_license_url: form.businessLicenseUrl.trim(),
  agent_certificate_url: given(form.agentCertificateUrl),
  legal_person_name: given(form.legalPersonName),
  legal_person_id_card: given(form.legalPersonIdCard),
  legal_id_front_url: given(form.legalIdFrontUrl),
  legal_id_back_url: given(form.legalIdBackUrl),
  legal_id_valid_from: given(form.legalIdValidFrom),
  legal_id_valid_to: given(form.legalIdValidTo),
  authorization_letter_url: given(form.authorizationLetterUrl),
});

/** A refused application in the form again. Who applies is told by the platform, and the e-mail is proven anew. */
export const formOf = (record: AgentApplicationRecord): AgentApplyForm => ({
  ...EMPTY,
  step: 1,
  contactEmail: readText(record.email),
  regionProvince: readText(record.region_province),
  regionCity: readText(record.region_city),
  regionDistrict: readText(record.region_district),
  regionCityId: readNumber(record.region_city_id),
  regionDistrictId: readNumber(record.region_district_id),
  subjectName: readText(record.subject_name),
  subjectType: isSubjectType(record.subject_type) ? record.subject_type : '',
  businessLicenseNo: readText(record.business_license_no),
  businessLicenseValidFrom: normalizeDateToYYYYMMDD(record.business_license_valid_from),
  businessLicenseValidTo: normalizeEnd(record.business_license_valid_to) || FOREVER,
  businessLicenseRegisteredAddress: readText(record.business_license_registered_address),
  businessLicenseBusinessScope: readText(record.business_license_business_scope),
  businessLicenseLegalRepresentative: readText(record.business_license_legal_representative),
  agentCertificateNo: readText(record.agent_certificate_no),
  businessLicenseUrl: readText(record.business_license_url),
  agentCertificateUrl: readText(record.agent_certificate_url),
  legalPersonName: readText(record.legal_person_name),
  legalPersonIdCard: readText(record.legal_person_id_card),
  legalIdFrontUrl: readText(record.legal_id_front_url),
  legalIdBackUrl: readText(record.legal_id_back_url),
  legalIdValidFrom: normalizeDateToYYYYMMDD(record.legal_id_valid_from),
  legalIdValidTo: normalizeLegalIdValidToFromDb(record.legal_id_valid_to) || FOREVER,
  authorizationLetterUrl: readText(record.authorization_letter_url),
  settlementAccountType: accountTypeOf(record.settlement_account_type),
  bankAccount: readText(record.bank_account).replace(/\s/g, ''),
  bankName: readText(record.bank_name),
  cnapsCode: readText(record.cnaps_code),
  cnapsName: readText(record.cnaps_name),
});
