import { readText } from '../../../api/core/fields';
import {
  accountHolder,
  branchCode,
  day,
  demanded,
  document,
  lastDay,
  number,
  onPapers,
  own,
  ownFlag,
  ownText,
  personName,
  text,
} from '../common/fields';
import { LICENCE_FIELDS } from '../common/papers/companyPapers';
import { normalizeLegalIdValidToFromDb } from '../common/papers/days';
import { isSubjectType } from '../common/papers/subjectTypes';

/** Everything that the form holds, in the order in which it is sent. A draft has it under the same names. */
export const FIELDS = {
  contactEmail: text('email', '联系邮箱：'),
  contactEmailCode: ownText(),
  contactEmailVerified: ownFlag(),
  /** Only of old drafts and records: the cities are chosen without it. */
  regionProvince: text('region_province'),
  regionCity: text('region_city'),
  /** Empty for a whole city. */
  regionDistrict: text('region_district'),
  regionCityId: number('region_city_id'),
  regionDistrictId: number('region_district_id'),

  ...LICENCE_FIELDS,
  subjectType: {
    ...text('subject_type', '主体类型：'),
    read: (kept: unknown): string => (isSubjectType(kept) ? kept : ''),
  },
  businessLicenseNo: onPapers(text('business_license_no', '营业执照号：')),
  agentCertificateNo: onPapers(text('agent_certificate_no', '证书编号：')),

  /** Without blanks. */
  bankAccount: {
    ...onPapers(demanded('bank_account', '银行卡号：')),
    read: (kept: unknown): string => readText(kept).replace(/\s/g, ''),
  },
  bankName: demanded('bank_name', '开户银行：'),
  settlementAccountType: accountHolder('settlement_account_type', '收款账户性质：'),
  cnapsCode: branchCode('cnaps_code'),
  cnapsName: text('cnaps_name'),
  /** The saved card that the account was taken from. */
  selectedAgentWithdrawCardId: onPapers(own<string | null>(null, (kept) => readText(kept) || null)),

  agentCertificateUrl: document('agent_certificate_url', '代理商证书：'),
  legalPersonName: personName('legal_person_name', '姓名：'),
  legalPersonIdCard: onPapers(text('legal_person_id_card', '身份证号：')),
  legalIdFrontUrl: document('legal_id_front_url', '身份证人像面：'),
  legalIdBackUrl: document('legal_id_back_url', '身份证国徽面：'),
  legalIdValidFrom: day('legal_id_valid_from', '有效起期：'),
  legalIdValidTo: lastDay('legal_id_valid_to', '有效止期：', normalizeLegalIdValidToFromDb),
  authorizationLetterUrl: document('authorization_letter_url', '授权书：'),
};
