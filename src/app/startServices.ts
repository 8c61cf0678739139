import { log } from '../platform/log';
import { initSDKOnly } from '../services/chat/startUp';
import { initCosSDK } from '../services/uploads/initCosSDK';
import { ensureNativeWechatRegistered } from '../services/wechat/WeChatSdk';

/** What must stand before the first screen, in this order. Nothing here keeps the app from opening. */
export async function startServices(): Promise<void> {
  // Whatever did not start does so when it is first used.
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
