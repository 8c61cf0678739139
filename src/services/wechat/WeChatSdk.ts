import { beginningOf } from '../../api/core/fields';
import { WECHAT_APPID } from '../../config/settings';
import { log } from '../../platform/log';
import { wechatBridge, type Subscription, type WeChatResponse } from '../../platform/otherApps/wechat';

/** "session": a chat with a friend or group; anything else: the user's Moments. */
export type ShareScene = 'session' | 'timeline';

export interface MiniProgramLaunch {
  userName?: string;
  /** With its query. */
  path?: string;
  /** 0 released, 1 development, 2 trial */
  miniProgramType?: number;
}

/** On iPhones, WeChat takes no title of more than 512 bytes, and a Chinese character has three. */
const LONGEST_TITLE = 170;

const getScene = (scene?: ShareScene) => (scene === 'session' ? 0 : 1);

/** Everything that the app hands to WeChat. Answers come to the listeners; each picks its own by `type`. */
export const WeChatSdk = {
  registerApp: async (appId: string) => wechatBridge().registerApp(appId),

  sendAuthRequest: async (scope = 'snsapi_userinfo', state = '') => wechatBridge().sendAuthRequest(scope, state),

  isWXInstalled: async () => wechatBridge().isWXInstalled(),

  getVersion: async () => wechatBridge().getVersion(),

  launchMiniProgram: async ({ userName, path, miniProgramType }: MiniProgramLaunch) =>
    wechatBridge().launchMiniProgram(
      userName ?? '',
      path ?? '',
      typeof miniProgramType === 'number' ? Math.trunc(miniProgramType) || 0 : 0,
    ),

  wxpay: async (request: object) => wechatBridge().pay(request),

  shareText: async (text: string, scene?: ShareScene) => wechatBridge().shareText(text, getScene(scene)),

  /** `thumbnail` is the Base64 text of a picture of at most 32768 bytes, or empty. */
  shareWebpage: async (url: string, title: string, description: string, thumbnail: string, scene?: ShareScene) =>
    wechatBridge().shareWebpage(url, beginningOf(title, LONGEST_TITLE), description, thumbnail, getScene(scene)),

  shareImage: async (image: string, scene?: ShareScene) => wechatBridge().shareImage(image, getScene(scene)),

  addListener: (listener: (response: WeChatResponse) => void) => wechatBridge().addListener('WeChatResp', listener),

  removeListener: (subscription: Subscription) => subscription.remove(),

  /** The next answer, whatever it belongs to. */
  once: () =>
    new Promise<WeChatResponse>((resolve) => {
      const subscription = WeChatSdk.addListener((response) => {
        subscription.remove();
        resolve(response);
      });
    }),
};

let registration: Promise<void> | undefined;

/** Introduces the app to WeChat, once; after a failure the next call tries again. */
export function ensureNativeWechatRegistered(): Promise<void> {
  registration ??= register().catch((error: unknown) => {
    registration = undefined;
    log.warn('[wechat] registerApp 失败（iOS 需配置 Info.plist 的 WeChatUniversalLink）:', error);
    throw error;
  });
  return registration;
}

/** Whether WeChat is on this phone. If so, it knows the app from now on. */
export async function isWechatThere(): Promise<boolean> {
  try {
    await ensureNativeWechatRegistered();
  } catch (error) {
    // Android refuses to introduce the app to a WeChat that isn't there.
    if (await WeChatSdk.isWXInstalled()) throw error;
    return false;
  }
  return WeChatSdk.isWXInstalled();
}

async function register(): Promise<void> {
  const appId = WECHAT_APPID.trim();
  if (appId) await WeChatSdk.registerApp(appId);
  else log.info('[wechat] 跳过注册：WECHAT_APPID 为空');
}
