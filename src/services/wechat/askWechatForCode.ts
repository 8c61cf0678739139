import type { DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showAlert } from '../../platform/alerts/dialogs';
import { randomText } from '../../platform/crypto/randomText';
import { onForeground } from '../../platform/device/foreground';
import type { WeChatResponse } from '../../platform/otherApps/wechat';
import { isWechatThere, WeChatSdk } from './WeChatSdk';

/** WeChat's answer arrives with the return to the app, or soon after. */
const PATIENCE_MS = 3_000;

let endPresentWait = () => {};

/** Called by a screen that asked WeChat and is left: an answer to it must reach nobody any more. */
export const stopWaitingForWechat = () => endPresentWait();

/**
 * Sends the user to WeChat and brings back the authorisation code. Fails with the words to show when WeChat says no
 * or nothing; gives nothing when there is nothing left to say or do.
 */
export async function askWechatForCode(origin: DialogOrigin): Promise<string | undefined> {
  if (!(await isWechatThere())) {
    showAlert(origin, '提示', '请先安装微信客户端');
    return undefined;
  }
  endPresentWait();
  return request();
}

function request(): Promise<string | undefined> {
  const state = randomText();
  return new Promise((resolve, reject) => {
    let patience: ReturnType<typeof setTimeout> | undefined;

    const end = () => {
      clearTimeout(patience);
      answers.remove();
      stopWatching();
      endPresentWait = () => {};
    };
    const refuse = (reason?: string | null) => {
      end();
      reject(new Error(reason || '微信授权已取消'));
    };

    const answers = WeChatSdk.addListener((response) => {
      if (!answersTo(state, response)) return;
      if (response.errCode !== 0 || !response.code) return refuse(response.errStr);
      end();
      resolve(response.code);
    });
    const stopWatching = onForeground(() => {
      clearTimeout(patience);
      patience = setTimeout(refuse, PATIENCE_MS);
    });
    endPresentWait = () => {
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
 * Any app on the phone can send an answer, also a code for somebody else's account: a yes counts only with the state
 * that this request was sent with. Some versions of WeChat say no without one.
 */
const answersTo = (state: string, { type, errCode, ...response }: WeChatResponse) =>
  type === 'auth' && (response.state === state || (!response.state && errCode !== 0));
