import { createStoredValue } from '../createStoredValue';

/** Something that the user has done on this phone and the chat server doesn't know yet. */
export type UnsyncedChange =
  | { kind: 'deleted'; messageID: string }
  /** `messageID` is the id of the last message in the conversation when the user read it. */
  | { kind: 'read'; messageID: string; conversationID: string };

const createList = (userID: string) => createStoredValue<UnsyncedChange[]>(`@chat_unsynced_changes:${userID}`, []);

/** Stores a user's changes on the phone until they have reached the chat server. */
export class UnsyncedChanges {
  private userID = '';
  private stored?: ReturnType<typeof createList>;
  private changes: UnsyncedChange[] = [];
  /**
   * Ids of the messages that the user has deleted. An id stays here even when the server knows of the deletion, because
   * a history page may have been requested before the deletion.
   */
  private readonly deletedIDs = new Set<string>();

  /** Loads the stored changes of a user. Call this before any messages are shown. */
  async loadFor(userID: string): Promise<void> {
    if (userID === this.userID) return;
    const stored = createList(userID);
    const changes = await stored.read().catch(() => []);
    this.userID = userID;
    this.stored = stored;
    this.changes = changes;
    this.deletedIDs.clear();
    for (const { kind, messageID } of changes) if (kind === 'deleted') this.deletedIDs.add(messageID);
  }

  isDeleted = (messageID: string): boolean => this.deletedIDs.has(messageID);

  getAll<Kind extends UnsyncedChange['kind']>(wanted: Kind): (UnsyncedChange & { kind: Kind })[] {
    return this.changes.filter((change): change is UnsyncedChange & { kind: Kind } => change.kind === wanted);
  }

  add(change: UnsyncedChange): void {
    if (!this.userID) return;
    if (change.kind === 'deleted') this.deletedIDs.add(change.messageID);
    const isReplaced = (each: UnsyncedChange) =>
      each.kind === 'read' && change.kind === 'read' && each.conversationID === change.conversationID;
    this.edit((changes) => [...changes.filter((each) => !isReplaced(each)), change]);
  }

  remove({ kind, messageID }: UnsyncedChange): void {
    this.edit((changes) => changes.filter((each) => each.kind !== kind || each.messageID !== messageID));
  }

  /** Edits the stored list instead of replacing it: it contains more if the phone couldn't read it before. */
  private edit(change: (changes: UnsyncedChange[]) => UnsyncedChange[]): void {
    this.changes = change(this.changes);
    void this.stored?.change(change).catch(() => {});
  }
}
