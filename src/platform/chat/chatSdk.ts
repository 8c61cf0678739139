import { CHAT_SOCKET_URL } from '../../config/settings';
import type { ChatManager } from './chatSdk.types';
import { getDeviceID } from './socket/getDeviceID';
import { createSocketChat } from './socket/socketChat';

/** The app's only chat SDK object. In browsers, chat uses the server's WebSocket. */
export const v2TIMManager: ChatManager = createSocketChat({ address: CHAT_SOCKET_URL, getDeviceID });
