/*
 * Changes whether the user follows an author, and returns true only when the change is confirmed.
 * If the outcome of the request is unknown, the author's profile decides instead. Open screens
 * learn of a success through an app event that carries the new state.
 */
import { apiService } from '../../api/ApiService';
import { readFlag, readNumber } from '../../api/core/fields';
import { waitUntilChangeVisible } from '../../api/core/lastChange';
import { createDialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showAlert } from '../../platform/alerts/dialogs';
import { appEvents } from '../appEvents';

/** Follows or unfollows an author, and informs all open screens. If this fails, tells the user and returns false. */
export async function setFollowing(authorUuid: string, shouldFollow: boolean): Promise<boolean> {
  const origin = { ...createDialogOrigin(), actionName: shouldFollow ? '关注' : '取消关注' };
  const response = await apiService.followVideoAuthor(authorUuid, shouldFollow ? 'follow' : 'unfollow');
  let { success, data } = response;
  if (response.outcomeUnknown) {
    await waitUntilChangeVisible();
    const author = await apiService.getVideoAuthorProfile(authorUuid);
    // If the profile can't be loaded or lacks `is_following`, this yields false. For
    // `shouldFollow` = true, a missing field is read as false, which differs from the wish.
    success = author.success && readFlag(author.data?.is_following ?? !shouldFollow) === shouldFollow;
    data = author.data;
  }
  if (!success) {
    showAlert(origin, '提示', response.message || '操作失败，请稍后重试');
    return false;
  }
  appEvents.emit('life:videoAuthorFollowChanged', {
    authorUuid,
    isFollowing: readFlag(data?.is_following ?? shouldFollow),
    followersCount: readNumber(data?.followers_count) ?? undefined,
  });
  return true;
}
