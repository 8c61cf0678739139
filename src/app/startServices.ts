import { log } from '../platform/log';
import { initSDKOnly } from '../services/chat/startUp';
import { initCosSDK } from '../services/uploads/initCosSDK';
import { ensureNativeWechatRegistered } from '../services/wechat/WeChatSdk';

/** Starts the native SDKs in this order, before the first screen appears. If one fails, the app still opens. */
export async function startServices(): Promise<void> {
  // If the WeChat SDK doesn't start here, the app starts it when it is first used.
  await ensureNativeWechatRegistered().catch(() => {});
  try {
    await initSDKOnly();
  } catch (error) {
    log.warn('[App] ❌ IM SDK 初始化异常:', error);
  }
  try {
    await initCosSDK();
  } catch (error) {
    log.warn('[App] 初始化 COS SDK 失败:', error);
  }
}
