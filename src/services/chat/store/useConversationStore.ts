import { useLayoutEffect, useState, useSyncExternalStore } from 'react';

import type { ConversationStore } from './ConversationStore';
import { conversationStores } from './conversationStores';

/** Returns the store of a conversation. When another user logs in, returns a new store. */
export const useConversationStore = (conversationID: string): ConversationStore =>
  useSyncExternalStore(conversationStores.subscribe, () => conversationStores.get(conversationID));

export const useConversationState = (store: ConversationStore) => useSyncExternalStore(store.subscribe, store.getState);

/**
 * Returns the draft. It has its own hook, so that typing doesn't wait until the messages are rendered.
 *
 * The layout effect subscribes before the first frame. On slow phones a later subscription would reset the input field
 * to its old text after each letter.
 */
export function useMessageDraft(store: ConversationStore) {
  const [, draw] = useState(store.getDraft);
  useLayoutEffect(() => store.subscribe(() => draw(store.getDraft())), [store]);
  return useSyncExternalStore(store.subscribe, store.getDraft);
}
