import { IM_TOKEN_KEY, IM_UID_KEY } from '../../api/core/sessionKeys';
import { log } from '../../platform/log';
import { secureStorage } from '../../platform/storage/secureStorage';
import { storage } from '../../platform/storage/storage';
import { runWhenIdle } from '../../platform/view/runWhenIdle';
import { initIM, logoutIM } from '../chat/startUp';
import { withTimeout } from '../exactlyOnce/withTimeout';
import { hasAcceptedAgreement } from './agreement';

export interface ChatCredentials {
  im_uid?: string | null;
  im_token?: string | null;
}

/** If the phone can't read the signature, it is missing: the chat login then loads a new one. */
export const loadChatCredentials = async (): Promise<ChatCredentials> => ({
  im_uid: await storage.getItem(IM_UID_KEY),
  im_token: await secureStorage.getItem(IM_TOKEN_KEY).catch(() => null),
});

/** Counts the logouts: a chat login that was scheduled before a logout must not run any more. */
let logoutCount = 0;

/**
 * How long the chat login waits until the app is idle. Slow phones would need another second, and the user may open the
 * chat before that.
 */
const MAX_IDLE_WAIT_MS = 100;

/**
 * Logs into chat when the app is idle, and returns without waiting for that. Does nothing if the user hasn't accepted
 * the agreement.
 */
export async function scheduleChatLogin({ im_uid, im_token }: ChatCredentials): Promise<void> {
  if (!im_uid) return;
  const logoutCountBefore = logoutCount;
  if (!(await hasAcceptedAgreement())) return log.info('用户未同意协议，跳过 IM 登录（避免网络请求）');
  runWhenIdle(() => {
    if (logoutCount === logoutCountBefore) void initIM({ userID: im_uid, userSig: im_token || undefined });
  }, MAX_IDLE_WAIT_MS);
}

const LOGOUT_TIMEOUT_MS = 2_000;

/** Waits at most two seconds. If a chat login is hanging, the logout happens later, but still before the next login. */
export async function logOutOfChat(): Promise<void> {
  logoutCount += 1;
  await withTimeout(LOGOUT_TIMEOUT_MS, logoutIM(), '退出聊天超时').catch(() => {});
}
