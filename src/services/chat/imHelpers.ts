import { DAY_MS, formatMonthAndDay, formatTimeAgo, formatTimeOfDay } from '../formats/clock';
import type { Conversation } from './conversations';
import type { IMessage } from './IMessage';
import { getNoticeTitle, isSystemAccount } from './messageAbstract';

/**
 * Formats a Unix time in seconds for a list, for example "昨天 14:05" (yesterday). "Yesterday" means 24 to 48 hours ago,
 * not the calendar day.
 */
export function formatMessageTime(seconds?: number): string {
  if (!seconds) return '';
  const date = new Date(seconds * 1000);
  const elapsed = Date.now() - date.getTime();
  if (elapsed < 0) return formatTimeOfDay(date);
  if (elapsed >= 7 * DAY_MS) return formatMonthAndDay(date);
  const isYesterday = elapsed >= DAY_MS && elapsed < 2 * DAY_MS;
  return isYesterday ? `昨天 ${formatTimeOfDay(date)}` : formatTimeAgo(elapsed);
}

const ICONS = {
  order: { glyph: 'x31daifahuo', color: '#22c55e' },
  system: { glyph: 'xtongzhizhongxin_o', color: '#3b82f6' },
  group: { glyph: 'xtongxunlu', color: 'rgb(255,80,0)' },
  single: { glyph: 'xwo', color: '#8b5cf6' },
  kefu: { glyph: 'xkefu', color: '#06b6d4' },
  merchant: { glyph: 'xshanghupiliangruzhu', color: '#f97316' },
  service: { glyph: 'xkefu', color: '#3b82f6' },
} as const;

const DEFAULT_ICON = { glyph: 'xxiaoxi-zhihui', color: '#64748b' } as const;

/** No screen uses this function, because conversation lists show profile pictures instead of icons. */
export const getMessageTypeIcon = (kind: string) => (kind in ICONS ? ICONS[kind as keyof typeof ICONS] : DEFAULT_ICON);

export const convertConversationToMessageItem = (
  {
    conversationID,
    userID,
    groupID,
    showName,
    faceUrl,
    lastMessage,
    lastMessageTime,
    unreadCount,
    isPinned,
  }: Conversation,
  category?: string,
  subCategory?: string,
) => ({
  id: conversationID || `c2c_${userID || groupID || 'unknown'}`,
  username: showName || '未知',
  // On phones, the last message is missing if it was a notice that a user has joined or left the group.
  mess: getMessagePreview(lastMessage) || (groupID && lastMessageTime ? '[消息]' : '暂无消息'),
  category,
  subCategory,
  unread: unreadCount || 0,
  time: formatMessageTime(lastMessageTime),
  pinned: isPinned || false,
  faceUrl,
  userID,
  groupID,
});

export function getMessagePreview(message: IMessage | undefined): string {
  if (!message) return '';
  if (message.isRevoked) return '[已撤回]';
  switch (message.type) {
    case 'text':
      return (
        (isSystemAccount(message.senderId) ? getNoticeTitle(message.content) : message.content).trim() || '[文本消息]'
      );
    case 'image':
      return '[图片]';
    case 'video':
      return '[视频]';
    case 'voice':
      return `[语音] ${message.voiceDuration ?? 0}秒`;
    case 'order':
      return '[订单]';
    case 'emoji':
      return message.content || '[表情]';
    case 'custom':
      // The content of custom messages is data for the app, not text for the user.
      return '[消息]';
  }
}
