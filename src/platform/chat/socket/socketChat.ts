/*
 * Puts one `Connection` behind the manager objects of the chat SDK. Operations made by `call` only
 * pass their name and arguments on to the connection, while messages are created and sent through
 * `createSendingOperations`, which shares that connection. Events take the opposite path: the
 * connection hands them to `emit`, which passes them to the registered listeners. `initSDK` has to
 * come before `login`, or the first events miss the main listener.
 */
import { onForeground } from '../../device/foreground';
import { onNetworkReconnect } from '../../device/network';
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
import type { EventFrame } from './protocol';
import { createSendingOperations } from './sending';

const OK: SdkResult = { code: CODE.OK, desc: '' };

interface Options {
  address: string;
  getDeviceID: () => Promise<string>;
}

/**
 * Creates the chat SDK that uses the server's WebSocket: for browsers, and for phones without the vendor's cloud chat.
 */
export function createSocketChat({ address, getDeviceID }: Options): ChatManager {
  let sdkListener: SdkListener = {};
  const messageListeners: SdkMessageListener[] = [];
  const conversationListeners = new Set<SdkConversationListener>();

  // Uses `connection` and `isEcho`, which are declared further down. This works because no event
  // can arrive before `login` opens the connection.
  const emit = (name: keyof ChatEvents, data?: unknown) => {
    // The check also uses up the stored id, so it must run just once per event. A second check of
    // the same message would return `false` and show it as new.
    if (name === 'onRecvNewMessage' && isEcho(data as SdkMessage)) return;
    // Drops the login, so that the connection doesn't keep reconnecting with it. Waiting requests
    // finish with `NOT_LOGGED_IN` before the listeners hear of the event.
    if (name === 'onKickedOffline' || name === 'onUserSigExpired') connection.close();
    // The list is built anew for each event, so a listener may add or remove listeners while it
    // runs. Those changes apply from the next event on.
    for (const listener of [sdkListener, ...messageListeners, ...conversationListeners] as ChatEvents[]) {
      (listener[name] as ((data: unknown) => void) | undefined)?.(data);
    }
  };

  const connection = new Connection(
    address,
    ({ name, data }: EventFrame) => emit(name, data),
    ({ code }) => emit(code === CODE.KICKED ? 'onKickedOffline' : 'onUserSigExpired'),
  );

  /** Creates an SDK operation that calls the server's operation with the same name. */
  const call =
    (name: string) =>
    (...args: unknown[]) =>
      connection.call(name, args) as Promise<SdkResult<never>>;

  const {
    messages: outgoingMessages,
    isEcho,
    ...sending
  } = createSendingOperations((...call) => connection.call(...call));

  const messages = {
    ...outgoingMessages,
    // Message listeners are kept in an array, so one that is added twice is called twice. The set
    // of conversation listeners holds each only once.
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
      for (const onReturn of [onForeground, onNetworkReconnect]) onReturn(() => connection.checkConnection());
      return OK;
    },
    // The device id is awaited first, so an earlier connection stays open until `open` replaces
    // it.
    login: async (userID, userSig) => connection.open({ userID, userSig, device: await getDeviceID() }),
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
