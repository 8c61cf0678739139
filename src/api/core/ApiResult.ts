/** What every server call yields. Calls never throw: a failure is a record with `success` false. */
export interface ApiResult<T = unknown> {
  success: boolean;
  message?: string;
  data?: T;
  /** A fresh bearer token; the client has already stored it. */
  token?: string;
  /** No word came from the server itself, which may have carried out the call all the same. */
  outcomeUnknown?: boolean;
  /**
   * The platform's own words, where it broke off half-way (HTTP 500): they tell people why, and never whether anything was
   * done.
   */
  serverText?: string;
  /** The platform has not looked at it, as behind a gateway that limits calls: nothing was done, and nothing told. */
  notProcessed?: boolean;
  /** The server rejected the session (HTTP 401); the app is already opening the sign-in screen. */
  requiresLogin?: boolean;
  /**
   * It was sent, and somebody else has taken its person's place before they heard of it. Only what is kept for that person
   * goes by this: the next one is told nothing.
   */
  mayBeDone?: boolean;
}

/** The platform itself says no, for whatever reason. */
export const isRefusal = ({ success, message, outcomeUnknown, notProcessed, requiresLogin }: ApiResult): boolean =>
  !success && Boolean(message) && !outcomeUnknown && !notProcessed && !requiresLogin;

/** "请绑定银行卡后重试" says that something is missing, and not that the platform is busy. */
const ONCE_DONE =
  '(绑定|绑卡|认证|实名|入驻|开通|开户|注册|激活|签约|申请|创建|(?<!网络)设置|添加|补充|核对|修改|完善|整改)(.{0,2}(资料|信息|设备|银行卡|账户|密码|地址|手机号?))?后再?';

/** Words that only put people off, as "系统繁忙，请稍后再试" does. 失败 alone may mean that there is nothing. */
const PUTS_OFF = new RegExp(
  [
    '稍后|稍候|稍等|繁忙|正忙|频繁|超时|开.{0,2}小差|系统忙|不给力|[太过]快|过多|限流|出错|连接失败|内部错误',
    `(?<!${ONCE_DONE})重试`,
    // "您尚未维护结算账户": people have yet to fill it in.
    '(?<!未|没有|请先?)维护',
    // A shop is closed, or its code taken back, for longer than a service. Its name may stand between, or why: "已打烊，".
    '(?<!(商户|商家|店铺?|[款维该]码|通道)([（(「“][^)）」”]*[)）」”])?(已[^，,]{1,6}[，,])?(.|暂时|当前|目前)?)不可用',
    '(系统|服务器?|网络|接口|程序|未知).{0,4}(错误|异常|升级|故障)',
    // "最多查询90天" is about the days that were asked for, in which there may be much.
    '跨度|范围.{0,3}(超|过大)|(仅|只|最[多长]).{0,4}查.{0,6}(天|月|年)|不[能得可]超过.{0,4}(天|月|年)',
    // What a server hands on from its own parts.
    '\\berror\\b|time(d? )?out|connect|too many|exceeded|unavailable|status code',
  ].join('|'),
  'i',
);

/**
 * Asked about what people may not have yet, the platform says by such a refusal that there is none, as long as nothing else
 * is known.
 */
export const meansNone = (answer: ApiResult): boolean => isRefusal(answer) && !PUTS_OFF.test(answer.message!);

/** The same about what people have done or own: "获取提现记录失败" may hide a withdrawal, which they would do once more. */
export const meansEmptyList = (answer: ApiResult): boolean => meansNone(answer) && !answer.message!.includes('失败');

/** The question is still open: nobody has answered it, or only with words that put people off. A "no" without a reason is one. */
export const isInconclusive = (answer: ApiResult): boolean =>
  Boolean(answer.outcomeUnknown || answer.notProcessed || answer.requiresLogin) ||
  (isRefusal(answer) && !meansNone(answer));

/** The answer to a single question about it, asked where nothing is known: `none` in place of such a refusal. */
export const withNoneFallback = <T>(answer: ApiResult<T>, none: T): ApiResult<T> =>
  meansNone(answer) ? { success: true, data: none } : answer;

/** What people read where nobody knows whether it was done: the platform's own words first. */
export const inDoubtMessage = ({ serverText }: Pick<ApiResult, 'serverText'>, doubt: string): string =>
  serverText ? `${serverText}\n${doubt}` : doubt;

/** The answer to a question that everybody gets a record for: an empty one has told nothing. */
export const requireRecord = <T extends object>({ data, ...answer }: ApiResult<T | null>): ApiResult<T> => ({
  ...answer,
  ...(typeof data === 'object' && data !== null && { data }),
});

/** What may be empty without anything being wrong. */
export type List = readonly unknown[] | { list: readonly unknown[] };

/** Rows of a list; `total` counts those on the server where it pages them. */
export interface Rows<T> {
  list: T[];
  total?: number;
}

/** One page of a list of the mall. */
export interface PagedList<T> {
  list: T[];
  total: number;
  page: number;
  pageSize: number;
}

/** No answer came at all. */
export const NO_ANSWER_MESSAGE = '网络连接失败，请检查网络设置';

export const REQUEST_FAILED_MESSAGE = '网络请求失败，请稍后重试';
