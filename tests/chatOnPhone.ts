import { CHAT_SDK_APP_ID, CHAT_SOCKET_URL } from '../src/config/settings';
import type { ChatManager } from '../src/platform/chat/chatSdk.types';
import { socketChat } from '../src/platform/chat/socket/socketChat';
import { cloudChatOnPhone } from './cloudChat/chatSdk';

/** What the app chats by, on one of several phones of a test. */
export const chatOnPhone = (device: string): ChatManager =>
  CHAT_SDK_APP_ID ? cloudChatOnPhone() : socketChat({ address: CHAT_SOCKET_URL, deviceID: async () => device });
