import { apiService } from '../../api/ApiService';
import { readNumber } from '../../api/core/fields';
import { showAlert } from '../../platform/alerts/alert';
import { appEvents } from '../appEvents';

/** Follows an author or ends that, and tells every open screen. False, with an alert, when it didn't come about. */
export async function followAuthor(authorUuid: string, wanted: boolean): Promise<boolean> {
  const answer = await apiService.followVideoAuthor(authorUuid, wanted ? 'follow' : 'unfollow');
  let { success, data } = answer;
  if (answer.unanswered) {
    const author = await apiService.getVideoAuthorProfile(authorUuid);
    success = author.success && author.data?.is_following === wanted;
    data = author.data;
  }
  if (!success) {
    showAlert('提示', answer.message || '操作失败，请稍后重试');
    return false;
  }
  appEvents.emit('life:videoAuthorFollowChanged', {
    authorUuid,
    isFollowing: data?.is_following ?? wanted,
    followersCount: readNumber(data?.followers_count) ?? undefined,
  });
  return true;
}
