/*
 * Checks how the app answers questions itself and in which order the service chat shows its rows.
 * The row tests pass invented messages and the app's own lines to buildRows, or to a Transcript
 * that keeps its lines between updates, and compare the contents. Times are in seconds, so 103.7
 * lies after 103.
 */
import { waitFor } from '@testing-library/react-native';

import { apiService } from '../../api/ApiService';
import type { Entry } from '../chat/store/entries';
import { clearFormDrafts } from '../forms/Draft';
import { getIdleAutoReply, loadHelpAnswer } from './answers';
import { buildRows, Transcript, type LocalLine } from './transcript';
import { switchServiceChatTo } from './useServiceChat';

// The order of the checks decides: 人工 wins over a known question in the same text. In the third
// row 下单 wins although 退款 is written first, because LOCAL_FAQS is searched in its own order.
test.each([
  ['如何下单，找人工', '点击下方的"联系人工"按钮'],
  ['佣金怎么算', '达人规则'],
  ['请问如何退款和如何下单', '立即购买'],
  ['天气', '感谢您的咨询'],
])('answers a question itself if the help articles contain no answer: “%s”', (text, words) =>
  expect(getIdleAutoReply(text)).toContain(words),
);

// The image leaves no text after stripping, and no local question matches 如何提现, so the general
// hint remains. The title still comes from the article.
test('suggests an agent if the help article contains only images', async () => {
  const found = { id: 1, question: '如何提现？', answer: '<p><img src="1.png"></p>' };
  jest.spyOn(apiService, 'searchHelpFaqs').mockResolvedValue({ success: true, data: [found] });
  jest.spyOn(apiService, 'searchDarenRules').mockResolvedValue({ success: true, data: [] });
  const answer = await loadHelpAnswer('提现');
  expect(answer).toMatchObject({ title: '如何提现？', text: expect.stringContaining('"联系人工"') });
});

const said = (id: string, timestamp: number, more: Partial<Entry> = {}): Entry => ({
  key: id,
  id,
  timestamp,
  type: 'text',
  content: id,
  senderId: 'service-1',
  isMe: false,
  time: '',
  ...more,
});
const line = (text: string, at: number, more: Partial<LocalLine> = {}): LocalLine => ({
  key: text,
  by: 'system',
  text,
  at,
  ...more,
});
const conversation = (...entries: Entry[]) => ({
  id: 'c2c_service-1',
  getState: () => ({ phase: 'ready' as const, entries, hasOlder: false, olderStatus: 'resting' as const }),
});
const words = (...args: Parameters<typeof buildRows>) => buildRows(...args).map(({ entry }) => entry.content);

// By its own time, 40.5, the question would come first. The 61 passed to buildRows lifts it past
// the messages at 100: 40.5 + 61 = 101.5.
test('shows a question below older answers even if the phone’s clock is slow', () => {
  const store = conversation(said('一', 100), said('二', 100), said('三', 100));
  expect(words([line('问', 40.5)], [store], 61)).toEqual(['一', '二', '三', '问']);
});

// Times alone would put 排队 (103.7) below 您好 (103); `after` ties it to the message at 100.
test('shows a notice of the app below the message after which it appeared', () => {
  const store = conversation(said('在吗', 100), said('您好', 103));
  const lines = [line('排队', 103.7, { after: 100 }), line('已接入', 103.9, { after: 103 })];
  expect(words(lines, [store], 0)).toEqual(['在吗', '排队', '您好', '已接入']);
});

test.each([
  ['hides the messages with the former agent until those in between are loaded', 'resting', ['未发送', '三', '四']],
  ['shows the messages with the former agent if those in between fail to load', 'failed', ['一', '未发送', '三', '四']],
] as const)('after a handover, %s', (_result, olderStatus, expected) => {
  // The failed message is the user's own, so it must stay visible even while 一 is hidden.
  const former = conversation(said('一', 100), said('未发送', 101, { isMe: true, sending: 'failed' }));
  const current = conversation(said('三', 103), said('四', 104));
  const getState = () => ({ ...current.getState(), hasOlder: true, olderStatus });
  expect(words([], [former, { id: 'c2c_service-2', getState }], 0)).toEqual(expected);
});

test('shows automatic answers below the questions if all are from the same second', () => {
  const transcript = new Transcript();
  const unsent = ['问一', '问二'].map((text) => said(text, 100, { isMe: true, sending: 'underWay' }));
  // Each pass shows the questions still unsent, then turns the oldest into a line, so 问二 is still
  // in the chat when 问一 has already left it.
  while (unsent.length > 0) {
    transcript.updateRows([conversation(said('您好', 90), ...unsent)]);
    transcript.add({ by: 'user', text: unsent.shift()!.content, at: 100 });
  }
  transcript.updateRows([conversation(said('您好', 90))]);
  transcript.add({ by: 'service', text: '答', at: 100.9 });
  const rows = transcript.updateRows([conversation(said('您好', 90))]);
  expect(rows.map(({ entry }) => entry.content)).toEqual(['您好', '问一', '问二', '答']);
});

test.each([
  ['本次服务已结束', '本次服务已结束', {}],
  // Without a text, only the app knows who ended the session.
  ['', '会话已结束', {}],
  ['客服已结束本次会话', '会话已结束', { overridesNotice: true }],
])('shows only one notice about the end of a session if the server’s text is “%s”', (message, told, more) => {
  const ended = (id: string) =>
    said(id, 12, { type: 'custom', customPayload: { type: 'session_ended', sessionId: 7, message } });
  // Both notices name session 7, as does the noticeKey of the app's line, so the three must merge
  // into one row. The revoked message must not show its content.
  const store = conversation(said('13800000000', 10, { isRevoked: true }), ended('end'), ended('again'));
  expect(words([line('会话已结束', 13, { noticeKey: 'session_ended 7 c2c_service-1', ...more })], [store], 0)).toEqual([
    '对方已撤回一条消息',
    told,
  ]);
});

test('shows a system notice as a notice even if the server sends it as a chat message', () => {
  const ended = '{"type":"session_ended","session_id":7,"message":"本次服务已结束"}';
  // Both entries have the same id, so the second needs its own key. As the user's own message it
  // stays plain text.
  const store = conversation(said(ended, 12), said(ended, 13, { key: 'own', isMe: true }));
  expect(words([line('会话已结束', 13, { noticeKey: 'session_ended 7 c2c_service-1' })], [store], 0)).toEqual([
    '本次服务已结束',
    ended,
  ]);
});

test('restores a draft to customer service only for its author', async () => {
  switchServiceChatTo('first').setDraft('退款单号是');
  // The last switch is to the empty user, so returning to the author has to bring the draft back.
  for (const user of ['', 'second', '']) expect(switchServiceChatTo(user).draft.getState()).toBe('');
  await clearFormDrafts();
  await waitFor(() => expect(switchServiceChatTo('first').draft.getState()).toBe('退款单号是'));
});
