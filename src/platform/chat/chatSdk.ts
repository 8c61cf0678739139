import { CHAT_SOCKET_URL } from '../../config/settings';
import type { ChatManager } from './chatSdk.types';
import { deviceID } from './socket/deviceID';
import { socketChat } from './socket/socketChat';

/**
 * The chat SDK's manager, the only one in the app. A phone build that brings the vendor's SDK hands its manager out
 * here, in a `chatSdk.native.ts` beside this file; until then phones chat over the platform's WebSocket, as browsers do.
 */
export const v2TIMManager: ChatManager = socketChat({ address: CHAT_SOCKET_URL, deviceID });
