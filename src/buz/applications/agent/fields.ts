import { readText } from '../../../api/core/fields';
import { LICENCE_FIELDS } from '../common/documents/companyDocuments';
import { normalizeLegalIdValidToFromDb } from '../common/documents/days';
import { isSubjectType } from '../common/documents/subjectTypes';
import {
  accountHolder,
  asPrivate,
  branchCode,
  day,
  documentPhoto,
  expiryDay,
  localField,
  localFlag,
  localText,
  number,
  personName,
  requiredText,
  text,
} from '../common/fields';

/**
 * All fields of the form, in the order in which they are sent. Stored drafts use the same names, so never rename them.
 */
export const FIELDS = {
  contactEmail: text('email', '联系邮箱：'),
  contactEmailCode: localText(),
  contactEmailVerified: localFlag(),
  /** Only old drafts and applications have a province. The form now asks only for the city and district. */
  regionProvince: text('region_province'),
  regionCity: text('region_city'),
  /** Empty if the agent applies for the whole city. */
  regionDistrict: text('region_district'),
  regionCityId: number('region_city_id'),
  regionDistrictId: number('region_district_id'),

  ...LICENCE_FIELDS,
  subjectType: {
    ...text('subject_type', '主体类型：'),
    parse: (stored: unknown): string => (isSubjectType(stored) ? stored : ''),
  },
  businessLicenseNo: asPrivate(text('business_license_no', '营业执照号：')),
  agentCertificateNo: asPrivate(text('agent_certificate_no', '证书编号：')),

  /** Stored without spaces. */
  bankAccount: {
    ...asPrivate(requiredText('bank_account', '银行卡号：')),
    parse: (stored: unknown): string => readText(stored).replace(/\s/g, ''),
  },
  bankName: requiredText('bank_name', '开户银行：'),
  settlementAccountType: accountHolder('settlement_account_type', '收款账户性质：'),
  cnapsCode: branchCode('cnaps_code'),
  cnapsName: text('cnaps_name'),
  /** Id of the saved bank card that the user selected, or null if the number was typed. */
  selectedAgentWithdrawCardId: asPrivate(localField<string | null>(null, (stored) => readText(stored) || null)),

  agentCertificateUrl: documentPhoto('agent_certificate_url', '代理商证书：'),
  legalPersonName: personName('legal_person_name', '姓名：'),
  legalPersonIdCard: asPrivate(text('legal_person_id_card', '身份证号：')),
  legalIdFrontUrl: documentPhoto('legal_id_front_url', '身份证人像面：'),
  legalIdBackUrl: documentPhoto('legal_id_back_url', '身份证国徽面：'),
  legalIdValidFrom: day('legal_id_valid_from', '有效起期：'),
  legalIdValidTo: expiryDay('legal_id_valid_to', '有效止期：', normalizeLegalIdValidToFromDb),
  authorizationLetterUrl: documentPhoto('authorization_letter_url', '授权书：'),
};
