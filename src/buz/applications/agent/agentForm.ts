import { readNumber, readText } from '../../../api/core/fields';
import { applicationDrafts, type StoredDraft } from '../../../services/applications/applicationDrafts';
import { normalizeDateToYYYYMMDD, normalizeEnd, normalizeLegalIdValidToFromDb } from '../common/papers/days';
import type { ApplicationForm, ApplicationValues } from '../common/useApplicationForm';

/** To a card of the legal representative, or to the company's own account. */
export type SettlementAccountType = 'legal_person' | 'corporate';

/** Everything that the form holds. A draft has it under the same names. */
export interface AgentApplyForm extends ApplicationValues {
  contactEmail: string;
  contactEmailCode: string;
  contactEmailVerified: boolean;
  /** Only of old drafts and records: the cities are chosen without it. */
  regionProvince: string;
  regionCity: string;
  /** Empty for a whole city. */
  regionDistrict: string;
  regionCityId: number | null;
  regionDistrictId: number | null;

  subjectName: string;
  subjectType: string;
  businessLicenseNo: string;
  businessLicenseValidFrom: string;
  businessLicenseValidTo: string;
  businessLicenseRegisteredAddress: string;
  businessLicenseBusinessScope: string;
  businessLicenseLegalRepresentative: string;
  agentCertificateNo: string;
  businessLicenseUrl: string;
  agentCertificateUrl: string;
  legalPersonName: string;
  legalPersonIdCard: string;
  legalIdFrontUrl: string;
  legalIdBackUrl: string;
  legalIdValidFrom: string;
  legalIdValidTo: string;
  authorizationLetterUrl: string;

  settlementAccountType: SettlementAccountType;
  /** Digits only. */
  bankAccount: string;
  bankName: string;
  /** The number has told the bank, or both came with a saved card. */
  isBankRead: boolean;
  cnapsCode: string;
  cnapsName: string;
  /** The saved card that the account was taken from. */
  selectedAgentWithdrawCardId: string | null;
}

export type AgentForm = ApplicationForm<AgentApplyForm>;

export const EMPTY: AgentApplyForm = {
  agreed: false,
  step: 0,
  ocrLegalPersonName: '',
  contactEmail: '',
  contactEmailCode: '',
  contactEmailVerified: false,
  regionProvince: '',
  regionCity: '',
  regionDistrict: '',
  regionCityId: null,
  regionDistrictId: null,
  subjectName: '',
  subjectType: '',
  businessLicenseNo: '',
  businessLicenseValidFrom: '',
  businessLicenseValidTo: '',
  businessLicenseRegisteredAddress: '',
  businessLicenseBusinessScope: '',
  businessLicenseLegalRepresentative: '',
  agentCertificateNo: '',
  businessLicenseUrl: '',
  agentCertificateUrl: '',
  legalPersonName: '',
  legalPersonIdCard: '',
  legalIdFrontUrl: '',
  legalIdBackUrl: '',
  legalIdValidFrom: '',
  legalIdValidTo: '',
  authorizationLetterUrl: '',
  settlementAccountType: 'legal_person',
  bankAccount: '',
  bankName: '',
  isBankRead: false,
  cnapsCode: '',
  cnapsName: '',
  selectedAgentWithdrawCardId: null,
};

export const STEP_LABELS = ['基本信息', '资质证明', '提交审核'];
export const LAST_STEP = STEP_LABELS.length;

/** Old drafts say by the account's ID number whose they are. */
export const agentDrafts = applicationDrafts('agent_apply_draft', 'idCard');

const WORTH_KEEPING = [
  'contactEmail',
  'subjectName',
  'businessLicenseUrl',
  'bankAccount',
  'regionCity',
  'legalIdFrontUrl',
  'legalIdBackUrl',
] as const;

export const hasContent = (form: AgentApplyForm): boolean => WORTH_KEEPING.some((name) => form[name] !== '');

export const accountTypeOf = (value: unknown): SettlementAccountType =>
  value === 'corporate' ? 'corporate' : 'legal_person';

const idOf = (value: unknown) => (typeof value === 'number' ? readNumber(value) : null);

/** The form that a draft makes, whatever version of the app has stored it. */
export function restoreDraft(draft: StoredDraft): AgentApplyForm {
  const texts = Object.entries(EMPTY)
    .filter(([, empty]) => typeof empty === 'string')
    .map(([name]) => [name, typeof draft[name] === 'string' ? draft[name] : '']);
  const step = idOf(draft.step) ?? EMPTY.step;
  return {
    ...EMPTY,
    ...(Object.fromEntries(texts) as Partial<AgentApplyForm>),
    agreed: Boolean(draft.agreed),
    step: Math.min(Math.max(Math.trunc(step), 0), LAST_STEP),
    contactEmailVerified: Boolean(draft.contactEmailVerified),
    regionCityId: idOf(draft.regionCityId),
    regionDistrictId: idOf(draft.regionDistrictId),
    businessLicenseValidFrom: normalizeDateToYYYYMMDD(draft.businessLicenseValidFrom),
    businessLicenseValidTo: normalizeEnd(draft.businessLicenseValidTo),
    legalIdValidFrom: normalizeDateToYYYYMMDD(draft.legalIdValidFrom),
    legalIdValidTo: normalizeLegalIdValidToFromDb(draft.legalIdValidTo),
    settlementAccountType: accountTypeOf(draft.settlementAccountType),
    isBankRead: Boolean(draft.isBankRead),
    selectedAgentWithdrawCardId: readText(draft.selectedAgentWithdrawCardId) || null,
  };
}
