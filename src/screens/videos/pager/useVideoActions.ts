/*
 * Gathers likes, favorites, follows, sharing and contact with the author into one object for the
 * video screen. The first three come from hooks of their own, which get the current video or the
 * list version, while opening the author's page and starting a chat are handled here. Contact goes
 * through a chain of checks and, if needed, a friend request before the chat opens. The share
 * state is only held here; the caller sets it.
 */
import { useState } from 'react';

import type { VideoDetail, VideoItem } from '../../../api/base/videos';
import { readText } from '../../../api/core/fields';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import { presentAlert } from '../../../platform/alerts/alert';
import type { DialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showAlert } from '../../../platform/alerts/dialogs';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { askToSignIn } from '../../../services/session/askToSignIn';
import { useAuth } from '../../../services/session/AuthContext';
import { sendFriendRequestIfNeeded } from '../../../services/videos/sendFriendRequestIfNeeded';
import { useOwnUuid } from '../useOwnUuid';
import { useFollowAuthors } from './useFollowAuthors';
import { useVideoFavorites } from './useVideoFavorites';
import { useVideoLikes } from './useVideoLikes';

/**
 * Everything that the user can do with a video and its author: like, add to favorites, follow, share, and send a
 * message.
 */
export function useVideoActions(
  currentVideo: VideoItem | undefined,
  listVersion: number,
  loadDetail: (id: string) => Promise<VideoDetail | undefined>,
) {
  const navigation = useAppNavigation();
  const { isLoggedIn } = useAuth();
  const ownUuid = useOwnUuid();
  const likes = useVideoLikes(currentVideo, listVersion, loadDetail);
  // Yields undefined until there is a video, and afterwards the version itself, which may well be
  // 0.
  const favorites = useVideoFavorites(currentVideo && listVersion);
  const follows = useFollowAuthors(currentVideo);
  const { isBusy, run } = useOneAtATime();
  /** The video that the share sheet is about. The user may see another video before choosing how to share. */
  const [videoToShare, setVideoToShare] = useState<VideoItem>();
  const [sharing, setSharing] = useState(false);

  // Opens the chat only if no friend request is pending. Without a result it ends silently, and a
  // pending request ends with a notice.
  const openChatOrRequest = async ({ author_uuid, author, avatar }: VideoItem, origin: DialogOrigin) => {
    const userId = readText(author_uuid);
    const requestOrigin = { ...origin, actionName: `「${readText(author) || '用户'}」` };
    const result = await sendFriendRequestIfNeeded(requestOrigin, userId, '私信前需要先建立好友关系');
    if (!result) return;
    if (result.outcome === 'pending') return showAlert(requestOrigin, '提示', '已发送好友申请，待对方同意后可私信');
    // The request takes time, and the user may have moved on to another screen, from which the
    // chat must not pull them away.
    if (navigation.isFocused())
      navigation.navigate('SingleChat', { userId, nickname: readText(author) || '用户', faceUrl: readText(avatar) });
  };

  // Members further down replace those of the same name from the hooks, so a new name must not
  // clash with theirs.
  return {
    ...likes,
    ...favorites,
    ...follows,
    // False for videos without an author id and for the user's own.
    canFollow: ({ author_uuid }: VideoItem) => readText(author_uuid) !== '' && readText(author_uuid) !== ownUuid,
    openAuthor: ({ author_uuid, author, avatar }: VideoItem) => {
      const authorUuid = readText(author_uuid);
      if (!authorUuid) return presentAlert('提示', '暂无法查看作者主页');
      navigation.navigate('VideoAuthorProfile', {
        authorUuid,
        authorName: readText(author),
        authorAvatar: readText(avatar),
      });
    },
    // Busy by author, not by video: all videos of the same author show it together. The key must
    // be the one that `contact` passes to `run`.
    isContacting: ({ author_uuid }: VideoItem) => isBusy(readText(author_uuid)),
    // Signing in comes first, because without it no chat is possible whoever the author is. The
    // empty id is ruled out before the comparison with the user's own.
    contact: (video: VideoItem) => {
      const authorUuid = readText(video.author_uuid);
      if (!isLoggedIn) return askToSignIn('私信');
      if (!authorUuid) return presentAlert('提示', '暂无法联系作者');
      if (authorUuid === ownUuid) return presentAlert('提示', '不能给自己发私信');
      void run(authorUuid, (origin) => openChatOrRequest(video, origin));
    },
    videoToShare,
    setVideoToShare,
    sharing,
    setSharing,
  };
}
