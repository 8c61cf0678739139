import TencentCloudChat, { type ChatSDK } from '@tencentcloud/chat/index.js';

import { TYPES } from './Message';
import { people } from './people';
import { talks, type Uploader } from './talks';
import { no, Wire, yes } from './Wire';

const { EVENT } = TencentCloudChat;

interface Network {
  isConnected?: boolean;
  type: string;
}
interface Plugins {
  'tim-upload-plugin'?: Uploader;
  'chat-network-monitor'?: { addEventListener: (hear: (network: Network) => void) => () => void };
}

/** `data` as it is when the event is told. */
export type Emit = (name: string, data?: () => unknown, more?: () => object) => void;

const instances = new Map<number, ChatSDK>();
const leaving = new Set<Promise<void>>();

/** For the end of a test: without its platform, they would take their time. */
export async function leaveAll(): Promise<void> {
  for (const chat of instances.values()) chat.destroy().catch(() => {});
  await Promise.allSettled(leaving);
  leaving.clear();
}

function newChat(appID: number): ChatSDK {
  const listeners = new Map<string, Set<(event: object) => void>>();
  const device = `${Math.random()}`;
  const plugins: Plugins = {};
  let me = '';
  let isReady = false;
  /** Why nothing can be asked yet. */
  let reason = 2024;
  let triedAt = 0;
  let network = 'online';
  let stopMonitor: (() => void) | undefined;

  const emit: Emit = (name, data, more) => {
    for (const listener of listeners.get(name) ?? [])
      try {
        listener({ name, data: data?.(), ...more?.() });
      } catch {
        // The SDK swallows it, too.
      }
    if (name === EVENT.FRIEND_LIST_UPDATED) talk.rename();
  };

  const wire = new Wire({
    event: (event, isMissed) => {
      if (event.name === 'onKickedOffline') end(3003, TYPES.KICKED_OUT_MULT_ACCOUNT);
      else if (event.name === 'onUserSigExpired') end(3004, TYPES.KICKED_OUT_USERSIG_EXPIRED);
      else talk.hear(event, isMissed);
    },
    state: (state) => emit(EVENT.NET_STATE_CHANGE, () => ({ state })),
    back: () => read(),
    refused: (isExpired) =>
      isExpired ? end(3004, TYPES.KICKED_OUT_USERSIG_EXPIRED) : end(3003, TYPES.KICKED_OUT_MULT_ACCOUNT),
  });
  const known = people(wire, emit);
  const uploader = () => plugins['tim-upload-plugin'];
  const talk = talks({ wire, emit, me: () => me, friend: known.friend, uploader });

  function read(): void {
    known.renew();
    talk.read().catch(() => {});
  }

  function reset(): void {
    me = '';
    isReady = false;
    known.forget();
    talk.forget();
    stopMonitor?.();
    wire.leave();
    emit(EVENT.SDK_NOT_READY);
  }

  function end(why: number, type: string): void {
    if (!me) return;
    reason = why;
    emit(EVENT.KICKED_OUT, () => ({ type }));
    reset();
  }

  function hearNetwork({ isConnected, type }: Network): void {
    if (type === network) return;
    network = type;
    if (isConnected) wire.reconnect(true);
    else wire.lose();
  }

  const always: Partial<ChatSDK> = {
    on: (name: string, listener: never) => void listeners.set(name, (listeners.get(name) ?? new Set()).add(listener)),
    off: (name: string, listener: never) => void listeners.get(name)?.delete(listener),
    setLogLevel() {},
    registerPlugin: (plugin) => void Object.assign(plugins, plugin),
    isReady: () => isReady,
    getLoginUser: () => me,

    async login({ userID, userSig }) {
      if (me) return yes({ repeatLogin: true });
      if (Date.now() - triedAt <= 15_000) throw no(2025);
      triedAt = Date.now();
      reason = 3000;
      try {
        await wire.logIn({ userID, userSig, device });
      } catch (error) {
        reason = 3001;
        throw error;
      } finally {
        triedAt = 0;
      }
      me = userID;
      stopMonitor = plugins['chat-network-monitor']?.addEventListener(hearNetwork);
      read();
      setTimeout(() => {
        if (!me) return;
        isReady = true;
        emit(EVENT.SDK_READY);
      }, 1);
      return yes();
    },

    async logout() {
      if (!me) throw no(2024);
      reason = 3005;
      // The local platform doesn't know it, but it has to get there.
      await wire.request('logout').catch(() => {});
      reset();
    },

    destroy() {
      const gone = always.logout!().finally(() => {
        wire.close();
        instances.delete(appID);
        emit('sdkDestroy');
      });
      leaving.add(gone);
      return gone;
    },
  };

  const guarded = Object.entries({ ...known.api, ...talk.api }).map(([name, call]) => [
    name,
    (...args: never[]) => {
      if (isReady) return (call as (...args: never[]) => unknown)(...args);
      const refusal = no(reason);
      emit(EVENT.ERROR, () => refusal);
      // Also in place of a message.
      return Promise.reject(refusal);
    },
  ]);
  return { ...always, ...Object.fromEntries(guarded) };
}

/**
 * The chat service's SDK as far as the app uses it, with the answers that its own code gives, on top of the local platform's
 * chat. It tells each change of a list at once: the SDK does so with `eventThrottling: false`.
 */
export default {
  ...TencentCloudChat,
  create({ SDKAppID, eventThrottling }: { SDKAppID: number; eventThrottling?: boolean }): ChatSDK {
    if (eventThrottling !== false) throw new Error('The fake tells everything at once.');
    const chat = instances.get(SDKAppID) ?? newChat(SDKAppID);
    instances.set(SDKAppID, chat);
    return chat;
  },
};
