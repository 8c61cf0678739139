/*
 * Feeds hand-made SDK messages through `IMService` and checks the converted chat message: type and
 * content, duration, sender, revocation and time label. Most tests are tables, in which a row
 * holds a message and the fields expected from it. One logged-in service is shared by all of them,
 * and its user id "me" is what the sender tests rely on.
 */
import { createFakeChatSdk } from '../../../tests/fakeChatSdk';
import type { SdkMessage } from '../../platform/chat/chatSdk.types';
import { IMService } from './IMService';

const chat = new IMService(createFakeChatSdk().sdk);
// The login must come before the conversions, since a message without a sender takes the id "me"
// from it.
beforeAll(async () => {
  await chat.init({ sdkAppID: 1 });
  await chat.login('me', 'sig');
});

const convert = (message: SdkMessage, isMe = false) => chat.convertSDKMessageToIMessage(message, isMe);
/**
 * Text is passed on without encoding, so that a row can hold broken JSON such as `{"type":`. The
 * second argument 6 puts the same data into a file element.
 */
const custom = (data: unknown, elemType = 2): SdkMessage => ({
  elemType,
  customElem: { data: typeof data === 'string' ? data : JSON.stringify(data) },
});
const text = (content: string): SdkMessage => ({ elemType: 1, textElem: { text: content } });
const image = { type: 'image', url: 'https://pictures/1.jpg' };
const claimed = { type: 'session_claimed', sessionId: 7 };

// The rows cover the borders between types. For example, `{ type: 'new' }` becomes an image in a
// custom element and text in a file element, and two emoji are text because they exceed two UTF-16
// units.
test.each<[string, SdkMessage, object]>([
  ['one emoji', text('👍'), { type: 'emoji', content: '👍' }],
  ['two emoji', text('👍👍'), { type: 'text' }],
  ['a Chinese character and an emoji', text('好☀'), { type: 'emoji' }],
  ['an empty text', text(''), { type: 'text', content: '' }],
  ['a text outside of `textElem`', { elemType: 1, msgText: '你好' }, { type: 'text', content: '你好' }],
  [
    'a text in the list of elements',
    { elemType: 1, elemList: [{ elemType: 1, textElem: { text: '你好' } }] },
    { content: '你好' },
  ],
  ['an image URL', custom(image), { type: 'image', content: '图片', imageUri: image.url, customPayload: image }],
  [
    'an image without a URL',
    custom({ type: 'image' }),
    { type: 'image', imageUri: undefined, customPayload: { type: 'image' } },
  ],
  [
    'a video URL',
    custom({ type: 'video', url: 'v.mp4', duration: 13, snapshotUrl: '' }),
    { type: 'video', content: '[视频]', videoUri: 'v.mp4', videoDuration: 13, videoSnapshotUri: '' },
  ],
  [
    'a video whose duration is text',
    custom({ type: 'video', url: 'v.mp4', duration: '13.5' }),
    { videoDuration: 13.5 },
  ],
  [
    'an order',
    custom({ type: 'order', orderData: { orderId: 1 } }),
    { type: 'order', content: '订单信息', orderData: { orderId: 1, products: [] } },
  ],
  ['a customer-service notice', custom(claimed), { type: 'custom', content: JSON.stringify(claimed) }],
  ['a customer-service notice in a file element', custom(claimed, 6), { type: 'custom' }],
  ['unknown data', custom({ type: 'new' }), { type: 'image' }],
  ['unknown data in a file element', custom({ type: 'new' }, 6), { type: 'text' }],
  ['no data', custom('null'), { type: 'image', customPayload: undefined }],
  ['broken data', custom('{"type":'), { type: 'image', customPayload: undefined }],
  [
    'a voice element next to an image element',
    { elemList: [{ elemType: 3 }, { elemType: 4, duration: 3 }] },
    { type: 'voice', voiceDuration: 3 },
  ],
  [
    'a video element next to others',
    { elemList: [{ elemType: 3 }, { elemType: 4 }, { elemType: 5 }] },
    { type: 'video' },
  ],
  [
    'a reply',
    { ...text('好'), cloudCustomData: '{"messageReply":{"messageID":"m1","messageAbstract":"在吗"}}' },
    { replyToMessageId: 'm1', replyToAbstract: '在吗' },
  ],
  [
    'a reply with an object instead of a text',
    { ...text('好'), cloudCustomData: '{"messageReply":{"messageID":7,"messageAbstract":{"a":1}}}' },
    { replyToMessageId: '7', replyToAbstract: undefined },
  ],
  [
    'an order with objects instead of texts',
    custom({
      type: 'order',
      orderData: { shopName: { a: 1 }, totalPrice: 9, products: [null, { name: ['x'], id: 1 }] },
    }),
    { orderData: { totalPrice: 9, products: [{ id: 1 }] } },
  ],
  ['an invalid reply', { ...text('好'), cloudCustomData: 'null' }, { replyToMessageId: undefined }],
])('recognises the type and the content of a chat message with %s', (_name, message, expected) => {
  const converted = convert(message);
  // Spreading `converted` first limits the check to the fields named in the row. Unlike
  // `toMatchObject`, this compares nested objects completely, so a leftover `shopName` in
  // `orderData` would fail, and it treats a missing field like an undefined one.
  expect(converted).toEqual({ ...converted, ...expected });
});

