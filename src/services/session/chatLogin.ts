import { IM_TOKEN_KEY, IM_UID_KEY } from '../../api/core/sessionKeys';
import { log } from '../../platform/log';
import { secureStorage } from '../../platform/storage/secureStorage';
import { storage } from '../../platform/storage/storage';
import { afterInteractions } from '../../platform/view/afterInteractions';
import { initIM, logoutIM } from '../chat/startUp';
import { withTimeout } from '../exactlyOnce/withTimeout';
import { hasAgreed } from './agreement';

export interface ChatCredentials {
  im_uid?: string | null;
  im_token?: string | null;
}

export const storedChatCredentials = async (): Promise<ChatCredentials> => ({
  im_uid: await storage.getItem(IM_UID_KEY),
  im_token: await secureStorage.getItem(IM_TOKEN_KEY),
});

/** Counts the ends of chat: a login that was asked for before must not come after. */
let ends = 0;

/** A slow phone needs a second longer to come to rest: by then, people may have opened their messages. */
const REST_LIMIT_MS = 100;

/** Logs the user into chat when the screen has come to rest. Nobody waits for it. */
export async function requestChatLogin({ im_uid, im_token }: ChatCredentials): Promise<void> {
  if (!im_uid || !im_token) return;
  const endsBefore = ends;
  if (!(await hasAgreed())) return log.info('用户未同意协议，跳过 IM 登录（避免网络请求）');
  afterInteractions(() => {
    if (ends === endsBefore) void initIM({ userID: im_uid, userSig: im_token });
  }, REST_LIMIT_MS);
}

const END_LIMIT_MS = 2_000;

/** Behind a login that nobody answers chat ends later, still before the next login. */
export async function endChat(): Promise<void> {
  ends += 1;
  await withTimeout(END_LIMIT_MS, logoutIM(), '退出聊天超时').catch(() => {});
}
