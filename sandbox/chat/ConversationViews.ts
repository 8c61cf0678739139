/** A user's own view of a conversation, for example whether it is pinned. */
export interface ConversationView {
  /** False until the first message, and after the user deleted the conversation. */
  isListed: boolean;
  isPinned: boolean;
  /** How many messages the user has read, and how many the user has cleared from the history. */
  readCount: number;
  clearedCount: number;
  deletedIds: Set<string>;
}

export class ConversationViews {
  private readonly byUser = new Map<string, Map<string, ConversationView>>();

  get(userID: string, conversationID: string): ConversationView {
    const views = this.byUser.get(userID) ?? new Map<string, ConversationView>();
    this.byUser.set(userID, views);
    const view = views.get(conversationID) ?? {
      isListed: false,
      isPinned: false,
      readCount: 0,
      clearedCount: 0,
      deletedIds: new Set(),
    };
    views.set(conversationID, view);
    return view;
  }

  /** Shows the conversation in the user's list. Returns whether it wasn't there before. */
  addToList(userID: string, conversationID: string): boolean {
    const view = this.get(userID, conversationID);
    const isNew = !view.isListed;
    view.isListed = true;
    return isNew;
  }

  listedConversations = (userID: string): string[] =>
    [...(this.byUser.get(userID) ?? [])]
      .filter(([, { isListed }]) => isListed)
      .map(([conversationID]) => conversationID);
}
