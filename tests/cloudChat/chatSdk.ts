import type { ChatManager } from '../../src/platform/chat/chatSdk.types';
import { createCloudChat } from '../../src/platform/chat/cloud/cloudChat';

let phoneCount = 0;

/**
 * Creates a chat that uses the vendor's SDK. The SDK has only one instance for each app id, so each phone in a test
 * gets its own id.
 */
export function createPhoneCloudChat(): ChatManager {
  const chat = createCloudChat();
  const initSDK: ChatManager['initSDK'] = (_appID, ...more) => chat.initSDK((phoneCount += 1), ...more);
  return Object.assign(Object.create(chat) as ChatManager, { initSDK });
}

/** Replaces the app's own chat SDK in test builds. */
export const v2TIMManager = createPhoneCloudChat();
