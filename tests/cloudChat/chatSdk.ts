import type { ChatManager } from '../../src/platform/chat/chatSdk.types';
import { cloudChat } from '../../src/platform/chat/cloud/cloudChat';

let phones = 0;

/** By the chat service's own SDK, which runs once for each number of an app: each phone of a test has one. */
export function cloudChatOnPhone(): ChatManager {
  const chat = cloudChat();
  const initSDK: ChatManager['initSDK'] = (_appID, ...more) => chat.initSDK((phones += 1), ...more);
  return Object.assign(Object.create(chat) as ChatManager, { initSDK });
}

/** In builds for tests, in place of the app's own. */
export const v2TIMManager = cloudChatOnPhone();
