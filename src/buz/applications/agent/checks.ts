import type { Check as CheckOf } from '../../../hooks/useFieldErrors';
import { isEmailAddress } from '../../../services/formats/contactFormats';
import { normalizeLegalName } from '../../../services/formats/normalizeLegalName';
import { isCnapsPairComplete } from '../../../services/wallet/branchCodes';
import { normalizeIdCardForCompare, normalizeNameForCompare } from '../common/documents/idNumbers';
import { needsVerificationTransfer } from '../common/transfer/needsVerificationTransfer';
import type { AgentApplyForm } from './agentForm';

/** The applicant, as verified by the account's real-name authentication. Never use names from photos or drafts here. */
export interface Applicant {
  name: string;
  phone: string;
  idCard: string;
}

type Check = CheckOf<AgentApplyForm>;

const isBlank = (text: string) => !text.trim();

const applicantChecks = (applicant: Applicant | undefined): Check[] => [
  [!applicant && '正在获取实名认证信息，请稍候重试'],
  [(!applicant?.name || !applicant.phone || !applicant.idCard) && '请先完成实名认证'],
];

export const basicInfoChecks = (form: AgentApplyForm, applicant: Applicant | undefined): Check[] => [
  ...applicantChecks(applicant),
  [isBlank(form.contactEmail) && '请填写联系人邮箱', 'contactEmail'],
  [!isEmailAddress(form.contactEmail) && '请输入正确的邮箱格式', 'contactEmail'],
  [!form.regionCity && !form.regionProvince && '请选择代理区域（城市/区域）', 'regionCity'],
  [form.contactEmailCode.trim().length !== 6 && '请填写6位邮箱验证码', 'contactEmailCode'],
];

const ID_PHOTOS_MISSING = '请上传法人身份证正面与反面';
const BANK_MISSING = '请填写或选择结算银行卡与开户银行';

export const documentStepChecks = (form: AgentApplyForm): Check[] => [
  [isBlank(form.subjectName) && '请填写营业执照主体名称', 'subjectName'],
  [!form.subjectType && '请选择主体类型', 'subjectType'],
  [isBlank(form.businessLicenseNo) && '请填写营业执照号', 'businessLicenseNo'],
  [isBlank(form.businessLicenseUrl) && '请上传营业执照', 'businessLicenseUrl'],
  [isBlank(form.businessLicenseValidFrom) && '请选择营业执照注册日期', 'businessLicenseValidFrom'],
  [isBlank(form.businessLicenseValidTo) && '请选择营业执照到期日期或选择「长期」', 'businessLicenseValidTo'],
  [isBlank(form.businessLicenseRegisteredAddress) && '请填写营业执照注册地址', 'businessLicenseRegisteredAddress'],
  [isBlank(form.businessLicenseBusinessScope) && '请填写营业范围', 'businessLicenseBusinessScope'],
  [isBlank(form.businessLicenseLegalRepresentative) && '请填写营业执照法人代表', 'businessLicenseLegalRepresentative'],
  [form.legalPersonIdCard.trim().length !== 18 && '请填写18位法人身份证号', 'legalPersonIdCard'],
  [isBlank(form.legalIdFrontUrl) && ID_PHOTOS_MISSING, 'legalIdFrontUrl'],
  [isBlank(form.legalIdBackUrl) && ID_PHOTOS_MISSING, 'legalIdBackUrl'],
  [(isBlank(form.legalIdValidFrom) || isBlank(form.legalIdValidTo)) && '请填写法人身份证有效期', 'legalIdValidFrom'],
  [isBlank(form.bankAccount) && BANK_MISSING, 'bankAccount'],
  [isBlank(form.bankName) && BANK_MISSING, 'bankName'],
  [
    !isPersonalCard(form) &&
      !needsVerificationTransfer(form.settlementAccountType, form.bankAccount) &&
      '请填写完整的对公账号',
    'bankAccount',
  ],
  [isPersonalCard(form) && !/^\d{16,19}$/.test(form.bankAccount) && '银行卡号应为16-19位数字', 'bankAccount'],
  [
    isPersonalCard(form) && !getCardHolderName(form) && '请先填写法人姓名（或与执照一致的户名），以便校验银行卡三要素',
    'legalPersonName',
  ],
];

/**
 * Whether the income is paid to the legal representative's bank card. The server checks this card against the name and
 * ID number. A company account is verified by a small transfer instead.
 */
export const isPersonalCard = ({ settlementAccountType }: AgentApplyForm) => settlementAccountType === 'legal_person';

export const getCardHolderName = ({ legalPersonName, businessLicenseLegalRepresentative }: AgentApplyForm): string =>
  normalizeLegalName(legalPersonName || businessLicenseLegalRepresentative);

/**
 * Returns the message that asks for a letter of authorization, or undefined if none is needed. The letter is needed if
 * someone else is the company's legal representative.
 */
export function authorizationLetterRequired(
  form: AgentApplyForm,
  applicant: Applicant | undefined,
): string | undefined {
  const representative = normalizeNameForCompare(
    form.businessLicenseLegalRepresentative || form.legalPersonName || form.ocrLegalPersonName,
  );
  const name = normalizeNameForCompare(applicant?.name);
  if (representative && name && representative !== name) {
    return '营业执照法人代表与当前账号姓名不一致，请上传授权书';
  }
  const numbers = [applicant?.idCard, form.legalPersonIdCard].map(normalizeIdCardForCompare);
  return numbers.every(Boolean) && numbers[0] !== numbers[1] ? '申请人与法人身份证号不一致，请上传授权书' : undefined;
}

const letterCheck = (form: AgentApplyForm, applicant: Applicant | undefined): Check => [
  isBlank(form.authorizationLetterUrl) && authorizationLetterRequired(form, applicant),
  'authorizationLetterUrl',
];

/**
 * Checks the bank branch and the applicant. Run these checks only after the server has confirmed the owner of the bank
 * card.
 */
export const checksAfterCardVerification = (form: AgentApplyForm, applicant: Applicant | undefined): Check[] => [
  [!isCnapsPairComplete(form.cnapsCode, form.cnapsName) && '请搜索选择开户支行，或手填联行号与支行名称', 'cnapsCode'],
  ...lastStepChecks(form, applicant),
];

/** Repeats some checks of earlier steps, because a draft may open directly at the last step. */
export const lastStepChecks = (form: AgentApplyForm, applicant: Applicant | undefined): Check[] => [
  ...applicantChecks(applicant),
  letterCheck(form, applicant),
];
