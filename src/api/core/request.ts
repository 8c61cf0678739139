import { getUserErrorMessage } from '../../platform/getUserErrorMessage';
import { log } from '../../platform/log';
import { NO_ANSWER_MESSAGE, REQUEST_FAILED_MESSAGE, type ApiResult, type List } from './ApiResult';
import type { HttpRequest } from './fetchJson';
import type { HttpClient } from './http';
import { reportServerDataChange } from './lastChange';
import { hasInvalidSegment } from './path';

export interface RequestOptions extends Omit<HttpRequest, 'token' | 'signal'> {
  /** The server's address, if it isn't the account server. */
  baseURL?: string;
  /** Set this for a POST request that only reads data. */
  isReadOnly?: boolean;
  /**
   * Set this if the request changes nothing that a screen shows, such as sending an SMS code. Screens then needn't load
   * their data again.
   */
  hasNoVisibleEffect?: boolean;
  /** Replaces data that is missing in a successful response, such as an empty list. */
  defaultData?: object;
}

/**
 * Sends a request to the server. `Extra` lists the fields that the response has besides `data`. Requests for lists must
 * set `defaultData`.
 */
export type Request = <T = unknown, Extra extends object = object>(
  path: string,
  ...options: [T] extends [List] ? [RequestOptions & { defaultData: T }] : [RequestOptions?]
) => Promise<ApiResult<T> & Partial<Extra>>;

/** Returns a function that sends all requests with these options. */
export const withOptions = (request: Request, added: RequestOptions) =>
  ((path: string, options?: RequestOptions) => request(path, { ...options, ...added })) as Request;

export interface FailureOptions<T = unknown> {
  /**
   * The message if the server's response can't be used, or if `hidesServerMessage` is set. Without a connection, the
   * message is `NO_ANSWER_MESSAGE` instead.
   */
  failureMessage: string;
  /** The message if the response is empty or unusable. By default, this is `failureMessage`. */
  emptyMessage?: string;
  /** Whether `failureMessage` replaces the message of an HTTP error. A missing connection is still reported as such. */
  hidesServerMessage?: boolean;
  /**
   * The `data` of the result after an HTTP error or an unusable response, so that screens have something to render. A
   * refusal with the status 200 keeps its own data and message.
   */
  fallbackData?: T;
}

/** Sends a request, and turns every outcome into an `ApiResult`. Never throws. */
export async function sendRequest(
  httpClient: HttpClient,
  path: string,
  { defaultData, hasNoVisibleEffect, ...options }: RequestOptions = {},
  failureOptions?: FailureOptions,
): Promise<ApiResult> {
  let isOutcomeUnknown = false;
  const failure = (message?: string, details: Partial<ApiResult> = {}): ApiResult => {
    isOutcomeUnknown = Boolean(details.outcomeUnknown);
    return { ...details, success: false, message, ...(failureOptions && { data: failureOptions.fallbackData }) };
  };
  if (hasInvalidSegment(path)) return failure(failureOptions?.failureMessage ?? '参数错误，请稍后重试');
  try {
    const body = await httpClient(path, options);
    if (isValidResponse(body, options)) {
      const response = body.success ? withoutEnglishMessage(body) : body;
      return defaultData && response.success
        ? { ...response, data: withDefaults(response.data, defaultData) }
        : response;
    }
    // An empty body, unknown JSON or a gateway's text doesn't tell whether the server has carried out the request.
    return failure(failureOptions?.emptyMessage ?? failureOptions?.failureMessage ?? REQUEST_FAILED_MESSAGE, {
      outcomeUnknown: true,
    });
  } catch (error) {
    if (isApiResult(error)) {
      const isHidden = failureOptions?.hidesServerMessage && error.message !== NO_ANSWER_MESSAGE;
      return isHidden
        ? failure(failureOptions.failureMessage, { ...error, serverText: undefined })
        : failure(error.message, error);
    }
    log.warn('API request error:', error);
    return failure(getUserErrorMessage(error, REQUEST_FAILED_MESSAGE));
  } finally {
    if (!hasNoVisibleEffect && isChange(options)) reportServerDataChange(isOutcomeUnknown);
  }
}

const isChange = ({ method = 'GET', isReadOnly }: RequestOptions) => method !== 'GET' && !isReadOnly;

/**
 * A request that changes something needs a response with `success`, because a gateway's response may contain `data`,
 * too. For a request that only reads, `data` is enough: the server sends some lists without `success`.
 */
function isValidResponse(
  body: unknown,
  { method = 'GET', isReadOnly = method === 'GET' }: RequestOptions,
): body is ApiResult {
  if (isReadOnly) return isApiResult(body) || (isRecord(body) && 'data' in body);
  return isApiResult(body) && typeof body.success === 'boolean';
}

/** Removes messages such as "ok" and "success", which aren't meant for users. Each screen has its own text. */
function withoutEnglishMessage({ message, ...response }: ApiResult): ApiResult {
  return /\p{Script=Han}/u.test(message ?? '') ? { ...response, message } : response;
}

/** Fills in what the server has left out, such as an empty list. Also accepts a plain array instead of `{ list }`. */
function withDefaults(data: unknown, defaults: object): unknown {
  if (Array.isArray(data) && 'list' in defaults) return { ...defaults, list: data };
  if (!isRecord(data) || Array.isArray(data)) return data ?? defaults;
  const missing = Object.entries(defaults).filter(([name]) => (Reflect.get(data, name) ?? null) === null);
  return { ...data, ...Object.fromEntries(missing) };
}

const isRecord = (value: unknown): value is object => typeof value === 'object' && value !== null;

const isApiResult = (value: unknown): value is ApiResult => isRecord(value) && 'success' in value;
