import { CHAT_SDK_APP_ID, CHAT_SOCKET_URL } from '../src/config/settings';
import type { ChatManager } from '../src/platform/chat/chatSdk.types';
import { createSocketChat } from '../src/platform/chat/socket/socketChat';
import { createPhoneCloudChat } from './cloudChat/chatSdk';

/** Creates the chat of one phone. A test can have several phones, each with its own device ID. */
export const createPhoneChat = (device: string): ChatManager =>
  CHAT_SDK_APP_ID
    ? createPhoneCloudChat()
    : createSocketChat({ address: CHAT_SOCKET_URL, getDeviceID: async () => device });
