import { NO_ANSWER_MESSAGE, type ApiResult } from './ApiResult';
import type { HttpReply } from './fetchJson';

const BUSY_MESSAGE = '服务器有点忙，请稍后再试';

/** Like 504, this status comes from a gateway if the server hasn't responded in time. */
const REQUEST_TIMEOUT = 408;

const TOO_MANY_REQUESTS = 429;
const UNAUTHORIZED = 401;

/** Unlike the other 5xx codes, 500 comes from the server itself, not from a gateway. */
const INTERNAL_SERVER_ERROR = 500;

/**
 * Converts an error response into a failed result. `reply` is undefined if no response has arrived.
 *
 * After a 5xx or 408 status, the outcome is unknown: a gateway may have sent it, or the server may have failed halfway.
 */
export function failureOf(response: HttpReply | undefined): ApiResult {
  if (!response) return { success: false, message: NO_ANSWER_MESSAGE, outcomeUnknown: true };
  const { status } = response;
  const { msg, data, ...body } = (response.body ?? {}) as Partial<ApiResult> & { msg?: string };
  const message = body.message ?? msg;
  if (status < 500 && status !== REQUEST_TIMEOUT) {
    const isServerMessage = hasChinese(message) && status !== TOO_MANY_REQUESTS;
    return {
      success: false,
      message: hasChinese(message) ? message : `请求失败（${status}），请稍后重试`,
      data,
      ...(!isServerMessage && status !== UNAUTHORIZED && { notProcessed: true }),
    };
  }
  if (status === INTERNAL_SERVER_ERROR && isUserMessage(message))
    return { success: false, message, data, outcomeUnknown: true, serverText: message };
  return { success: false, message: startsWithChinese(message) ? message : BUSY_MESSAGE, data, outcomeUnknown: true };
}

/** Only Chinese messages are meant for users. A gateway's "Too Many Requests" isn't. */
const hasChinese = (message: unknown): message is string =>
  typeof message === 'string' && /\p{Script=Han}/u.test(message);

/** False for messages that mean nothing to users, such as "502 网关超时" and "Internal Server Error". */
const startsWithChinese = (message: unknown): message is string =>
  typeof message === 'string' && /^\p{Script=Han}/u.test(message);

/**
 * True for "24小时内登录次数过多" (too many sign-ins in 24 hours) and "500元以上需要短信验证" (SMS code needed from 500 yuan). False for
 * "500 内部错误", where 500 is an error code.
 */
const isUserMessage = (message: unknown): message is string =>
  typeof message === 'string' &&
  /^\P{L}*\p{Script=Han}/u.test(message) &&
  !/^\P{L}*(?<![¥￥])\b5\d\d\b(?!(\.\d+)?\s*元)/u.test(message);
