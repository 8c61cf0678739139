import type { IGroupMessage, IMessage, MessageType } from './IMessage';

/** The fields of a message that are needed to quote it. */
export type QuotedMessage = Pick<IMessage, 'id' | 'type' | 'content' | 'senderId'> &
  Partial<Pick<IGroupMessage, 'senderName'>>;

const MAX_ABSTRACT_LENGTH = 100;

/** Numbers for the message types in replies. They differ from the SDK's element types. */
const REPLY_TYPES: Record<MessageType, number> = {
  text: 1,
  emoji: 1,
  image: 2,
  voice: 3,
  video: 5,
  order: 6,
  custom: 1,
};

export function getReplyAbstract({ type, content }: Pick<IMessage, 'type' | 'content'>): string {
  switch (type) {
    case 'text':
    case 'emoji':
      return content?.trim().slice(0, MAX_ABSTRACT_LENGTH) || '[文本]';
    case 'image':
      return '[图片]';
    case 'voice':
      return '[语音消息]';
    case 'video':
      return '[视频]';
    case 'order':
      return '[订单信息]';
    case 'custom':
      return content?.slice(0, MAX_ABSTRACT_LENGTH) || '[消息]';
  }
}

export const getReplyElemType = ({ type }: Pick<IMessage, 'type'>): number => REPLY_TYPES[type];

/** Returns the JSON text in which a reply describes the quoted message. */
export const createReplyData = (quoted: QuotedMessage): string =>
  JSON.stringify({
    messageReply: {
      messageID: quoted.id,
      messageAbstract: getReplyAbstract(quoted),
      messageSender: quoted.senderName || quoted.senderId || '',
      messageType: getReplyElemType(quoted),
      version: 1,
    },
  });
