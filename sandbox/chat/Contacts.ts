import type { SdkFriend, SdkUserInfo } from '../../src/platform/chat/chatSdk.types';
import type { People } from '../core/people';
import { FriendRequests } from '../people/FriendRequests';

/** Accounts that only chat knows: the platform's own, and customer-service staff. */
export interface ChatAccount {
  nickName: string;
  faceUrl?: string;
}

export interface Group {
  groupID: string;
  groupName: string;
  faceUrl?: string;
  members: string[];
}

interface Relations {
  /** Friends and what the user calls them. */
  friends: Map<string, string>;
  blocked: Set<string>;
  /** 0 anybody may add them, 1 they are asked, 2 nobody may. */
  addOption: number;
  /** Whether they are found by their number. */
  allowPhoneSearch: boolean;
}

/** Who knows whom in chat. */
export class Contacts {
  readonly groups = new Map<string, Group>();
  readonly requests = new FriendRequests();
  private readonly accounts = new Map<string, ChatAccount>();
  private readonly relations = new Map<string, Relations>();

  constructor(private readonly people: People) {}

  addAccount(userID: string, account: ChatAccount): void {
    this.accounts.set(userID, account);
  }

  of(userID: string): Relations {
    let known = this.relations.get(userID);
    if (!known) {
      known = { friends: new Map(), blocked: new Set(), addOption: 1, allowPhoneSearch: true };
      this.relations.set(userID, known);
    }
    return known;
  }

  profile(userID: string): SdkUserInfo {
    const account = this.accounts.get(userID);
    const profile = this.people.withUuid(userID)?.profile;
    return {
      userID,
      nickName: account?.nickName ?? profile?.nickname ?? userID,
      faceUrl: account?.faceUrl ?? profile?.avatar ?? '',
      ...(profile && { gender: profile.gender, birthday: profile.birthday, bio: profile.bio }),
    };
  }

  asFriend = (viewer: string, userID: string): SdkFriend => ({
    userID,
    friendRemark: this.of(viewer).friends.get(userID) ?? '',
    friendGroups: [],
    userProfile: this.profile(userID),
  });

  /** What comes of it depends on whom the other one lets in. */
  ask(user: string, other: string, wording: string): 'added' | 'pending' | 'refused' {
    const { addOption } = this.of(other);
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
      const { friends } = this.of(user);
      if (!friends.has(friend)) friends.set(friend, '');
      this.requests.settle(friend, user, 1);
    }
  }

  unfriend(one: string, other: string): void {
    this.of(one).friends.delete(other);
    this.of(other).friends.delete(one);
  }
}
