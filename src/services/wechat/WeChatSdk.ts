import { truncateText } from '../../api/core/fields';
import { WECHAT_APPID } from '../../config/settings';
import { log } from '../../platform/log';
import { getWechatBridge, type Subscription, type WeChatResponse } from '../../platform/otherApps/wechat';

/** "session" is a chat with a friend or group. "timeline" is the user's Moments (朋友圈). */
export type ShareScene = 'session' | 'timeline';

export interface MiniProgramLaunch {
  userName?: string;
  /** The page to open, with its query string. */
  path?: string;
  /** 0: released, 1: development, 2: trial */
  miniProgramType?: number;
}

/** On iPhones, WeChat refuses titles longer than 512 bytes. A Chinese character takes three bytes. */
const MAX_TITLE_LENGTH = 170;

const getScene = (scene?: ShareScene) => (scene === 'session' ? 0 : 1);

/** All calls to the WeChat app. Its responses go to every listener, so each listener must select its own by `type`. */
export const WeChatSdk = {
  registerApp: async (appId: string) => getWechatBridge().registerApp(appId),

  sendAuthRequest: async (scope = 'snsapi_userinfo', state = '') => getWechatBridge().sendAuthRequest(scope, state),

  isWXInstalled: async () => getWechatBridge().isWXInstalled(),

  getVersion: async () => getWechatBridge().getVersion(),

  launchMiniProgram: async ({ userName, path, miniProgramType }: MiniProgramLaunch) =>
    getWechatBridge().launchMiniProgram(
      userName ?? '',
      path ?? '',
      typeof miniProgramType === 'number' ? Math.trunc(miniProgramType) || 0 : 0,
    ),

  wxpay: async (request: object) => getWechatBridge().pay(request),

  shareText: async (text: string, scene?: ShareScene) => getWechatBridge().shareText(text, getScene(scene)),

  /** `thumbnail` is an image in Base64, at most 32768 bytes, or an empty text. */
  shareWebpage: async (url: string, title: string, description: string, thumbnail: string, scene?: ShareScene) =>
    getWechatBridge().shareWebpage(url, truncateText(title, MAX_TITLE_LENGTH), description, thumbnail, getScene(scene)),

  shareImage: async (image: string, scene?: ShareScene) => getWechatBridge().shareImage(image, getScene(scene)),

  addListener: (listener: (response: WeChatResponse) => void) => getWechatBridge().addListener('WeChatResp', listener),

  removeListener: (subscription: Subscription) => subscription.remove(),

  /** Resolves with the next response from WeChat, even if it belongs to another request. */
  once: () =>
    new Promise<WeChatResponse>((resolve) => {
      const subscription = WeChatSdk.addListener((response) => {
        subscription.remove();
        resolve(response);
      });
    }),
};

let registration: Promise<void> | undefined;

/** Registers the app with WeChat, which is needed only once. If that fails, the next call tries again. */
export function ensureNativeWechatRegistered(): Promise<void> {
  registration ??= register().catch((error: unknown) => {
    registration = undefined;
    log.warn('[wechat] registerApp 失败（iOS 需配置 Info.plist 的 WeChatUniversalLink）:', error);
    throw error;
  });
  return registration;
}

/** Registers the app with WeChat. Returns false if WeChat isn't installed. */
export async function ensureWechatReady(): Promise<boolean> {
  try {
    await ensureNativeWechatRegistered();
  } catch (error) {
    // On Android, registering also fails if WeChat isn't installed.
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
