import { storage } from '../../platform/storage/storage';
import type { ChatState } from './ChatState';

const REVOKED_IDS_KEY = '@life:im_revoked_message_ids';

/** Stores the ids of revoked messages until the user logs out. */
export function createRevokedIdsPart({ revokedMessageIds }: ChatState) {
  return {
    _extractRevokedMessageIds: extractRevokedMessageIds,

    _addRevokedMessageId(id: string): void {
      const trimmed = String(id ?? '').trim();
      if (!trimmed) return;
      revokedMessageIds.add(trimmed);
      storage.setItem(REVOKED_IDS_KEY, JSON.stringify([...revokedMessageIds])).catch(() => {});
    },

    isRevoked: (id: string): boolean => revokedMessageIds.has(id),

    async _loadRevokedMessageIds(): Promise<void> {
      try {
        const stored: unknown = JSON.parse((await storage.getItem(REVOKED_IDS_KEY)) ?? 'null');
        if (!Array.isArray(stored)) return;
        revokedMessageIds.clear();
        for (const id of stored) if (typeof id === 'string' && id.trim()) revokedMessageIds.add(id.trim());
      } catch {
        // Ignore the error: the SDK marks revoked messages as well.
      }
    },

    clearRevokedMessageIds(): void {
      revokedMessageIds.clear();
      storage.removeItem(REVOKED_IDS_KEY).catch(() => {});
    },
  };
}

export type RevokedIdsPart = ReturnType<typeof createRevokedIdsPart>;

/**
 * Returns the ids of revoked messages. SDK versions report an id, an object with one or several ids, or a list of
 * these.
 */
function extractRevokedMessageIds(revoked: unknown): string[] {
  if (typeof revoked === 'string') return revoked.trim() ? [revoked.trim()] : [];
  if (Array.isArray(revoked)) return [...new Set(revoked.flatMap(extractRevokedMessageIds))];
  if (typeof revoked !== 'object' || revoked === null) return [];
  const { msgID, messageID, msgId, messageId, msgIDList, messageIDList, revokedMessageIDList } = revoked as Record<
    string,
    unknown
  >;
  const id = [msgID, messageID, msgId, messageId].find((each) => each !== undefined);
  if (id !== undefined && id !== null && id !== '') return [String(id)];
  const ids = msgIDList ?? messageIDList ?? revokedMessageIDList;
  return Array.isArray(ids) ? ids.map(String).filter(Boolean) : [];
}
