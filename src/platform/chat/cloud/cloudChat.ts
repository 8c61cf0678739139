import {
  CODE,
  type ChatEvents,
  type ChatManager,
  type ConversationManager,
  type FriendshipManager,
  type GroupManager,
  type MessageManager,
} from '../chatSdk.types';
import type { EmitChatEvent } from './Session';

type AllOperations = ChatManager & MessageManager & ConversationManager & FriendshipManager & GroupManager;

/**
 * Creates the chat SDK for the vendor's cloud. Only `localOperations` are available at once. All others are loaded when
 * one of them is first called, normally at the login.
 */
export function createCloudChat(): ChatManager {
  let appID = 0;
  const listeners = new Set<ChatEvents>();
  const emit: EmitChatEvent = (name, ...data) => {
    for (const listener of listeners) (listener[name] as ((...data: unknown[]) => void) | undefined)?.(...data);
  };

  const localOperations = {
    initSDK: async (sdkAppID: number, _logLevel: number, listener: ChatEvents) => {
      appID = sdkAppID;
      listeners.add(listener);
      return { code: CODE.OK, desc: '' };
    },
    addAdvancedMsgListener: (listener: ChatEvents) => void listeners.add(listener),
    addConversationListener: (listener: ChatEvents) => void listeners.add(listener),
    removeConversationListener: (listener: ChatEvents) => void listeners.delete(listener),
    getMessageManager: () => manager,
    getConversationManager: () => manager,
    getFriendshipManager: () => manager,
    getGroupManager: () => manager,
  };

  let loading: Promise<Omit<AllOperations, keyof typeof localOperations>> | undefined;
  const loadOperations = () =>
    (loading ??= import('./operations').then(({ createCloudOperations }) => createCloudOperations(appID, emit)));
  const callWhenLoaded =
    (name: keyof Awaited<ReturnType<typeof loadOperations>>) =>
    async (...args: never[]) =>
      ((await loadOperations())[name] as (...args: never[]) => unknown)(...args);

  const manager = new Proxy(localOperations, {
    get: (_, name) =>
      // Return `undefined` for `then`: otherwise, `await` would treat this object as a promise.
      name === 'then'
        ? undefined
        : (localOperations[name as keyof typeof localOperations] ??
          callWhenLoaded(name as Parameters<typeof callWhenLoaded>[0])),
  }) as unknown as AllOperations;
  return manager;
}
