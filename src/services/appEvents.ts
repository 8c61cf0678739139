import { DeviceEventEmitter } from 'react-native';

export interface FollowChange {
  authorUuid: string;
  /** Whether the user follows them now. */
  isFollowing: boolean;
  /** As the platform counts them; missing when it did not tell. */
  followersCount?: number;
}

export interface LikeChange {
  id: string;
  isLiked: boolean;
  /** How many like it, in the platform's words. */
  likes: string;
}

/** What one screen tells others that may be listening, by name. */
export interface AppEvents {
  /** The user's own video waits for review. */
  'life:videoFeedRefresh': undefined;
  /** A post was kept, perhaps from behind the list of drafts. */
  videoDraftKept: undefined;
  /** An article of the user's own shop was added or changed, perhaps after its form was left. */
  shopGoodsSaved: undefined;
  'life:videoAuthorFollowChanged': FollowChange;
  /** The user calls a friend otherwise. */
  friendRenamed: { userId: string; name: string };
  /** By the user, on whichever page. */
  videoLikeChanged: LikeChange;
}

export const appEvents = {
  emit: <Name extends keyof AppEvents>(
    name: Name,
    ...[payload]: undefined extends AppEvents[Name] ? [] : [payload: AppEvents[Name]]
  ) => DeviceEventEmitter.emit(name, payload),

  /** Gives the way to stop listening. */
  listen<Name extends keyof AppEvents>(name: Name, listener: (payload: AppEvents[Name]) => void): () => void {
    const subscription = DeviceEventEmitter.addListener(name, listener);
    return () => subscription.remove();
  },
};
