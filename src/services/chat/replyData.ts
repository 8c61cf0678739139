import type { IGroupMessage, IMessage, MessageType } from './IMessage';

/** As much of a message as a reply tells of it. */
export type Quoted = Pick<IMessage, 'id' | 'type' | 'content' | 'senderId'> &
  Partial<Pick<IGroupMessage, 'senderName'>>;

const ABSTRACT_LENGTH = 100;

const ABSTRACTS: Partial<Record<MessageType, string>> = {
  image: '[图片]',
  voice: '[语音消息]',
  video: '[视频]',
  order: '[订单信息]',
};

/** Numbers of the reply's own; they are not the SDK's element types. */
const TYPES: Partial<Record<MessageType, number>> = { text: 1, emoji: 1, image: 2, voice: 3, video: 5, order: 6 };

export function getReplyAbstract({ type, content }: Pick<IMessage, 'type' | 'content'>): string {
  const word = ABSTRACTS[type];
  if (word) return word;
  if (type === 'text' || type === 'emoji') return content?.trim().slice(0, ABSTRACT_LENGTH) || '[文本]';
  return content?.slice(0, ABSTRACT_LENGTH) || '[消息]';
}

export const getReplyElemType = ({ type }: Pick<IMessage, 'type'>): number => TYPES[type] ?? 1;

/** What a reply carries about the message that it quotes. */
export const replyData = (quoted: Quoted): string =>
  JSON.stringify({
    messageReply: {
      messageID: quoted.id,
      messageAbstract: getReplyAbstract(quoted),
      messageSender: quoted.senderName || quoted.senderId || '',
      messageType: getReplyElemType(quoted),
      version: 1,
    },
  });
