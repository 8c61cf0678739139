/*
 * Checks which errors reach the user in their own words: a message must still be Chinese, without
 * two English words in a row, once the native prefix is gone. Other messages give way to the
 * fallback.
 */
import { getUserErrorMessage } from './getUserErrorMessage';

/**
 * The line break matters: the prefix must be removed across lines.
 */
const wrapped = (reason: string) =>
  new Error(`Call to function 'WeChat.registerApp' has been rejected.\n→ Caused by: ${reason}`);

test.each([
  [wrapped('微信注册失败'), '微信注册失败'],
  [wrapped('java.io.IOException: unexpected end of stream\n→ Caused by: 磁盘已满'), '磁盘已满'],
  [wrapped('java.io.IOException: unexpected end of stream'), '请稍后重试'],
  [new Error('/storage/emulated/0/DCIM/微信视频.mp4: open failed: ENOENT'), '请稍后重试'],
  [new Error('APK 下载失败: HTTP 404'), 'APK 下载失败: HTTP 404'],
  [new TypeError("undefined is not an object (evaluating 'a.b')"), '请稍后重试'],
  [new Error('未获取到 Apple identityToken'), '未获取到 Apple identityToken'],
  [undefined, '请稍后重试'],
])('shows only the part of an error that users can understand: %s', (error, words) => {
  expect(getUserErrorMessage(error, '请稍后重试')).toBe(words);
});
