import { storage } from '../../platform/storage/storage';

/**
 * Stores which conversations are muted. Each conversation has its own flag in storage, which all users of the phone
 * share.
 *
 * Code that changes a flag in storage must also call `setMutedCache`, so that the next message is handled correctly.
 */

const cache = new Map<string, boolean>();
/** Counts changes, so that a slow read from storage doesn't overwrite a newer choice of the user. */
let changeCount = 0;
const changedAt = new Map<string, number>();

/** The SDK may write the same id in capital or small letters. */
const normalizeID = (conversationID: string | undefined) => (conversationID ?? '').trim().toLowerCase();
const getStorageKey = (key: string) => `@chat_mute:${key}`;

async function loadFlags(keys: string[]): Promise<void> {
  const changeCountBefore = changeCount;
  const flags = await storage.multiGet(keys.map(getStorageKey));
  keys.forEach((key, index) => {
    const isStale = (changedAt.get(key) ?? 0) > changeCountBefore;
    if (!isStale) cache.set(key, flags[index]?.[1]?.trim() === '1');
  });
}

/** If the flag can't be read, the conversation counts as muted: a missing sound is better than an unwanted one. */
export async function isConversationMuted(conversationID: string): Promise<boolean> {
  const key = normalizeID(conversationID);
  if (!key) return false;
  try {
    if (!cache.has(key)) await loadFlags([key]);
  } catch {
    // The flag is read again for the next message.
  }
  return cache.get(key) ?? true;
}

/** Returns undefined if the flag isn't cached yet. */
export const isConversationMutedSync = (conversationID: string): boolean | undefined =>
  cache.get(normalizeID(conversationID));

/** Changes the flag only in memory. Use `saveConversationMuted` to store it as well. */
export function setMutedCache(conversationID: string, muted: boolean): void {
  const key = normalizeID(conversationID);
  if (!key) return;
  changeCount += 1;
  changedAt.set(key, changeCount);
  cache.set(key, muted);
}

export async function saveConversationMuted(conversationID: string, muted: boolean): Promise<void> {
  setMutedCache(conversationID, muted);
  await storage.setItem(getStorageKey(normalizeID(conversationID)), muted ? '1' : '0');
}

/**
 * Reads the flags from storage again, and returns the muted conversations. Returns an empty set if they can't be read.
 */
export async function loadMutedConversations(conversationIDs: string[]): Promise<Set<string>> {
  try {
    if (conversationIDs.length > 0) await loadFlags(conversationIDs.map(normalizeID));
  } catch {
    return new Set();
  }
  return new Set(conversationIDs.filter(isConversationMutedSync));
}
