import { storage } from '../../platform/storage/storage';

/**
 * Which conversations are muted. The flags lie in storage, one for each conversation and the same for every user;
 * whoever changes one also tells the cache, so that the next message is treated accordingly.
 */

const cache = new Map<string, boolean>();
/** Counts the flags that were set, so that an older read doesn't undo a newer choice. */
let choices = 0;
const chosenAs = new Map<string, number>();

/** The SDK writes ids in more than one way. */
const keyOf = (conversationID: string | undefined) => (conversationID ?? '').trim().toLowerCase();
const flagOf = (key: string) => `@chat_mute:${key}`;

async function read(keys: string[]): Promise<void> {
  const choicesBefore = choices;
  const flags = await storage.multiGet(keys.map(flagOf));
  keys.forEach((key, index) => {
    const isStale = (chosenAs.get(key) ?? 0) > choicesBefore;
    if (!isStale) cache.set(key, flags[index]?.[1]?.trim() === '1');
  });
}

/** Rather silent than a phone that buzzes against the user's will: a flag that can't be read counts as muted. */
export async function isConversationMuted(conversationID: string): Promise<boolean> {
  const key = keyOf(conversationID);
  if (!key) return false;
  try {
    if (!cache.has(key)) await read([key]);
  } catch {
    // Asked again the next time.
  }
  return cache.get(key) ?? true;
}

/** Nothing when the cache doesn't know the conversation. */
export const isConversationMutedSync = (conversationID: string): boolean | undefined =>
  cache.get(keyOf(conversationID));

export function setMutedCache(conversationID: string, muted: boolean): void {
  const key = keyOf(conversationID);
  if (!key) return;
  choices += 1;
  chosenAs.set(key, choices);
  cache.set(key, muted);
}

/** Mutes a conversation, or lets it be heard again. */
export async function muteConversation(conversationID: string, muted: boolean): Promise<void> {
  setMutedCache(conversationID, muted);
  await storage.setItem(flagOf(keyOf(conversationID)), muted ? '1' : '0');
}

/** Those of the conversations that are muted, read afresh in one go; none when they can't be read. */
export async function mutedConversations(conversationIDs: string[]): Promise<Set<string>> {
  try {
    if (conversationIDs.length > 0) await read(conversationIDs.map(keyOf));
  } catch {
    return new Set();
  }
  return new Set(conversationIDs.filter(isConversationMutedSync));
}
