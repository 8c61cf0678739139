import { useLayoutEffect, useState, useSyncExternalStore } from 'react';

import type { ConversationStore } from './ConversationStore';
import { conversationStores } from './conversationStores';

/** The store of a conversation; another one when another user has come. */
export const useConversation = (conversationID: string): ConversationStore =>
  useSyncExternalStore(conversationStores.subscribe, () => conversationStores.of(conversationID));

export const useShown = (store: ConversationStore) => useSyncExternalStore(store.subscribe, store.getShown);

/**
 * Apart from the messages, so that writing doesn't wait for them to be drawn. It listens from the first frame on: a slow
 * phone subscribes later, and until then would put back what stood in the field before each letter.
 */
export function useDraft(store: ConversationStore) {
  const [, draw] = useState(store.getDraft);
  useLayoutEffect(() => store.subscribe(() => draw(store.getDraft())), [store]);
  return useSyncExternalStore(store.subscribe, store.getDraft);
}
