import type { IGroupMessage, IMessage, MessageType } from './IMessage';

/** As much of a message as a reply tells of it. */
export type Quoted = Pick<IMessage, 'id' | 'type' | 'content' | 'senderId'> &
  Partial<Pick<IGroupMessage, 'senderName'>>;

const ABSTRACT_LENGTH = 100;

/** Numbers of the reply's own; they are not the SDK's element types. */
const TYPES: Record<MessageType, number> = { text: 1, emoji: 1, image: 2, voice: 3, video: 5, order: 6, custom: 1 };

export function getReplyAbstract({ type, content }: Pick<IMessage, 'type' | 'content'>): string {
  switch (type) {
    case 'text':
    case 'emoji':
      return content?.trim().slice(0, ABSTRACT_LENGTH) || '[文本]';
    case 'image':
      return '[图片]';
    case 'voice':
      return '[语音消息]';
    case 'video':
      return '[视频]';
    case 'order':
      return '[订单信息]';
    case 'custom':
      return content?.slice(0, ABSTRACT_LENGTH) || '[消息]';
  }
}

export const getReplyElemType = ({ type }: Pick<IMessage, 'type'>): number => TYPES[type];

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
