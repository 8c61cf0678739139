/*
 * Checks the time labels and previews of the conversation list. The first test freezes the clock
 * and compares labels for chosen ages; the second varies one conversation record and compares the
 * resulting previews.
 */
import { convertConversationToMessageItem, formatMessageTime } from './imHelpers';

test('shows how long ago the last message was sent', () => {
  const now = new Date(2026, 4, 20, 12, 0).getTime();
  jest.spyOn(Date, 'now').mockReturnValue(now);
  const [minute, hour, day] = [60, 3600, 86_400];
  // Ages are in seconds, like the argument. 90 minutes round down to one hour, 30 hours before
  // noon on 20 May is 06:00 on the 19th, and 8 days exceed the 7-day limit, so a date appears.
  const labels = [30, 59 * minute, 90 * minute, 30 * hour, 3 * day, 8 * day].map((ago) =>
    formatMessageTime(now / 1000 - ago),
  );
  expect(labels).toEqual(['刚刚', '59分钟前', '1小时前', '昨天 06:00', '3天前', '05/12']);
  expect(formatMessageTime(now / 1000 + 5)).toBe('12:00');
  expect(formatMessageTime(0)).toBe('');
});

test('shows a preview of the last message in the conversation list', () => {
  const conversation = {
    conversationID: 'c2c_you',
    type: 'C2C',
    showName: '许佳宁',
    unreadCount: 2,
    lastMessageTime: 0,
    isPinned: false,
  } as const;
  const voice = {
    id: 'm',
    type: 'voice',
    content: '语音消息',
    voiceDuration: 4,
    senderId: 'you',
    isMe: false,
    time: '',
    timestamp: 1,
  } as const;
  expect(convertConversationToMessageItem(conversation)).toMatchObject({
    id: 'c2c_you',
    username: '许佳宁',
    mess: '暂无消息',
    unread: 2,
    time: '',
  });
  const group = { ...conversation, groupID: 'neighbours' };
  expect(convertConversationToMessageItem(group).mess).toBe('暂无消息');
  // A group with a last message time but no message had some activity, so it doesn't count as
  // empty.
  expect(convertConversationToMessageItem({ ...group, lastMessageTime: 1 }).mess).toBe('[消息]');
  expect(convertConversationToMessageItem({ ...conversation, lastMessage: voice }).mess).toBe('[语音] 4秒');
  expect(convertConversationToMessageItem({ ...conversation, lastMessage: { ...voice, isRevoked: true } }).mess).toBe(
    '[已撤回]',
  );
  // For this sender, the content is JSON, and only its title may appear.
  const notice = {
    ...voice,
    type: 'text',
    senderId: 'vaxo_orders',
    content: '{"title":"付款成功","info":[]}',
  } as const;
  expect(convertConversationToMessageItem({ ...conversation, lastMessage: notice }).mess).toBe('付款成功');
});
