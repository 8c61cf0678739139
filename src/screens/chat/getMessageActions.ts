import { createConfirmedDeleteAction, createCopyAction } from '../../domains/chat/menuActions';
import type { MenuAction } from '../../domains/chat/MessageMenu';
import { createDialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showAlert } from '../../platform/alerts/dialogs';
import type { ConversationStore } from '../../services/chat/store/ConversationStore';
import type { Entry } from '../../services/chat/store/entries';
import { stopRevokedVoice } from '../../services/chat/voices';

/** The chat server doesn't revoke older messages. */
const MAX_REVOKE_AGE_MS = 120_000;

/** Returns the menu items that are possible for this message right now. `onReply` is called when the user quotes it. */
export function getMessageActions(store: ConversationStore, entry: Entry, onReply: () => void): MenuAction[] {
  const { type, isMe, timestamp, sending } = entry;
  const actions = [createCopyAction(entry)];
  if (type !== 'voice' && !sending) {
    const reply = () => {
      store.changeDraft({ replyTo: entry });
      onReply();
    };
    actions.push({ label: '引用', icon: 'reply', onPress: reply });
  }
  if (isMe && !sending && Date.now() - timestamp * 1000 < MAX_REVOKE_AGE_MS)
    actions.push({ label: '撤回', icon: 'undo', onPress: () => void revoke(store, entry) });
  // A message that is being sent can't be stopped any more, so it can't be deleted.
  if (sending !== 'underWay') actions.push(createConfirmedDeleteAction(() => store.remove(entry)));
  return actions;
}

async function revoke(store: ConversationStore, entry: Entry): Promise<void> {
  const origin = { ...createDialogOrigin(), actionName: '撤回消息' };
  if (await store.revoke(entry)) stopRevokedVoice(entry.id);
  else showAlert(origin, '提示', '撤回失败，可能超过 2 分钟或网络异常');
}
