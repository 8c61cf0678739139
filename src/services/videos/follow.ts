/*
 * Sends the follow request and settles its result before anything is announced. An answer with an
 * unknown outcome is replaced by what the author's profile says. Failures end in an alert, and the
 * event goes out only after a success.
 */
import { apiService } from '../../api/ApiService';
import { readFlag, readNumber } from '../../api/core/fields';
import { waitUntilChangeVisible } from '../../api/core/lastChange';
import { createDialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showAlert } from '../../platform/alerts/dialogs';
import { appEvents } from '../appEvents';

/** Follows an author or ends that, and tells every open screen. False, with an alert, when it didn't come about. */
export async function followAuthor(authorUuid: string, wanted: boolean): Promise<boolean> {
  const origin = { ...createDialogOrigin(), actionName: wanted ? '关注' : '取消关注' };
  const answer = await apiService.followVideoAuthor(authorUuid, wanted ? 'follow' : 'unfollow');
  let { success, data } = answer;
  if (answer.outcomeUnknown) {
    await waitUntilChangeVisible();
    const author = await apiService.getVideoAuthorProfile(authorUuid);
    // A profile without `is_following` counts as the opposite of `wanted`, so a missing field is
    // never taken as proof that the change was made.
    success = author.success && readFlag(author.data?.is_following ?? !wanted) === wanted;
    data = author.data;
  }
  if (!success) {
    showAlert(origin, '提示', answer.message || '操作失败，请稍后重试');
    return false;
  }
  appEvents.emit('life:videoAuthorFollowChanged', {
    authorUuid,
    isFollowing: readFlag(data?.is_following ?? wanted),
    followersCount: readNumber(data?.followers_count) ?? undefined,
  });
  return true;
}