test.each([
  [59, 59],
  [3600, 3600],
  [4500, 5],
  [60_000, 60],
  ['12', 12],
  [-1, undefined],
  ['x', undefined],
])('reads the voice duration %p as %p seconds', (duration, seconds) =>
  expect(convert({ elemType: 4, soundElem: { duration } }).voiceDuration).toBe(seconds),
);

// The sender's id decides first: " you " is trimmed and outweighs both `isSelf` and the argument.
// Only without an id do the flag and the argument matter, and with neither the sender is
// "unknown".
test.each<[SdkMessage, boolean, object]>([
  [{ sender: 'me' }, false, { isMe: true, senderId: 'me' }],
  [{ sender: ' you ', isSelf: true }, true, { isMe: false, senderId: 'you' }],
  [{}, true, { isMe: true, senderId: 'me' }],
  [{ userID: 'you' }, false, { isMe: false, senderId: 'you' }],
  [{}, false, { isMe: false, senderId: 'unknown' }],
  [{ isSelf: '1' }, false, { isMe: true }],
])('recognises who has sent a chat message: %j, %s → %j', (message, isMe, expected) => {
  expect(convert(message, isMe)).toMatchObject(expected);
});

// The flag is a bit, not a number: 3 contains the bit 2, whereas 4 doesn't. The text "2" works
// too, but not for a text message that still has its content.
test.each<[SdkMessage, true | undefined]>([
  [{ status: 6 }, true],
  [{ status: 'Revoked' }, true],
  [{ isRevoked: true }, true],
  [{ msgFlagBits: 3 }, true],
  [{ elemType: 0, msgFlagBits: '2' }, true],
  [{ elemType: 1, msgFlagBits: '2', text: 'a' }, undefined],
  [{ status: 2, msgFlagBits: 4 }, undefined],
])('recognises whether a message was revoked: %j → %s', (message, isRevoked) => {
  // `toBe` insists on undefined for a message that wasn't revoked; `false` would fail.
  expect(convert(message).isRevoked).toBe(isRevoked);
});

test('adds the sender’s name to a group message', () => {
  // The message carries an id but no name, so the placeholder "用户" (user) is expected.
  expect(chat.convertSDKMessageToIGroupMessage({ ...text('大家好'), sender: 'you' }, false)).toMatchObject({
    senderName: '用户',
    content: '大家好',
  });
});

test('formats the time of a message by its age', () => {
  // Months count from 0, so this is noon on 20 May in local time. Fixing the clock keeps the ages
  // below exact.
  const now = new Date(2026, 4, 20, 12, 0).getTime();
  jest.spyOn(Date, 'now').mockReturnValue(now);
  const label = (secondsAgo: number) => chat.formatTime(now / 1000 - secondsAgo);
  const [minute, hour, day] = [60, 3600, 86_400];
  // Ages are counted in full units, not calendar days. One second under an hour gives 59 minutes,
  // and 47 hours is one full day, hence "昨天" (yesterday) although the date is 18 May. From 7 days
  // on the date appears. The negative age lies 10 minutes ahead and shows the plain time.
  const labels = [30, hour - 1, 23 * hour, 47 * hour, 6 * day + 23 * hour, 7 * day, -10 * minute].map(label);
  expect(labels).toEqual(['刚刚', '59分钟前', '13:00', '昨天 13:00', '6天前', '05/13', '12:10']);
  // The labels above pass seconds; this call passes milliseconds, and both must be understood.
  expect(chat.formatTime(now - 30_000)).toBe('刚刚');
});
