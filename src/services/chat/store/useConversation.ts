import { useSyncExternalStore } from 'react';

import type { ConversationStore } from './ConversationStore';
import { conversationStores } from './conversationStores';

/** The store of a conversation; another one when another user has come. */
export const useConversation = (conversationID: string): ConversationStore =>
  useSyncExternalStore(conversationStores.subscribe, () => conversationStores.of(conversationID));

export const useShown = (store: ConversationStore) => useSyncExternalStore(store.subscribe, store.getShown);

/** Apart from the messages, so that writing doesn't wait for them to be drawn. */
export const useDraft = (store: ConversationStore) => useSyncExternalStore(store.subscribe, store.getDraft);
