import { isEmailAddress } from '../../../services/formats/contactFormats';
import { isCnapsPairComplete } from '../../../services/wallet/branchCodes';
import { normalizeIdCardForCompare, normalizeNameForCompare } from '../common/papers/idNumbers';
import type { AgentApplyForm } from './agentForm';

/** Who applies, by the real-name authentication of the account: never as a photograph or a draft says. */
export interface Applicant {
  name: string;
  phone: string;
  idCard: string;
}

type Check = [isWrong: boolean, message: string];

const isBlank = (text: string) => !text.trim();

const applicantChecks = (applicant: Applicant | undefined): Check[] => [
  [!applicant, '正在获取实名认证信息，请稍候重试'],
  [!applicant?.name || !applicant.phone || !applicant.idCard, '请先完成实名认证'],
];

const basicChecks = (form: AgentApplyForm, applicant: Applicant | undefined): Check[] => [
  ...applicantChecks(applicant),
  [isBlank(form.contactEmail), '请填写联系人邮箱'],
  [!isEmailAddress(form.contactEmail), '请输入正确的邮箱格式'],
  [!form.regionCity && !form.regionProvince, '请选择代理区域（城市/区域）'],
  [form.contactEmailCode.trim().length !== 6, '请填写6位邮箱验证码'],
];

const paperChecks = (form: AgentApplyForm): Check[] => [
  [isBlank(form.subjectName), '请填写营业执照主体名称'],
  [!form.subjectType, '请选择主体类型'],
  [isBlank(form.businessLicenseNo), '请填写营业执照号'],
  [isBlank(form.businessLicenseUrl), '请上传营业执照'],
  [isBlank(form.businessLicenseValidFrom), '请选择营业执照注册日期'],
  [isBlank(form.businessLicenseValidTo), '请选择营业执照到期日期或选择「长期」'],
  [isBlank(form.businessLicenseRegisteredAddress), '请填写营业执照注册地址'],
  [isBlank(form.businessLicenseBusinessScope), '请填写营业范围'],
  [isBlank(form.businessLicenseLegalRepresentative), '请填写营业执照法人代表'],
  [form.legalPersonIdCard.trim().length !== 18, '请填写18位法人身份证号'],
  [isBlank(form.legalIdFrontUrl) || isBlank(form.legalIdBackUrl), '请上传法人身份证正面与反面'],
  [isBlank(form.legalIdValidFrom) || isBlank(form.legalIdValidTo), '请填写法人身份证有效期'],
  [isBlank(form.bankAccount) || isBlank(form.bankName), '请填写或选择结算银行卡与开户银行'],
  [isPersonalCard(form) && !/^\d{16,19}$/.test(form.bankAccount), '银行卡号应为16-19位数字'],
  [isPersonalCard(form) && !cardHolderOf(form), '请先填写法人姓名（或与执照一致的户名），以便校验银行卡三要素'],
];

/** A company proves its own account by a transfer: no person's name or ID number belongs to it. */
export const isPersonalCard = ({ settlementAccountType }: AgentApplyForm) => settlementAccountType !== 'corporate';

export const cardHolderOf = ({ legalPersonName, businessLicenseLegalRepresentative }: AgentApplyForm): string =>
  (legalPersonName || businessLicenseLegalRepresentative).trim();

/** Why a letter has to allow the application: somebody else represents the company. */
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

const letterCheck = (form: AgentApplyForm, applicant: Applicant | undefined): Check => {
  const reason = authorizationLetterRequired(form, applicant);
  return [reason !== undefined && isBlank(form.authorizationLetterUrl), reason ?? ''];
};

const firstWrong = (checks: Check[]) => checks.find(([isWrong]) => isWrong)?.[1];

/** The first thing that keeps people from the next step. */
export const stepProblem = (form: AgentApplyForm, applicant: Applicant | undefined): string | undefined =>
  firstWrong(form.step === 1 ? basicChecks(form, applicant) : paperChecks(form));

/** What is looked at once the bank has confirmed the card. */
export const branchProblem = (form: AgentApplyForm, applicant: Applicant | undefined): string | undefined =>
  firstWrong([
    [!isCnapsPairComplete(form.cnapsCode, form.cnapsName), '请搜索选择开户支行，或手填联行号与支行名称'],
    ...applicantChecks(applicant),
    letterCheck(form, applicant),
  ]);

/** A draft may open at the end, past all earlier steps. */
export const submissionProblem = (form: AgentApplyForm, applicant: Applicant | undefined): string | undefined =>
  firstWrong([...applicantChecks(applicant), letterCheck(form, applicant)]);
