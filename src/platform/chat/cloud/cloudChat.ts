import {
  CODE,
  type ChatEvents,
  type ChatManager,
  type ConversationManager,
  type FriendshipManager,
  type GroupManager,
  type MessageManager,
} from '../chatSdk.types';
import type { Tell } from './Session';

type All = ChatManager & MessageManager & ConversationManager & FriendshipManager & GroupManager;

/** Chat over the vendor's cloud. Whatever isn't here is loaded when somebody logs in. */
export function cloudChat(): ChatManager {
  let appID = 0;
  const listeners = new Set<ChatEvents>();
  const tell: Tell = (name, ...data) => {
    for (const listener of listeners) (listener[name] as ((...data: unknown[]) => void) | undefined)?.(...data);
  };

  const here = {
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

  let loading: Promise<Omit<All, keyof typeof here>> | undefined;
  const load = () => (loading ??= import('./operations').then(({ operationsOf }) => operationsOf(appID, tell)));
  const later =
    (name: keyof Awaited<ReturnType<typeof load>>) =>
    async (...args: never[]) =>
      ((await load())[name] as (...args: never[]) => unknown)(...args);

  const manager = new Proxy(here, {
    get: (_, name) =>
      // With a `then`, it would count as a promise.
      name === 'then' ? undefined : (here[name as keyof typeof here] ?? later(name as Parameters<typeof later>[0])),
  }) as unknown as All;
  return manager;
}
