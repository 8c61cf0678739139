/*
 * Checks the sending functions of `IMService` against a fake SDK. Each test passes the SDK's
 * answers by method name, then looks at the returned message, the recorded calls or the stored
 * error.
 */
import { createFakeChatSdk } from '../../../tests/fakeChatSdk';
import type { IMessage } from './IMessage';
import { IMService } from './IMService';

const sent = { code: 0, data: { msgID: 'm1', sender: 'me', elemType: 1 } };
const made = { code: 0, data: { id: 'draft' } };

/**
 * Logs in first, because the sending functions return null without calling the SDK while nobody is
 * logged in.
 */
async function logIn(answers: Parameters<typeof createFakeChatSdk>[0]) {
  const fake = createFakeChatSdk(answers);
  const chat = new IMService(fake.sdk);
  await chat.init({ sdkAppID: 1 });
  await chat.login('me', 'sig');
  return { ...fake, chat };
}

test('rounds the duration of a sent video to whole seconds', async () => {
  const { chat, getCalls } = await logIn({ sendC2CCustomMessage: sent });
  expect(await chat.sendVideoMessageByCosUrl('you', 'v.mp4', 12.6)).toMatchObject({
    type: 'video',
    videoUri: 'v.mp4',
    videoDuration: 12.6,
  });
  // The payload is compared as text, so the order of its keys matters. Only the payload has the
  // rounded 13; the returned message keeps 12.6.
  expect(getCalls('sendC2CCustomMessage')[0]?.args).toEqual([
    '{"type":"video","url":"v.mp4","duration":13,"snapshotUrl":""}',
    'you',
  ]);
});

const said = (type: IMessage['type'], content: string): IMessage => ({
  id: 'q',
  type,
  content,
  senderId: 'you',
  isMe: false,
  time: '',
  timestamp: 1,
});

test.each<[IMessage, string, number]>([
  [said('image', '图片'), '[图片]', 2],
  [said('text', ` ${'长'.repeat(150)}`), '长'.repeat(100), 1],
  [said('text', '  '), '[文本]', 1],
  [said('custom', ''), '[消息]', 1],
])('describes the quoted message in a reply: %j', async (quoted, messageAbstract, messageType) => {
  const { chat, getCalls } = await logIn({ createTextMessage: made, sendMessage: sent });
  await chat.sendReplyMessage('you', '好', quoted);
  const messageReply = { messageID: 'q', messageAbstract, messageSender: 'you', messageType, version: 1 };
  expect(getCalls('sendMessage')[0]?.args[0]).toEqual({
    id: 'draft',
    receiver: 'you',
    groupID: '',
    cloudCustomData: JSON.stringify({ messageReply }),
  });
});

test('returns the reason why the last message wasn’t sent', async () => {
  const { chat, results } = await logIn({ sendC2CTextMessage: { code: 20007, desc: 'blocked' } });
  expect(await chat.sendTextMessage('you', '在吗')).toBeNull();
  expect(chat.getLastSendError()).toEqual({ code: 20007, desc: 'blocked' });
  // A rejected call has no code, so the error contains only the description.
  results.createSoundMessage = () => Promise.reject(new Error('no such file'));
  expect(await chat.sendVoiceMessage('you', 'a.m4a', 2)).toBeNull();
  expect(chat.getLastSendError()).toEqual({ desc: 'no such file' });
  await chat.logout();
  // The old error is cleared before the login is checked, which is why null is left after the
  // logout.
  expect(await chat.sendCustomMessage('you', {})).toBeNull();
  expect(chat.getLastSendError()).toBeNull();
});

// The first video fails when it is created, the second when it is sent; the reason must survive
// from both steps. The pattern for the size limit accepts 'exceeds' as well as 'exseeds'.
test.each([
  [{ createVideoMessage: { code: 1, desc: 'File Size exseeds limit' } }, '视频文件过大'],
  [{ createVideoMessage: made, sendMessage: { code: 1, desc: 'failed to sign' } }, '视频上传失败：签名校验失败'],
])('explains why a video can’t be sent: %j', async (answers, words) => {
  const { chat } = await logIn(answers);
  await expect(chat.sendVideoMessage('you', 'a.MOV', 3.4)).rejects.toThrow(words);
});

test('refuses to revoke a message without an id', async () => {
  const { chat, getCalls } = await logIn({});
  // The id is trimmed to an empty text, so the SDK isn't called.
  expect(await chat.revokeMessage('  ')).toBe(false);
  expect(getCalls('revokeMessage')).toHaveLength(0);
});
