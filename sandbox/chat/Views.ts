/** How one user keeps a conversation. */
export interface View {
  /** Not before its first message, nor after the user deleted it. */
  isListed: boolean;
  isPinned: boolean;
  /** How many messages of the thread the user has read, and cleared away. */
  read: number;
  cleared: number;
  deleted: Set<string>;
}

export class Views {
  private readonly byUser = new Map<string, Map<string, View>>();

  of(userID: string, conversationID: string): View {
    const views = this.byUser.get(userID) ?? new Map<string, View>();
    this.byUser.set(userID, views);
    const view = views.get(conversationID) ?? {
      isListed: false,
      isPinned: false,
      read: 0,
      cleared: 0,
      deleted: new Set(),
    };
    views.set(conversationID, view);
    return view;
  }

  /** True when the conversation was not in the user's list before. */
  show(userID: string, conversationID: string): boolean {
    const view = this.of(userID, conversationID);
    const isNew = !view.isListed;
    view.isListed = true;
    return isNew;
  }

  listed = (userID: string): string[] =>
    [...(this.byUser.get(userID) ?? [])]
      .filter(([, { isListed }]) => isListed)
      .map(([conversationID]) => conversationID);
}
