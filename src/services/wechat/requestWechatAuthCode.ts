import type { DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showAlert } from '../../platform/alerts/dialogs';
import { createRandomId } from '../../platform/crypto/randomId';
import { onForeground } from '../../platform/device/foreground';
import type { WeChatResponse } from '../../platform/otherApps/wechat';
import { ensureWechatReady, WeChatSdk } from './WeChatSdk';

/** How long to wait for WeChat's response after the user has returned to the app. */
const ANSWER_TIMEOUT_MS = 3_000;

let cancelCurrentRequest = () => {};

/** Call this when the screen that sent the request closes, so that a late response is ignored. */
export const cancelWechatAuth = () => cancelCurrentRequest();

/**
 * Opens WeChat and returns the authorisation code. Returns undefined if the request was cancelled, or if WeChat isn't
 * installed and the user has been told. Throws an error with a message for the user if WeChat refuses or doesn't
 * respond.
 */
export async function requestWechatAuthCode(origin: DialogOrigin): Promise<string | undefined> {
  if (!(await ensureWechatReady())) {
    showAlert(origin, '提示', '请先安装微信客户端');
    return undefined;
  }
  cancelCurrentRequest();
  return sendRequest();
}

function sendRequest(): Promise<string | undefined> {
  const state = createRandomId();
  return new Promise((resolve, reject) => {
    let answerTimer: ReturnType<typeof setTimeout> | undefined;

    const end = () => {
      clearTimeout(answerTimer);
      subscription.remove();
      stopForegroundListener();
      cancelCurrentRequest = () => {};
    };
    const fail = (reason?: string | null) => {
      end();
      reject(new Error(reason || '微信授权已取消'));
    };

    const subscription = WeChatSdk.addListener((response) => {
      if (!isAnswerTo(state, response)) return;
      if (response.errCode !== 0 || !response.code) return fail(response.errStr);
      end();
      resolve(response.code);
    });
    const stopForegroundListener = onForeground(() => {
      clearTimeout(answerTimer);
      answerTimer = setTimeout(fail, ANSWER_TIMEOUT_MS);
    });
    cancelCurrentRequest = () => {
      end();
      resolve(undefined);
    };

    WeChatSdk.sendAuthRequest('snsapi_userinfo', state).catch((error: unknown) => {
      end();
      reject(error);
    });
  });
}

/**
 * Any app on the phone can send a response, even with a code for another user's account. So a code counts only with the
 * `state` of this request. A refusal also counts without a `state`, because some versions of WeChat leave it out.
 */
const isAnswerTo = (state: string, { type, errCode, ...response }: WeChatResponse) =>
  type === 'auth' && (response.state === state || (!response.state && errCode !== 0));
