/**
 * The result of every server request. Functions of `apiService` never throw: if a request fails, `success` is false.
 */
export interface ApiResult<T = unknown> {
  success: boolean;
  message?: string;
  data?: T;
  /** A new session token. The app stores it by itself. */
  token?: string;
  /** Whether the outcome is unknown: no proper response arrived, but the server may have carried out the request. */
  outcomeUnknown?: boolean;
  /**
   * The server's own message if it failed halfway (HTTP 500). It tells the user the reason, but not whether the request
   * was carried out.
   */
  serverText?: string;
  /**
   * Whether the request was rejected before the server processed it, for example by a rate limit. Nothing has changed,
   * and the message says nothing about the data.
   */
  notProcessed?: boolean;
  /**
   * Whether the session has ended (HTTP 401), or another user has signed in. The app already handles this, so there is
   * no message to show.
   */
  requiresLogin?: boolean;
  /**
   * Whether the server may have carried out the request before another user signed in. Use this only for data that is
   * stored for the first user: the new user must not learn about it.
   */
  mayBeDone?: boolean;
}

/** Whether the server itself has refused the request, with a reason. */
export const isRefusal = ({ success, message, outcomeUnknown, notProcessed, requiresLogin }: ApiResult): boolean =>
  !success && Boolean(message) && !outcomeUnknown && !notProcessed && !requiresLogin;

/**
 * Matches what the user has to do first, as in 请绑定银行卡后重试 (add a bank card, then try again). Such a message doesn't mean
 * that the server is busy.
 */
const AFTER_USER_ACTION =
  '(绑定|绑卡|认证|实名|入驻|开通|开户|注册|激活|签约|申请|创建|(?<!网络)设置|添加|补充|核对|修改|完善|整改)(.{0,2}(资料|信息|设备|银行卡|账户|密码|地址|手机号?))?后再?';

/**
 * Matches messages that don't tell whether the data exists, such as 系统繁忙，请稍后再试 (system busy, try again later). The word
 * 失败 (failed) isn't enough: it may mean that there is no data.
 */
const INCONCLUSIVE_MESSAGE = new RegExp(
  [
    '稍后|稍候|稍等|繁忙|正忙|频繁|超时|开.{0,2}小差|系统忙|不给力|[太过]快|过多|限流|出错|连接失败|内部错误',
    `(?<!${AFTER_USER_ACTION})重试`,
    // 维护 usually means maintenance. But 您尚未维护结算账户 means that the user hasn't entered an account yet.
    '(?<!未|没有|请先?)维护',
    // 不可用 (unavailable) usually means an outage. But a shop, its QR code or a payment channel can stay unavailable for
    // long, so such messages don't match. This also holds if the shop's name or a reason such as 已打烊 (closed) stands
    // before 不可用.
    '(?<!(商户|商家|店铺?|[款维该]码|通道)([（(「“][^)）」”]*[)）」”])?(已[^，,]{1,6}[，,])?(.|暂时|当前|目前)?)不可用',
    '(系统|服务器?|网络|接口|程序|未知).{0,4}(错误|异常|升级|故障)',
    // Messages about the length of the requested period, such as 最多查询90天 (at most 90 days). They don't tell whether the
    // data exists.
    '跨度|范围.{0,3}(超|过大)|(仅|只|最[多长]).{0,4}查.{0,6}(天|月|年)|不[能得可]超过.{0,4}(天|月|年)',
    // Technical errors that the server passes on from its own components.
    '\\berror\\b|time(d? )?out|connect|too many|exceeded|unavailable|status code',
  ].join('|'),
  'i',
);

/**
 * Whether the server's refusal means that the requested data doesn't exist. Use this only if the app has no such data
 * yet.
 */
export const meansNotFound = (response: ApiResult): boolean =>
  isRefusal(response) && !INCONCLUSIVE_MESSAGE.test(response.message!);

/**
 * Whether the server's refusal means that the user's list is empty.
 *
 * Stricter than `meansNotFound`: after 获取提现记录失败 (loading the withdrawals failed), there may still be a withdrawal. If
 * the list looked empty, the user might withdraw the money again.
 */
export const meansEmptyList = (response: ApiResult): boolean =>
  meansNotFound(response) && !response.message!.includes('失败');

/**
 * Whether it is still unknown if the data exists, because the request failed or the server's message doesn't tell.
 * Returns false for a refusal without any message.
 */
export const isExistenceUnknown = (response: ApiResult): boolean =>
  Boolean(response.outcomeUnknown || response.notProcessed || response.requiresLogin) ||
  (isRefusal(response) && !meansNotFound(response));

/**
 * Returns `fallback` as a success if the server says that the data doesn't exist. Use this only if the app has no such
 * data yet.
 */
export const defaultIfNotFound = <T>(response: ApiResult<T>, fallback: T): ApiResult<T> =>
  meansNotFound(response) ? { success: true, data: fallback } : response;

/** Returns the message for an unknown outcome: the server's own text, if there is one, and then `text`. */
export const prependServerText = ({ serverText }: Pick<ApiResult, 'serverText'>, text: string): string =>
  serverText ? `${serverText}\n${text}` : text;

/**
 * Removes `data` if it isn't an object. Use this for data that every user has, where an empty response can only be a
 * mistake.
 */
export const omitInvalidData = <T extends object>({ data, ...response }: ApiResult<T | null>): ApiResult<T> => ({
  ...response,
  ...(typeof data === 'object' && data !== null && { data }),
});

/** A list in a response. Requests that return a list must set `defaultData`. */
export type List = readonly unknown[] | { list: readonly unknown[] };

/** `total` is the number of rows on the server, if the server splits the list into pages. */
export interface Rows<T> {
  list: T[];
  total?: number;
}

/** One page of a list from the mall's server. */
export interface PagedList<T> {
  list: T[];
  total: number;
  page: number;
  pageSize: number;
}

export const NO_ANSWER_MESSAGE = '网络连接失败，请检查网络设置';

export const REQUEST_FAILED_MESSAGE = '网络请求失败，请稍后重试';
