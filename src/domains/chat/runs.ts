import type { Entry } from '../../services/chat/store/entries';

/** After a pause, the same speaker begins anew. */
const PAUSE_S = 300;

/** Whether the second message goes on where the first left off: they stand close, under one face. */
export function goesOn(one: Entry | undefined, next: Entry | undefined): boolean {
  if (!one || !next || isRemark(one) || isRemark(next)) return false;
  const isOneSpeaker = one.isMe === next.isMe && (one.isMe || one.senderId === next.senderId);
  return isOneSpeaker && next.timestamp - one.timestamp < PAUSE_S;
}

const isRemark = ({ notice, isRevoked }: Entry) => Boolean(notice) || Boolean(isRevoked);
