import { readPayload, wordsOfText } from '../notices/readNotice';
import type { IMessage } from './IMessage';

/** The platform's own accounts, by chat id. They write notices, which people read in feeds of their own. */
export const SYSTEM_ACCOUNTS = ['vaxo_services', 'vaxo_orders', 'vaxo_buz', 'vaxo_dr'];

export const isSystemAccount = (userID: string | undefined) => SYSTEM_ACCOUNTS.includes(userID ?? '');

/** The headline of a notice. A record without one is no reading for people. */
export function noticeTitle(text: string): string {
  const { title } = wordsOfText(text, readPayload(text));
  return title.startsWith('{') ? '[消息]' : title;
}

/** The words under which a message is found and listed. */
export function getMessageAbstract({ isRevoked, type, content, senderId }: IMessage): string {
  if (isRevoked) return '[已撤回]';
  switch (type) {
    case 'text':
      return isSystemAccount(senderId) ? noticeTitle(content) : content || '';
    case 'emoji':
      return content || '';
    case 'image':
      return '[图片]';
    case 'voice':
      return '[语音]';
    case 'video':
      return '[视频]';
    case 'order':
    case 'custom':
      return '[消息]';
  }
}
