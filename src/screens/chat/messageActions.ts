/*
 * Builds the menu of a message from its type, sender, age and sending state. The actions work on
 * the conversation store passed in. Because the age counts, the result only holds for the moment
 * of the call.
 */
import { copying, deleting } from '../../domains/chat/commonActions';
import type { MenuAction } from '../../domains/chat/MessageMenu';
import { createDialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showAlert } from '../../platform/alerts/dialogs';
import type { ConversationStore } from '../../services/chat/store/ConversationStore';
import type { Entry } from '../../services/chat/store/entries';

/** The chat service takes nothing back after this. */
const REVOKE_LIMIT_MS = 120_000;

/** What can be done with a message now. */
export function messageActions(store: ConversationStore, entry: Entry, onReply: () => void): MenuAction[] {
  const { type, isMe, timestamp, sending } = entry;
  const actions = [copying(entry)];
  if (type !== 'voice' && !sending) {
    const reply = () => {
      // The quoted message is put into the draft before onReply runs, so the caller can rely on it
      // being there.
      store.changeDraft({ replyTo: entry });
      onReply();
    };
    actions.push({ label: '引用', icon: 'reply', onPress: reply });
  }
  // The timestamp is in seconds and Date.now() in milliseconds, hence the factor. After 119
  // seconds the action is still offered, after 120 it isn't.
  if (isMe && !sending && Date.now() - timestamp * 1000 < REVOKE_LIMIT_MS)
    actions.push({ label: '撤回', icon: 'undo', onPress: () => void revoke(store, entry) });
  // What is under way can't be stopped any more.
  if (sending !== 'underWay') actions.push(deleting(() => store.remove(entry)));
  return actions;
}

async function revoke(store: ConversationStore, entry: Entry): Promise<void> {
  // Created before the wait, so that the alert belongs to the moment of the press and not to that
  // of the answer.
  const origin = { ...createDialogOrigin(), actionName: '撤回消息' };
  if (!(await store.revoke(entry))) showAlert(origin, '提示', '撤回失败，可能超过 2 分钟或网络异常');
}
