import { emptyOf, isFilledIn, type AccountHolder, type ValuesOf } from '../common/fields';
import { needsTransfer } from '../common/transfer/needsTransfer';
import type { ApplicationForm, ApplicationValues } from '../common/useApplicationForm';
import { FIELDS } from './fields';

export type MerchantApplyFormData = ApplicationValues & ValuesOf<typeof FIELDS>;

export type MerchantForm = ApplicationForm<MerchantApplyFormData>;

export const EMPTY: MerchantApplyFormData = { agreed: false, step: 0, ocrLegalPersonName: '', ...emptyOf(FIELDS) };

const PERSONAL = [
  'legalRepresentativeBankCard',
  'settlementBankName',
  'settlementBankCode',
  'cnapsCode',
  'cnapsName',
  'settlementBankCardFrontUrl',
  'settlementBankCardBackUrl',
] as const;
const CORPORATE = [
  'bankCard',
  'corporateSettlementBankName',
  'corporateSettlementBankCode',
  'corporateCnapsCode',
  'corporateCnapsName',
  'corporateOpenPermitUrl',
] as const;

/** The other way of settling is emptied: money goes one way. */
export const settledBy = (settlementMethod: AccountHolder): Partial<MerchantApplyFormData> => ({
  settlementMethod,
  ...Object.fromEntries((settlementMethod === 'corporate' ? PERSONAL : CORPORATE).map((name) => [name, EMPTY[name]])),
});

/** Whether a draft of it is worth keeping. */
export const hasContent = (form: MerchantApplyFormData): boolean => isFilledIn(FIELDS, form);

/** The form explains the transfer on a page of its own. */
export const needsCorporateTransferStep = ({ settlementMethod, bankCard }: MerchantApplyFormData): boolean =>
  needsTransfer(settlementMethod, bankCard);

export const finalStep = (form: MerchantApplyFormData): number => (needsCorporateTransferStep(form) ? 6 : 5);

const STEPS = ['选择达人', '填写店铺信息', '填写证照资料', '绑定结算信息', '提交审核', '对公验证'];

export const stepLabels = (form: MerchantApplyFormData): string[] => STEPS.slice(0, finalStep(form));
