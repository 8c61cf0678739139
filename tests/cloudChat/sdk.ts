import TencentCloudChat, { type ChatSDK } from '@tencentcloud/chat/index.js';

import { createConversationsApi, type Uploader } from './conversationsApi';
import { createFriendsApi } from './friendsApi';
import { TYPES } from './Message';
import { createError, createResponse, ServerConnection } from './ServerConnection';

const { EVENT } = TencentCloudChat;

interface Network {
  isConnected?: boolean;
  type: string;
}
interface Plugins {
  'tim-upload-plugin'?: Uploader;
  'chat-network-monitor'?: { addEventListener: (listener: (network: Network) => void) => () => void };
}

/** `data` is a function, so that listeners get the value at the time of the event. */
export type Emit = (name: string, data?: () => unknown, more?: () => object) => void;

const instances = new Map<number, ChatSDK>();

/**
 * Ends all instances of the SDK. Call this at the end of a test: without the local server, they would take long to end
 * by themselves.
 */
export const destroyAllInstances = () => Promise.allSettled([...instances.values()].map((chat) => chat.destroy()));

function createInstance(appID: number): ChatSDK {
  const listeners = new Map<string, Set<(event: object) => void>>();
  const device = `${Math.random()}`;
  const plugins: Plugins = {};
  let me = '';
  let isReady = false;
  /** Error code for calls while the SDK isn't ready. */
  let notReadyCode = 2024;
  let loginStartedAt = 0;
  let network = 'online';
  let stopMonitor: (() => void) | undefined;
  let destroyed: Promise<void> | undefined;

  const emit: Emit = (name, data, more) => {
    for (const listener of listeners.get(name) ?? [])
      try {
        listener({ name, data: data?.(), ...more?.() });
      } catch {
        // The real SDK ignores errors of listeners, too.
      }
    if (name === EVENT.FRIEND_LIST_UPDATED) conversationsApi.updateNames();
  };

  const connection = new ServerConnection({
    onEvent: (event, isMissed) => {
      if (event.name === 'onKickedOffline') endSession(3003, TYPES.KICKED_OUT_MULT_ACCOUNT);
      else if (event.name === 'onUserSigExpired') endSession(3004, TYPES.KICKED_OUT_USERSIG_EXPIRED);
      else conversationsApi.handleEvent(event, isMissed);
    },
    onState: (state) => emit(EVENT.NET_STATE_CHANGE, () => ({ state })),
    onReconnect: () => loadLists(),
    onRefused: (isExpired) =>
      isExpired ? endSession(3004, TYPES.KICKED_OUT_USERSIG_EXPIRED) : endSession(3003, TYPES.KICKED_OUT_MULT_ACCOUNT),
  });
  const friendsApi = createFriendsApi(connection, emit);
  const uploader = () => plugins['tim-upload-plugin'];
  const conversationsApi = createConversationsApi({
    connection,
    emit,
    me: () => me,
    friend: friendsApi.findFriend,
    uploader,
  });

  function loadLists(): void {
    friendsApi.renew();
    conversationsApi.load().catch(() => {});
  }

  function reset(): void {
    me = '';
    isReady = false;
    friendsApi.clear();
    conversationsApi.clear();
    stopMonitor?.();
    connection.logOut();
    emit(EVENT.SDK_NOT_READY);
  }

  function endSession(why: number, type: string): void {
    if (!me) return;
    notReadyCode = why;
    emit(EVENT.KICKED_OUT, () => ({ type }));
    reset();
  }

  function handleNetworkChange({ isConnected, type }: Network): void {
    if (type === network) return;
    network = type;
    if (isConnected) connection.reconnect(true);
    else connection.reportOffline();
  }

  const alwaysAvailable: Partial<ChatSDK> = {
    on: (name: string, listener: never) => void listeners.set(name, (listeners.get(name) ?? new Set()).add(listener)),
    off: (name: string, listener: never) => void listeners.get(name)?.delete(listener),
    setLogLevel() {},
    registerPlugin: (plugin) => void Object.assign(plugins, plugin),
    isReady: () => isReady,
    getLoginUser: () => me,

    async login({ userID, userSig }) {
      if (me) return createResponse({ repeatLogin: true });
      if (Date.now() - loginStartedAt <= 15_000) throw createError(2025);
      loginStartedAt = Date.now();
      notReadyCode = 3000;
      try {
        await connection.logIn({ userID, userSig, device });
      } catch (error) {
        notReadyCode = 3001;
        throw error;
      } finally {
        loginStartedAt = 0;
      }
      me = userID;
      stopMonitor = plugins['chat-network-monitor']?.addEventListener(handleNetworkChange);
      loadLists();
      setTimeout(() => {
        if (!me) return;
        isReady = true;
        emit(EVENT.SDK_READY);
      }, 1);
      return createResponse();
    },

    async logout() {
      if (!me) throw createError(2024);
      notReadyCode = 3005;
      // Wait for a response, as the real SDK does. Ignore the error: the local server doesn't know this request.
      await connection.request('logout').catch(() => {});
      reset();
    },

    // At the end of a test, the app's logout and `destroyAllInstances` both call this. A second logout request would
    // never get a response, because the first one closes the connection.
    destroy: () =>
      (destroyed ??= alwaysAvailable.logout!().finally(() => {
        connection.close();
        instances.delete(appID);
        emit('sdkDestroy');
      })),
  };

  const guardedMethods = Object.entries({ ...friendsApi.api, ...conversationsApi.api }).map(([name, call]) => [
    name,
    (...args: never[]) => {
      if (isReady) return (call as (...args: never[]) => unknown)(...args);
      const refusal = createError(notReadyCode);
      emit(EVENT.ERROR, () => refusal);
      // The real SDK returns a rejected promise here, too, even from functions that normally return a message directly.
      return Promise.reject(refusal);
    },
  ]);
  return { ...alwaysAvailable, ...Object.fromEntries(guardedMethods) };
}

/**
 * Imitates the vendor's chat SDK, as far as the app uses it. The local server stores the messages.
 *
 * Changes of lists are reported at once, as the real SDK does with `eventThrottling: false`.
 */
export default {
  ...TencentCloudChat,
  create({ SDKAppID, eventThrottling }: { SDKAppID: number; eventThrottling?: boolean }): ChatSDK {
    if (eventThrottling !== false) throw new Error('The fake tells everything at once.');
    const chat = instances.get(SDKAppID) ?? createInstance(SDKAppID);
    instances.set(SDKAppID, chat);
    return chat;
  },
};
