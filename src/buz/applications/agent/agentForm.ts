import { readNumber, readText } from '../../../api/core/fields';
import { applicationDrafts, type StoredDraft } from '../../../services/applications/applicationDrafts';
import { emptyOf, fromDraft, isFilledIn, privateNames, type ValuesOf } from '../common/fields';
import type { ApplicationForm, ApplicationValues } from '../common/useApplicationForm';
import { FIELDS } from './fields';

export type AgentApplyForm = ApplicationValues & ValuesOf<typeof FIELDS>;

export type AgentForm = ApplicationForm<AgentApplyForm>;

export const EMPTY: AgentApplyForm = { agreed: false, step: 0, ocrLegalPersonName: '', ...emptyOf(FIELDS) };

export const STEP_LABELS = ['基本信息', '资质证明', '提交审核'];
export const LAST_STEP = STEP_LABELS.length;

/** Old drafts say by the account's ID number whose they are. */
export const agentDrafts = applicationDrafts('agent_apply_draft', 'idCard', privateNames(FIELDS));

/** Whether a draft of it is worth keeping. */
export const hasContent = (form: AgentApplyForm): boolean => isFilledIn(FIELDS, form);

const idOf = (value: unknown) => (typeof value === 'number' ? readNumber(value) : null);

/** The form that a draft makes, whatever version of the app has stored it. */
export const restoreDraft = (draft: StoredDraft): AgentApplyForm => ({
  ...fromDraft(FIELDS, draft),
  agreed: Boolean(draft.agreed),
  step: Math.min(Math.max(Math.trunc(idOf(draft.step) ?? EMPTY.step), 0), LAST_STEP),
  ocrLegalPersonName: readText(draft.ocrLegalPersonName),
  // The names of a region tell its ids again.
  regionCityId: idOf(draft.regionCityId),
  regionDistrictId: idOf(draft.regionDistrictId),
});
