/*
 * Rebuilds a complete merchant form from a draft that may be partial or hold outdated values.
 * Defaults come first, then the stored values, then corrections for the bank fields and the
 * settlement method. The step is worked out last, because the number of steps depends on the
 * corrected form.
 */
import { readText } from '../../../api/core/fields';
import { createApplicationDraftStore } from '../../../services/applications/applicationDrafts';
import { getPrivateFieldNames, valuesFromDraft } from '../common/fields';
import { HEAD_OFFICE_CODE } from './applicationRecord';
import { FIELDS } from './fields';
import { EMPTY, finalStep, getSettlementMethodChanges, type MerchantApplyFormData } from './merchantForm';

export const merchantDrafts = createApplicationDraftStore('merchant_apply_draft', [
  'legalPersonIdCard',
  ...getPrivateFieldNames(FIELDS),
]);

/** If the draft's branch fields contain a bank's head office instead of a branch, moves it to the bank field. */
function moveHeadOfficeToBank({ settlementBankName, cnapsCode, cnapsName }: MerchantApplyFormData) {
  // The second test covers a bank name stored without a code. If it is false, spreading the result
  // into the form changes nothing.
  const isBranchMissing = HEAD_OFFICE_CODE.test(cnapsCode) || (!settlementBankName && !cnapsCode);
  return isBranchMissing && { settlementBankName: settlementBankName || cnapsName, cnapsCode: '', cnapsName: '' };
}

/**
 * A step of 6 becomes 5 when `lastStep` is 5, and 'x' becomes 1.
 */
function getStep(draft: Record<string, unknown>, lastStep: number): number {
  if (draft.step === undefined) return EMPTY.step;
  const step = Number(draft.step);
  if (!Number.isFinite(step) || step < 0) return 1;
  return Math.min(Math.trunc(step), lastStep);
}

/** Turns a stored draft into a valid form. */
export function formFromDraft(draft: Record<string, unknown>): MerchantApplyFormData {
  const stored: MerchantApplyFormData = { ...EMPTY, ...valuesFromDraft(FIELDS, draft) };
  const form: MerchantApplyFormData = {
    ...stored,
    ...moveHeadOfficeToBank(stored),
    ...getSettlementMethodChanges(stored.settlementMethod),
    agreed: draft.agreed === true,
    ocrLegalPersonName: readText(draft.ocrLegalPersonName),
    agentCodeNote: stored.boundAgentUuid && '已从草稿恢复代理商绑定',
  };
  return { ...form, step: getStep(draft, finalStep(form)) };
}
