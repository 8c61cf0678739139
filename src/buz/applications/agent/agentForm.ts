import { readNumber, readText } from '../../../api/core/fields';
import { createApplicationDraftStore } from '../../../services/applications/applicationDrafts';
import {
  getEmptyValues,
  getPrivateFieldNames,
  isAnyFieldFilledIn,
  valuesFromDraft,
  type ValuesOf,
} from '../common/fields';
import type { ApplicationForm, ApplicationValues } from '../common/useApplicationForm';
import { FIELDS } from './fields';

export type AgentApplyForm = ApplicationValues & ValuesOf<typeof FIELDS>;

export type AgentForm = ApplicationForm<AgentApplyForm>;

export const EMPTY: AgentApplyForm = { agreed: false, step: 0, ocrLegalPersonName: '', ...getEmptyValues(FIELDS) };

export const STEP_LABELS = ['基本信息', '资质证明', '提交审核'];
export const LAST_STEP = STEP_LABELS.length;

export const agentDrafts = createApplicationDraftStore('agent_apply_draft', [
  'idCard',
  ...getPrivateFieldNames(FIELDS),
]);

/** Whether the user has filled in anything, so that a draft is worth saving. */
export const hasContent = (form: AgentApplyForm): boolean => isAnyFieldFilledIn(FIELDS, form);

const readIfNumber = (value: unknown) => (typeof value === 'number' ? readNumber(value) : null);

/** Turns a stored draft into a valid form. */
export const formFromDraft = (draft: Record<string, unknown>): AgentApplyForm => ({
  ...valuesFromDraft(FIELDS, draft),
  agreed: Boolean(draft.agreed),
  step: Math.min(Math.max(Math.trunc(readIfNumber(draft.step) ?? EMPTY.step), 0), LAST_STEP),
  ocrLegalPersonName: readText(draft.ocrLegalPersonName),
  // Ignore an id that was stored as text: it is looked up again by the region's name.
  regionCityId: readIfNumber(draft.regionCityId),
  regionDistrictId: readIfNumber(draft.regionDistrictId),
});
