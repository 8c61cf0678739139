/*
 * Fills the form from a draft or from the refused application, or empties it after a confirmation.
 * The returned boolean tells the caller whether that happened or the user backed out.
 */
import type { AgentApplicationRecord } from '../../../api/account/agentApplication';
import { createDialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showConfirm } from '../../../platform/alerts/dialogs';
import { chooseSource } from '../common/chooseSource';
import type { WaysBack } from '../common/review/DetailView';
import { formOf } from './agentApplication';
import { hasContent, type AgentForm } from './agentForm';

/** The ways back into the form for an application that was refused. */
export const useReentry = (form: AgentForm): WaysBack<AgentApplicationRecord> => ({
  edit: async (record) => {
    const draft = await form.readDraft().catch(() => undefined);
    // The user is asked only if the draft has content. Otherwise there is nothing to choose
    // between, and the record is used.
    const source = draft && hasContent(draft) ? await chooseSource() : 'record';
    // No choice means cancelled: return before `refill` overwrites anything.
    if (!source) return false;
    form.refill(source === 'draft' ? draft! : formOf(record));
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
    // If `finish` fails, the rejection reaches the caller and true isn't returned.
    if (isSure) await form.finish();
    return isSure;
  },
});
