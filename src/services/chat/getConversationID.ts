import { CONVERSATION_TYPE, type SdkConversation } from '../../platform/chat/chatSdk.types';

/**
 * Returns "c2c_" and the user's id, or "group_" and the group's id, for all formats that the SDK uses. Returns an empty
 * string if the record contains no id.
 */
export function getConversationID({ conversationID: id = '', type, userID, groupID }: SdkConversation): string {
  if (type === CONVERSATION_TYPE.GROUP) {
    if (id.startsWith('group_')) return id;
    return groupID || id ? `group_${groupID || id}` : '';
  }
  if (id.startsWith('c2c_')) return id;
  if (id.startsWith('C2C')) return `c2c_${id.slice(3)}`;
  const user = userID || id.replace(/^c2c/i, '');
  return user ? `c2c_${user}` : '';
}
