import {
  create,
  type AxiosError,
  type AxiosInstance,
  type AxiosResponse,
  type InternalAxiosRequestConfig,
} from 'axios';

import { log } from '../../platform/log';
import { secureStorage } from '../../platform/secureStorage';
import { storage } from '../../platform/storage';
import { NO_ANSWER_MESSAGE, type ApiResult } from './ApiResult';
import { notifyAuthSessionInvalidated } from './sessionInvalidation';
import { TOKEN_KEY, USER_INFO_KEY } from './sessionKeys';

const DEFAULT_TIMEOUT_MS = 30_000;

/** The token that a request left with: only its own session may be renewed or ended by the reply. */
interface SentConfig extends InternalAxiosRequestConfig {
  sentToken?: string | null;
}

export function createHttpClient(baseURL: string): AxiosInstance {
  const client = create({
    baseURL,
    timeout: DEFAULT_TIMEOUT_MS,
    headers: { 'Content-Type': 'application/json' },
  });
  client.interceptors.request.use(withToken, (error: unknown) => {
    log.warn('请求拦截器错误:', error);
    return Promise.reject(error);
  });
  client.interceptors.response.use(keepFreshToken, failAsRecord);
  return client;
}

async function withToken(config: SentConfig): Promise<SentConfig> {
  try {
    config.sentToken = await secureStorage.getItem(TOKEN_KEY);
    if (config.sentToken) config.headers.set('Authorization', `Bearer ${config.sentToken}`);
  } catch (error) {
    log.warn('获取 token 失败:', error);
  }
  return config;
}

function keepFreshToken(response: AxiosResponse): AxiosResponse {
  const token = (response.data as ApiResult | null)?.token;
  if (token) void storeToken(token, response.config);
  return response;
}

/** Tokens that the present session has had: of several calls that renew it at once, each left with an older one. */
let ownTokens = new Set<string>();

async function storeToken(token: string, { sentToken }: SentConfig): Promise<void> {
  try {
    const present = await secureStorage.getItem(TOKEN_KEY);
    if (present && !ownTokens.has(present)) ownTokens = new Set([present]);
    const isFromThisSession = present ? ownTokens.has(sentToken ?? '') : !sentToken;
    if (!isFromThisSession) return;
    ownTokens.add(token);
    await secureStorage.setItem(TOKEN_KEY, token);
  } catch (error) {
    log.warn('保存 token 失败:', error);
  }
}

async function failAsRecord(error: AxiosError<Partial<ApiResult> | undefined>): Promise<never> {
  const { response } = error;
  const unauthorized = response?.status === 401;
  if (unauthorized) await endSession(response.config);

  const failure: ApiResult = {
    success: false,
    message: response ? response.data?.message || describeStatus(response.status) : NO_ANSWER_MESSAGE,
    data: response?.data?.data,
    ...(isUnanswered(response) && { unanswered: true }),
    ...(unauthorized && { requiresLogin: true }),
  };
  throw failure;
}

/** What stands between us and the server speaks for it when it is silent, without words of its own. */
const isUnanswered = (response?: AxiosResponse<Partial<ApiResult> | undefined>) =>
  !response || (response.status >= 500 && !response.data?.message);

/** For an error reply without words of its own; the HTTP client would say it in English. */
const describeStatus = (status: number) => `请求失败（${status}），请稍后重试`;

async function endSession(config: SentConfig): Promise<void> {
  try {
    if (!(await belongsToPresentSession(config))) return;
    await secureStorage.removeItem(TOKEN_KEY);
    await storage.removeItem(USER_INFO_KEY);
    log.info('Token 已过期，已清除本地存储');
    notifyAuthSessionInvalidated();
  } catch (error) {
    log.warn('清除 token 失败:', error);
  }
}

const belongsToPresentSession = async ({ sentToken }: SentConfig) =>
  ((await secureStorage.getItem(TOKEN_KEY)) || null) === (sentToken || null);
