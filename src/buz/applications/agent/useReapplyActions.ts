/*
 * Prepares the form before it is opened again, either with earlier data or empty. Both actions
 * return whether the user went ahead, and leave the form's values alone if not.
 */
import type { AgentApplicationRecord } from '../../../api/account/agentApplication';
import { createDialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showConfirm } from '../../../platform/alerts/dialogs';
import { askDraftOrRecord } from '../common/askDraftOrRecord';
import type { ReapplyActions } from '../common/review/ApplicationDetailView';
import { formFromRecord } from './agentApplication';
import { hasContent, type AgentForm } from './agentForm';

/** Returns the actions that open the form again after an application was rejected. */
export const useReapplyActions = (form: AgentForm): ReapplyActions<AgentApplicationRecord> => ({
  edit: async (record) => {
    // A draft that can't be loaded counts as no draft, so the user can still continue from the
    // record.
    const draft = await form.loadDraft().catch(() => undefined);
    const source = draft && hasContent(draft) ? await askDraftOrRecord() : 'record';
    if (!source) return false;
    // `draft!` holds because 'draft' can only be the source after a draft with content was found.
    form.replaceValues(source === 'draft' ? draft! : formFromRecord(record));
    return true;
  },
  startOver: async () => {
    const isSure = await showConfirm(
      createDialogOrigin(),
      '确认重新填写',
      '确定要清空并重新填写吗？之前填写的资料将被清除。',
      {
        no: '取消',
        isDestructive: true,
      },
    );
    // Awaited, so that true is returned only after clearing has finished.
    if (isSure) await form.clearFormAndDraft();
    return isSure;
  },
});
