import { CHAT_SOCKET_URL } from '../../config/settings';
import type { ChatManager } from './chatSdk.types';
import { deviceID } from './socket/deviceID';
import { socketChat } from './socket/socketChat';

/** The chat SDK's manager, the only one in the app. Browsers chat over the platform's WebSocket. */
export const v2TIMManager: ChatManager = socketChat({ address: CHAT_SOCKET_URL, deviceID });
