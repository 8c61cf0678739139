import { readText } from '../../../api/core/fields';
import { applicationDrafts, type StoredDraft } from '../../../services/applications/applicationDrafts';
import { fromDraft, privateNames } from '../common/fields';
import { HEAD_OFFICE } from './applicationRecord';
import { FIELDS } from './fields';
import { EMPTY, finalStep, settledBy, type MerchantApplyFormData } from './merchantForm';

/** The account's own ID number says whose an old draft is. */
export const merchantDrafts = applicationDrafts('merchant_apply_draft', 'legalPersonIdCard', privateNames(FIELDS));

/** Earlier versions of the form kept a bank's head office in the place of the branch. */
function bankOf({ settlementBankName, cnapsCode, cnapsName }: MerchantApplyFormData) {
  const isBranchMissing = HEAD_OFFICE.test(cnapsCode) || (!settlementBankName && !cnapsCode);
  return isBranchMissing && { settlementBankName: settlementBankName || cnapsName, cnapsCode: '', cnapsName: '' };
}

function stepOf(draft: StoredDraft, lastStep: number): number {
  if (draft.step === undefined) return EMPTY.step;
  const step = Number(draft.step);
  if (!Number.isFinite(step) || step < 0) return 1;
  return Math.min(Math.trunc(step), lastStep);
}

/** The form that a draft makes, whatever version of the app has stored it. */
export function restoreDraft(draft: StoredDraft): MerchantApplyFormData {
  const stored: MerchantApplyFormData = { ...EMPTY, ...fromDraft(FIELDS, draft) };
  const form: MerchantApplyFormData = {
    ...stored,
    ...bankOf(stored),
    ...settledBy(stored.settlementMethod),
    agreed: draft.agreed === true,
    ocrLegalPersonName: readText(draft.ocrLegalPersonName),
    agentCodeNote: stored.boundAgentUuid && '已从草稿恢复代理商绑定',
  };
  return { ...form, step: stepOf(draft, finalStep(form)) };
}
