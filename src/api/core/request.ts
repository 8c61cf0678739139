import { errorMessageOf } from '../../platform/errorMessageOf';
import { log } from '../../platform/log';
import { NO_ANSWER_MESSAGE, REQUEST_FAILED_MESSAGE, type ApiResult, type List } from './ApiResult';
import type { HttpRequest } from './fetchJson';
import type { HttpClient } from './http';
import { recordChange } from './lastChange';
import { isRefusedPath } from './path';

export interface RequestOptions extends Omit<HttpRequest, 'token' | 'signal'> {
  /** Another host than the account host. */
  baseURL?: string;
  /**
   * It is the same for whoever is signed in, as a sign-in is. All else that changes something is sent in the name of
   * whom the screens show, or not at all.
   */
  forAnybody?: boolean;
  /** A question that is asked with a POST: it changes nothing, and anybody may ask it. */
  asks?: boolean;
  /** It changes nothing that a screen shows, though it is no question. */
  unseen?: boolean;
  /** What a yes without data means. */
  none?: object;
}

/**
 * The generic server call. `Extra` names what an endpoint puts beside `data`, at the top of its reply. Whatever yields a
 * list says what an empty one looks like.
 */
export type Request = <T = unknown, Extra extends object = object>(
  path: string,
  ...options: [T] extends [List] ? [RequestOptions & { none: T }] : [RequestOptions?]
) => Promise<ApiResult<T> & Partial<Extra>>;

const withOptions = (request: Request, added: RequestOptions) =>
  ((path: string, options?: RequestOptions) => request(path, { ...options, ...added })) as Request;

/** The same call on another host. */
export const onHost = (request: Request, baseURL: string) => withOptions(request, { baseURL });

export const forAnybody = (request: Request) => withOptions(request, { forAnybody: true });

/** How an area wants its failures told. */
export interface Wording<T = unknown> {
  /** What the user reads when there is no reason to show. */
  failed: string;
  /** The same for an empty reply. */
  empty?: string;
  /** The platform's reasons are not for users here. */
  hideReason?: boolean;
  /** Stands in `data` of a failure, so that a screen can draw it without asking. */
  otherwise?: T;
}

/** One call of `httpClient` whose every outcome is a result record. */
export async function send(
  httpClient: HttpClient,
  path: string,
  { none, unseen, ...options }: RequestOptions = {},
  wording?: Wording,
): Promise<ApiResult> {
  let isInDoubt = false;
  const failure = (message?: string, facts: Partial<ApiResult> = {}): ApiResult => {
    isInDoubt = Boolean(facts.outcomeUnknown);
    return { ...facts, success: false, message, ...(wording && { data: wording.otherwise }) };
  };
  if (isRefusedPath(path)) return failure(wording?.failed ?? '参数错误，请稍后重试');
  try {
    const body = await httpClient(path, { ...options, forAnybody: options.forAnybody || options.asks });
    if (isAnswer(body, options)) {
      const answer = body.success ? withoutCode(body) : body;
      return none && answer.success ? { ...answer, data: withNone(answer.data, none) } : answer;
    }
    // Nothing, a record of another kind, or the words of a gateway: they don't tell what became of the call.
    return failure(wording?.empty ?? wording?.failed ?? REQUEST_FAILED_MESSAGE, { outcomeUnknown: true });
  } catch (error) {
    if (isResult(error)) {
      const isHidden = wording?.hideReason && error.message !== NO_ANSWER_MESSAGE;
      return isHidden ? failure(wording.failed, { ...error, serverText: undefined }) : failure(error.message, error);
    }
    log.warn('API request error:', error);
    return failure(errorMessageOf(error, REQUEST_FAILED_MESSAGE));
  } finally {
    if (!unseen && isChange(options)) recordChange(isInDoubt);
  }
}

const isChange = ({ method = 'GET', asks, forAnybody }: RequestOptions) => method !== 'GET' && !asks && !forAnybody;

/**
 * Only a word of success tells what became of a call that changes something: a gateway's record may have `data`, too.
 * Some lists come without one.
 */
function isAnswer(body: unknown, { method = 'GET', asks = method === 'GET' }: RequestOptions): body is ApiResult {
  if (asks) return isResult(body) || (isRecord(body) && 'data' in body);
  return isResult(body) && typeof body.success === 'boolean';
}

/** "ok" and "success" are words for programs: each place has its own for people. */
function withoutCode({ message, ...answer }: ApiResult): ApiResult {
  return /\p{Script=Han}/u.test(message ?? '') ? { ...answer, message } : answer;
}

/** The platform may leave out a list without rows, or all that comes with it; and send the rows alone. */
function withNone(data: unknown, none: object): unknown {
  if (Array.isArray(data) && 'list' in none) return { ...none, list: data };
  if (!isRecord(data) || Array.isArray(data)) return data ?? none;
  const missing = Object.entries(none).filter(([name]) => (Reflect.get(data, name) ?? null) === null);
  return { ...data, ...Object.fromEntries(missing) };
}

const isRecord = (value: unknown): value is object => typeof value === 'object' && value !== null;

const isResult = (value: unknown): value is ApiResult => isRecord(value) && 'success' in value;
