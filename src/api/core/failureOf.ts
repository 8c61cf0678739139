import { NO_ANSWER_MESSAGE, type ApiResult } from './ApiResult';
import type { HttpReply } from './fetchJson';

const BUSY_MESSAGE = '服务器有点忙，请稍后再试';

/** A gateway has waited for the platform in vain, as with a 504. */
const TIMED_OUT = 408;

const TOO_MANY = 429;
const SESSION_OVER = 401;

/** Unlike the other 5xx, it comes from the platform itself. */
const BROKEN_OFF = 500;

/**
 * The record that an error reply becomes, or none at all. What comes with a 5xx may be the words of whatever stands
 * between us and the platform, or of a platform that broke half-way: it may have carried out the call all the same.
 */
export function failureOf(reply: HttpReply | undefined): ApiResult {
  if (!reply) return { success: false, message: NO_ANSWER_MESSAGE, outcomeUnknown: true };
  const { status } = reply;
  const { msg, data, ...told } = (reply.body ?? {}) as Partial<ApiResult> & { msg?: string };
  const message = told.message ?? msg;
  if (status < 500 && status !== TIMED_OUT) {
    const isOwn = hasChinese(message) && status !== TOO_MANY;
    return {
      success: false,
      message: hasChinese(message) ? message : `请求失败（${status}），请稍后重试`,
      data,
      ...(!isOwn && status !== SESSION_OVER && { notProcessed: true }),
    };
  }
  if (status === BROKEN_OFF && isOwnSentence(message))
    return { success: false, message, data, outcomeUnknown: true, serverText: message };
  return { success: false, message: beginsInChinese(message) ? message : BUSY_MESSAGE, data, outcomeUnknown: true };
}

/** A gateway's "Too Many Requests" tells people nothing. */
const hasChinese = (message: unknown): message is string =>
  typeof message === 'string' && /\p{Script=Han}/u.test(message);

/** "502 网关超时" and "Internal Server Error" don't. */
const beginsInChinese = (message: unknown): message is string =>
  typeof message === 'string' && /^\p{Script=Han}/u.test(message);

/** "24小时内登录次数过多" is for people. "500 内部错误" is not, though "500元以上需要短信验证" is. */
const isOwnSentence = (message: unknown): message is string =>
  typeof message === 'string' &&
  /^\P{L}*\p{Script=Han}/u.test(message) &&
  !/^\P{L}*(?<![¥￥])\b5\d\d\b(?!(\.\d+)?\s*元)/u.test(message);
