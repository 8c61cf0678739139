import { CHAT_SDK_APP_ID, CHAT_SOCKET_URL } from '../../config/settings';
import type { ChatManager } from './chatSdk.types';
import { cloudChat } from './cloud/cloudChat';
import { deviceID } from './socket/deviceID';
import { socketChat } from './socket/socketChat';

/** Phones chat over the vendor's cloud where the platform has an app there, and else as browsers do. */
export const v2TIMManager: ChatManager = CHAT_SDK_APP_ID
  ? cloudChat()
  : socketChat({ address: CHAT_SOCKET_URL, deviceID });
