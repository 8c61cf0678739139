import { onForeground } from '../../device/foreground';
import { onNetworkBack } from '../../device/network';
import {
  CODE,
  type ChatEvents,
  type ChatManager,
  type SdkConversationListener,
  type SdkListener,
  type SdkMessage,
  type SdkMessageListener,
  type SdkResult,
} from '../chatSdk.types';
import { Connection } from './Connection';
import { outgoing } from './outgoing';
import type { EventFrame } from './protocol';

const OK: SdkResult = { code: CODE.OK, desc: '' };

interface Options {
  address: string;
  /** Tells this device from the user's others. */
  deviceID: () => Promise<string>;
}

/** The chat SDK's operations over the platform's WebSocket. */
export function socketChat({ address, deviceID }: Options): ChatManager {
  let sdkListener: SdkListener = {};
  const messageListeners: SdkMessageListener[] = [];
  const conversationListeners = new Set<SdkConversationListener>();

  const tell = (name: keyof ChatEvents, data?: unknown) => {
    if (name === 'onRecvNewMessage' && isEcho(data as SdkMessage)) return;
    if (name === 'onKickedOffline' || name === 'onUserSigExpired') connection.close();
    for (const listener of [sdkListener, ...messageListeners, ...conversationListeners] as ChatEvents[]) {
      (listener[name] as ((data: unknown) => void) | undefined)?.(data);
    }
  };

  const connection = new Connection(
    address,
    ({ name, data }: EventFrame) => tell(name, data),
    ({ code }) => tell(code === CODE.KICKED ? 'onKickedOffline' : 'onUserSigExpired'),
  );

  /** The service knows the operation under the same name. */
  const call =
    (name: string) =>
    (...args: unknown[]) =>
      connection.call(name, args) as Promise<SdkResult<never>>;

  const { messages: outgoingMessages, isEcho, ...sending } = outgoing((...call) => connection.call(...call));

  const messages = {
    ...outgoingMessages,
    addAdvancedMsgListener: (listener: SdkMessageListener) => void messageListeners.push(listener),
    getC2CHistoryMessageList: call('getC2CHistoryMessageList'),
    getGroupHistoryMessageList: call('getGroupHistoryMessageList'),
    revokeMessage: call('revokeMessage'),
    getMessageOnlineUrl: call('getMessageOnlineUrl'),
    markC2CMessageAsRead: call('markC2CMessageAsRead'),
    markGroupMessageAsRead: call('markGroupMessageAsRead'),
    deleteMessageFromLocalStorage: call('deleteMessageFromLocalStorage'),
    clearC2CHistoryMessage: call('clearC2CHistoryMessage'),
  };

  const conversations = {
    addConversationListener: (listener: SdkConversationListener) => void conversationListeners.add(listener),
    removeConversationListener: (listener: SdkConversationListener) => void conversationListeners.delete(listener),
    getConversationList: call('getConversationList'),
    deleteConversation: call('deleteConversation'),
    pinConversation: call('pinConversation'),
  };

  const friends = {
    getFriendList: call('getFriendList'),
    setFriendInfo: call('setFriendInfo'),
    addFriend: call('addFriend'),
    deleteFriend: call('deleteFriend'),
    getFriendApplicationList: call('getFriendApplicationList'),
    acceptFriendApplication: call('acceptFriendApplication'),
    refuseFriendApplication: call('refuseFriendApplication'),
    deleteFriendApplication: call('deleteFriendApplication'),
    getBlackList: call('getBlackList'),
    addToBlackList: call('addToBlackList'),
    deleteFromBlackList: call('deleteFromBlackList'),
    getSelfInfo: call('getSelfInfo'),
    getUserInfo: call('getUserInfo'),
    setSelfInfo: call('setSelfInfo'),
  };

  return {
    initSDK: async (_sdkAppID, _logLevel, listener) => {
      sdkListener = listener;
      for (const onReturn of [onForeground, onNetworkBack]) onReturn(() => connection.check());
      return OK;
    },
    login: async (userID, userSig) => connection.open({ userID, userSig, device: await deviceID() }),
    logout: async () => {
      connection.close();
      return OK;
    },
    ...sending,
    getMessageManager: () => messages,
    getConversationManager: () => conversations,
    getFriendshipManager: () => friends,
    getGroupManager: () => ({ getJoinedGroupList: call('getJoinedGroupList') }),
  };
}
