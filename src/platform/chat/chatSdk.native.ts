import { CHAT_SDK_APP_ID, CHAT_SOCKET_URL } from '../../config/settings';
import type { ChatManager } from './chatSdk.types';
import { createCloudChat } from './cloud/cloudChat';
import { getDeviceID } from './socket/getDeviceID';
import { createSocketChat } from './socket/socketChat';

/**
 * Phones use the vendor's cloud chat if `CHAT_SDK_APP_ID` is set. Otherwise they use the same WebSocket chat as
 * browsers.
 */
export const v2TIMManager: ChatManager = CHAT_SDK_APP_ID
  ? createCloudChat()
  : createSocketChat({ address: CHAT_SOCKET_URL, getDeviceID });
