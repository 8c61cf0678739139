import type { Entry } from '../../services/chat/store/entries';

/** If more time passes between two messages, the second one starts a new group. */
const MAX_PAUSE_S = 300;

/**
 * Returns whether the next message belongs to the same group. Messages of a group stand close together and share one
 * avatar.
 */
export function areMessagesGrouped(message: Entry | undefined, nextMessage: Entry | undefined): boolean {
  if (!message || !nextMessage || isNotice(message) || isNotice(nextMessage)) return false;
  const isSameSender = message.isMe === nextMessage.isMe && (message.isMe || message.senderId === nextMessage.senderId);
  return isSameSender && nextMessage.timestamp - message.timestamp < MAX_PAUSE_S;
}

const isNotice = ({ notice, isRevoked }: Entry) => Boolean(notice) || Boolean(isRevoked);
