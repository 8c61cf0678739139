import { NO_ANSWER_MESSAGE, type ApiResult } from './ApiResult';
import type { HttpReply } from './fetchJson';

const BUSY_MESSAGE = '服务器有点忙，请稍后再试';

/** A gateway has waited for the platform in vain, as with a 504. */
const TIMED_OUT = 408;

/**
 * The record that an error reply becomes, or none at all. What comes with a 5xx may be the words of whatever stands
 * between us and the platform, or of a platform that broke half-way: it may have carried out the call all the same.
 */
export function failureOf(reply: HttpReply | undefined): ApiResult {
  if (!reply) return { success: false, message: NO_ANSWER_MESSAGE, unanswered: true };
  const { status } = reply;
  const { message, data } = (reply.body ?? {}) as Partial<ApiResult>;
  if (status < 500 && status !== TIMED_OUT) {
    return { success: false, message: hasChinese(message) ? message : `请求失败（${status}），请稍后重试`, data };
  }
  return { success: false, message: isForUsers(message) ? message : BUSY_MESSAGE, data, unanswered: true };
}

/** A gateway's "Too Many Requests" tells people nothing. */
const hasChinese = (message: unknown) => typeof message === 'string' && /\p{Script=Han}/u.test(message);

/** "502 网关超时" and "Internal Server Error" are not. */
const isForUsers = (message: unknown) => typeof message === 'string' && /^\p{Script=Han}/u.test(message);
