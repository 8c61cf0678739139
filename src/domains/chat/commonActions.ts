/*
 * Builds menu entries for copying and deleting a message. Each function returns a plain object,
 * and its work starts only when `onPress` is called.
 */
import { createDialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showConfirm } from '../../platform/alerts/dialogs';
import { getReplyAbstract } from '../../services/chat/replyData';
import type { Entry } from '../../services/chat/store/entries';
import { copyText } from '../../services/copyText';
import type { MenuAction } from './MessageMenu';

export function copying(entry: Entry): MenuAction {
  const { type, content } = entry;
  // Text and emoji messages are copied as they are; other types, such as images, give their reply
  // abstract.
  const words = type === 'text' || type === 'emoji' ? content : getReplyAbstract(entry);
  return { label: '复制', icon: 'copy', onPress: () => void copyText(words) };
}

export function deleting(remove: () => void): MenuAction {
  const choices = { yes: '删除', no: '取消', isDestructive: true };
  const onPress = async () => {
    // `remove` runs only after the user confirms.
    if (await showConfirm(createDialogOrigin(), '删除消息', '确定从本地删除这条消息？', choices)) remove();
  };
  return { label: '删除', icon: 'xshanchu', danger: true, onPress: () => void onPress() };
}
