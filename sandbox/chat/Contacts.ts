import type { SdkFriend, SdkUserInfo } from '../../src/platform/chat/chatSdk.types';
import type { Users } from '../core/users';
import { FriendRequests } from '../people/FriendRequests';

/** An account that only exists in the chat, such as a system account or customer service staff. */
export interface ChatAccount {
  nickName: string;
  faceUrl?: string;
}

export interface ChatGroup {
  groupID: string;
  groupName: string;
  faceUrl?: string;
  members: string[];
}

interface Relations {
  /** Ids of friends, with the names (备注) that the user gave them. */
  friends: Map<string, string>;
  blocked: Set<string>;
  /** Who may add the user as a friend: 0 anyone, 1 only after confirmation, 2 nobody. */
  addOption: number;
  /** Whether others can find the user by phone number. */
  allowPhoneSearch: boolean;
}

/** Friends, friend requests, blocked users and groups of the chat. */
export class Contacts {
  readonly groups = new Map<string, ChatGroup>();
  readonly requests = new FriendRequests();
  private readonly accounts = new Map<string, ChatAccount>();
  private readonly relations = new Map<string, Relations>();

  constructor(private readonly users: Users) {}

  addAccount(userID: string, account: ChatAccount): void {
    this.accounts.set(userID, account);
  }

  relationsOf(userID: string): Relations {
    let existing = this.relations.get(userID);
    if (!existing) {
      existing = { friends: new Map(), blocked: new Set(), addOption: 1, allowPhoneSearch: true };
      this.relations.set(userID, existing);
    }
    return existing;
  }

  getProfile(userID: string): SdkUserInfo {
    const account = this.accounts.get(userID);
    const profile = this.users.findByUuid(userID)?.profile;
    return {
      userID,
      nickName: account?.nickName ?? profile?.nickname ?? userID,
      faceUrl: account?.faceUrl ?? profile?.avatar ?? '',
      ...(profile && { gender: profile.gender, birthday: profile.birthday, bio: profile.bio }),
    };
  }

  toSdkFriend = (viewer: string, userID: string): SdkFriend => ({
    userID,
    friendRemark: this.relationsOf(viewer).friends.get(userID) ?? '',
    friendGroups: [],
    userProfile: this.getProfile(userID),
  });

  /** Adds the friend at once, sends a request, or refuses, depending on the other user's `addOption`. */
  requestFriendship(user: string, other: string, wording: string): 'added' | 'pending' | 'refused' {
    const { addOption } = this.relationsOf(other);
    if (addOption === 2) return 'refused';
    if (addOption === 1) {
      this.requests.add(user, other, wording);
      return 'pending';
    }
    this.befriend(user, other);
    return 'added';
  }

  befriend(one: string, other: string): void {
    for (const [user, friend] of [
      [one, other],
      [other, one],
    ] as const) {
      const { friends } = this.relationsOf(user);
      if (!friends.has(friend)) friends.set(friend, '');
      this.requests.setStatus(friend, user, 1);
    }
  }

  unfriend(one: string, other: string): void {
    this.relationsOf(one).friends.delete(other);
    this.relationsOf(other).friends.delete(one);
  }
}
