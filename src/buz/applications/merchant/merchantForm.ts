import { getEmptyValues, isAnyFieldFilledIn, type AccountHolder, type ValuesOf } from '../common/fields';
import { needsVerificationTransfer } from '../common/transfer/needsVerificationTransfer';
import type { ApplicationForm, ApplicationValues } from '../common/useApplicationForm';
import { FIELDS } from './fields';

export type MerchantApplyFormData = ApplicationValues & ValuesOf<typeof FIELDS>;

export type MerchantForm = ApplicationForm<MerchantApplyFormData>;

export const EMPTY: MerchantApplyFormData = {
  agreed: false,
  step: 0,
  ocrLegalPersonName: '',
  ...getEmptyValues(FIELDS),
};

const PERSONAL_ACCOUNT_FIELDS = [
  'legalRepresentativeBankCard',
  'settlementBankName',
  'settlementBankCode',
  'cnapsCode',
  'cnapsName',
  'settlementBankCardFrontUrl',
  'settlementBankCardBackUrl',
] as const;
const COMPANY_ACCOUNT_FIELDS = [
  'bankCard',
  'corporateSettlementBankName',
  'corporateSettlementBankCode',
  'corporateCnapsCode',
  'corporateCnapsName',
  'corporateOpenPermitUrl',
] as const;

/**
 * Returns the changes that select who receives the money. They also clear the bank account of the other option, because
 * only one account can be used.
 */
export const getSettlementMethodChanges = (settlementMethod: AccountHolder): Partial<MerchantApplyFormData> => ({
  settlementMethod,
  ...Object.fromEntries(
    (settlementMethod === 'corporate' ? PERSONAL_ACCOUNT_FIELDS : COMPANY_ACCOUNT_FIELDS).map((name) => [
      name,
      EMPTY[name],
    ]),
  ),
});

/** Whether the user has filled in anything, so that a draft is worth saving. */
export const hasContent = (form: MerchantApplyFormData): boolean => isAnyFieldFilledIn(FIELDS, form);

/** Whether the form has an additional last step, which explains the transfer for company accounts. */
export const needsCorporateTransferStep = ({ settlementMethod, bankCard }: MerchantApplyFormData): boolean =>
  needsVerificationTransfer(settlementMethod, bankCard);

export const finalStep = (form: MerchantApplyFormData): number => (needsCorporateTransferStep(form) ? 6 : 5);

const STEP_LABELS = ['选择达人', '填写店铺信息', '填写证照资料', '绑定结算信息', '提交审核', '对公验证'];

export const stepLabels = (form: MerchantApplyFormData): string[] => STEP_LABELS.slice(0, finalStep(form));
