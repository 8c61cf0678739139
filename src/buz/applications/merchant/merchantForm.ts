import { emptyOf, type ValuesOf } from '../common/fields';
import type { ApplicationForm, ApplicationValues } from '../common/useApplicationForm';
import { FIELDS, type SettlementMethod } from './fields';

export type MerchantApplyFormData = ApplicationValues & ValuesOf<typeof FIELDS>;

export type MerchantForm = ApplicationForm<MerchantApplyFormData>;

export const EMPTY: MerchantApplyFormData = { agreed: false, step: 0, ocrLegalPersonName: '', ...emptyOf(FIELDS) };

const PERSONAL = [
  'legalRepresentativeBankCard',
  'settlementBankName',
  'settlementBankCode',
  'isSettlementBankRead',
  'cnapsCode',
  'cnapsName',
  'settlementBankCardFrontUrl',
  'settlementBankCardBackUrl',
] as const;
const CORPORATE = [
  'bankCard',
  'corporateSettlementBankName',
  'corporateSettlementBankCode',
  'isCorporateBankRead',
  'corporateCnapsCode',
  'corporateCnapsName',
  'corporateOpenPermitUrl',
] as const;

/** The other way of settling is emptied: money goes one way. */
export const settledBy = (settlementMethod: SettlementMethod): Partial<MerchantApplyFormData> => ({
  settlementMethod,
  ...Object.fromEntries((settlementMethod === 'corporate' ? PERSONAL : CORPORATE).map((name) => [name, EMPTY[name]])),
});

const WORTH_KEEPING = [
  'employeeId',
  'staticPlateType',
  'agentInviteCode',
  'boundAgentUuid',
  'certifiedPromoterDeclarationUrl',
  'shopName',
  'businessLicense',
  'businessLicenseUrl',
  'bankCard',
  'contactEmail',
  'storefrontPhotos',
  'cashierPhotos',
  'interiorPhotos',
  'legalRepresentativeStorePhoto',
  'mccQualificationUploads',
] as const;

export const hasContent = (form: MerchantApplyFormData): boolean =>
  WORTH_KEEPING.some((name) => form[name].length > 0) || Object.keys(form.qualificationUploads).length > 0;

/** Enough of a company's account to pay from it. */
const SHORTEST_ACCOUNT = 8;

/** A company proves its account by a transfer, which the form explains on a page of its own. */
export const needsCorporateTransferStep = ({
  settlementMethod,
  bankCard,
}: Pick<MerchantApplyFormData, 'settlementMethod' | 'bankCard'>): boolean =>
  settlementMethod === 'corporate' && bankCard.replace(/\s/g, '').length >= SHORTEST_ACCOUNT;

export const finalStep = (form: MerchantApplyFormData): number => (needsCorporateTransferStep(form) ? 6 : 5);

const STEPS = ['选择达人', '填写店铺信息', '填写证照资料', '绑定结算信息', '提交审核', '对公验证'];

export const stepLabels = (form: MerchantApplyFormData): string[] => STEPS.slice(0, finalStep(form));
