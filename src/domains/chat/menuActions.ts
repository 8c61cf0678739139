/*
 * Creates the menu actions that copy a message or delete it after a confirmation. The caller
 * supplies the actual removal, so nothing here touches the message store.
 */
import { createDialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showConfirm } from '../../platform/alerts/dialogs';
import { getReplyAbstract } from '../../services/chat/replyData';
import type { Entry } from '../../services/chat/store/entries';
import { copyText } from '../../services/copyText';
import type { MenuAction } from './MessageMenu';

export function createCopyAction(entry: Entry): MenuAction {
  const { type, content } = entry;
  // The text is fixed when the action is created, so later changes to the entry don't affect what
  // is copied.
  const text = type === 'text' || type === 'emoji' ? content : getReplyAbstract(entry);
  return { label: '复制', icon: 'copy', onPress: () => void copyText(text) };
}

export function createConfirmedDeleteAction(remove: () => void): MenuAction {
  const options = { yes: '删除', no: '取消', isDestructive: true };
  const onPress = async () => {
    // Waits for the answer first; if the user declines, the message stays.
    if (await showConfirm(createDialogOrigin(), '删除消息', '确定从本地删除这条消息？', options)) remove();
  };
  return { label: '删除', icon: 'xshanchu', isDestructive: true, onPress: () => void onPress() };
}
