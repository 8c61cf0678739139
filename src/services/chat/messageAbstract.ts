import { noticeFromText, parsePayload } from '../notices/noticeText';
import type { IMessage } from './IMessage';

/** Chat ids of the server's own accounts. They send notices, which have their own screens. */
export const SYSTEM_ACCOUNTS = ['vaxo_services', 'vaxo_orders', 'vaxo_buz', 'vaxo_dr'];

export const isSystemAccount = (userID: string | undefined) => SYSTEM_ACCOUNTS.includes(userID ?? '');

/** Returns the title of a notice, or "[消息]" (message) if the notice contains only data for the app. */
export function getNoticeTitle(text: string): string {
  const { title } = noticeFromText(text, parsePayload(text));
  return title.startsWith('{') ? '[消息]' : title;
}

/** Returns the text by which the search finds a message, and which the search results show. */
export function getMessageAbstract({ isRevoked, type, content, senderId }: IMessage): string {
  if (isRevoked) return '[已撤回]';
  switch (type) {
    case 'text':
      return isSystemAccount(senderId) ? getNoticeTitle(content) : content || '';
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
