import { readText } from '../../../api/core/fields';
import { createApplicationDraftStore, type StoredDraft } from '../../../services/applications/applicationDrafts';
import { getPrivateFieldNames, valuesFromDraft } from '../common/fields';
import { HEAD_OFFICE_CODE } from './applicationRecord';
import { FIELDS } from './fields';
import { EMPTY, finalStep, getSettlementMethodChanges, type MerchantApplyFormData } from './merchantForm';

/**
 * Drafts of old app versions contain no user key. They are matched to the user by `legalPersonIdCard`, the account's ID
 * number.
 */
export const merchantDrafts = createApplicationDraftStore(
  'merchant_apply_draft',
  'legalPersonIdCard',
  getPrivateFieldNames(FIELDS),
);

/** In drafts of old app versions, the branch fields contain the bank's head office. Moves it to the bank field. */
function moveHeadOfficeToBank({ settlementBankName, cnapsCode, cnapsName }: MerchantApplyFormData) {
  const isBranchMissing = HEAD_OFFICE_CODE.test(cnapsCode) || (!settlementBankName && !cnapsCode);
  return isBranchMissing && { settlementBankName: settlementBankName || cnapsName, cnapsCode: '', cnapsName: '' };
}

function getStep(draft: StoredDraft, lastStep: number): number {
  if (draft.step === undefined) return EMPTY.step;
  const step = Number(draft.step);
  if (!Number.isFinite(step) || step < 0) return 1;
  return Math.min(Math.trunc(step), lastStep);
}

/** Turns a stored draft into a valid form. The draft may come from an older version of the app. */
export function formFromDraft(draft: StoredDraft): MerchantApplyFormData {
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
