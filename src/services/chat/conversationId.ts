import { CONVERSATION_TYPE, type SdkConversation } from '../../platform/chat/chatSdk.types';

/** "c2c_" and the user's id or "group_" and the group's, whichever way the SDK writes its own; empty when it can't be told. */
export function conversationIdOf({ conversationID: id = '', type, userID, groupID }: SdkConversation): string {
  if (type === CONVERSATION_TYPE.GROUP) {
    if (id.startsWith('group_')) return id;
    return groupID || id ? `group_${groupID || id}` : '';
  }
  if (id.startsWith('c2c_')) return id;
  if (id.startsWith('C2C')) return `c2c_${id.slice(3)}`;
  const user = userID || id.replace(/^c2c/i, '');
  return user ? `c2c_${user}` : '';
}
