import { readText } from '../../../api/core/fields';
import { LICENCE_FIELDS } from '../common/documents/companyDocuments';
import { normalizeLegalIdValidToFromDb } from '../common/documents/days';
import { isSubjectType } from '../common/documents/subjectTypes';
import {
  accountHolderField,
  asPrivate,
  branchCodeField,
  dayField,
  documentPhotoField,
  expiryDayField,
  localField,
  localFlagField,
  localTextField,
  nonNullTextField,
  numberField,
  personNameField,
  textField,
} from '../common/fields';

/**
 * All fields of the form, in the order in which they are sent. Stored drafts use the same names, so never rename them.
 */
export const FIELDS = {
  contactEmail: textField('email', '联系邮箱：'),
  contactEmailCode: localTextField(),
  contactEmailVerified: localFlagField(),
  /** Only old drafts and applications have a province. The form now asks only for the city and district. */
  regionProvince: textField('region_province'),
  regionCity: textField('region_city'),
  /** Empty if the agent applies for the whole city. */
  regionDistrict: textField('region_district'),
  regionCityId: numberField('region_city_id'),
  regionDistrictId: numberField('region_district_id'),

  ...LICENCE_FIELDS,
  subjectType: {
    ...textField('subject_type', '主体类型：'),
    parse: (stored: unknown): string => (isSubjectType(stored) ? stored : ''),
  },
  businessLicenseNo: asPrivate(textField('business_license_no', '营业执照号：')),
  agentCertificateNo: asPrivate(textField('agent_certificate_no', '证书编号：')),

  /** The card number is stored without spaces. */
  bankAccount: {
    ...asPrivate(nonNullTextField('bank_account', '银行卡号：')),
    parse: (stored: unknown): string => readText(stored).replace(/\s/g, ''),
  },
  bankName: nonNullTextField('bank_name', '开户银行：'),
  settlementAccountType: accountHolderField('settlement_account_type', '收款账户性质：'),
  cnapsCode: branchCodeField('cnaps_code'),
  cnapsName: textField('cnaps_name'),
  /** Id of the saved bank card that the user selected, or null if the number was typed. */
  selectedAgentWithdrawCardId: asPrivate(localField<string | null>(null, (stored) => readText(stored) || null)),

  agentCertificateUrl: documentPhotoField('agent_certificate_url', '代理商证书：'),
  legalPersonName: personNameField('legal_person_name', '姓名：'),
  legalPersonIdCard: asPrivate(textField('legal_person_id_card', '身份证号：')),
  legalIdFrontUrl: documentPhotoField('legal_id_front_url', '身份证人像面：'),
  legalIdBackUrl: documentPhotoField('legal_id_back_url', '身份证国徽面：'),
  legalIdValidFrom: dayField('legal_id_valid_from', '有效起期：'),
  legalIdValidTo: expiryDayField('legal_id_valid_to', '有效止期：', normalizeLegalIdValidToFromDb),
  authorizationLetterUrl: documentPhotoField('authorization_letter_url', '授权书：'),
};
