import { DeviceEventEmitter } from 'react-native';

export interface FollowChange {
  authorUuid: string;
  isFollowing: boolean;
  /** Undefined if the server hasn't sent a number. */
  followersCount?: number;
}

export interface LikeChange {
  id: string;
  isLiked: boolean;
  /** Number of likes as the server formats it. */
  likes: string;
}

/** Events that one screen sends to others, and their payloads. */
export interface AppEvents {
  /** The user has posted a video, which is waiting for review. */
  'life:videoFeedRefresh': undefined;
  /** A video draft was saved, possibly while the list of drafts is open. */
  videoDraftKept: undefined;
  /** A product of the user's own shop was added or changed, possibly after the user has left the form. */
  shopGoodsSaved: { isNew: boolean };
  'life:videoAuthorFollowChanged': FollowChange;
  /** The user has given a friend another name. */
  friendRenamed: { userId: string; name: string };
  /** The user has liked a video or removed the like, on any screen. */
  videoLikeChanged: LikeChange;
}

export const appEvents = {
  emit: <Name extends keyof AppEvents>(
    name: Name,
    ...[payload]: undefined extends AppEvents[Name] ? [] : [payload: AppEvents[Name]]
  ) => DeviceEventEmitter.emit(name, payload),

  /** Returns a function that removes the listener. */
  listen<Name extends keyof AppEvents>(name: Name, listener: (payload: AppEvents[Name]) => void): () => void {
    const subscription = DeviceEventEmitter.addListener(name, listener);
    return () => subscription.remove();
  },
};
