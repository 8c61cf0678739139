import { apiService } from '../../api/ApiService';
import { readFlag, readNumber } from '../../api/core/fields';
import { changeShown } from '../../api/core/lastChange';
import { tell } from '../../platform/alerts/ask';
import { press } from '../../platform/alerts/matter';
import { appEvents } from '../appEvents';

/** Follows an author or ends that, and tells every open screen. False, with an alert, when it didn't come about. */
export async function followAuthor(authorUuid: string, wanted: boolean): Promise<boolean> {
  const pressed = { ...press(), called: wanted ? '关注' : '取消关注' };
  const answer = await apiService.followVideoAuthor(authorUuid, wanted ? 'follow' : 'unfollow');
  let { success, data } = answer;
  if (answer.unanswered) {
    await changeShown();
    const author = await apiService.getVideoAuthorProfile(authorUuid);
    success = author.success && readFlag(author.data?.is_following ?? !wanted) === wanted;
    data = author.data;
  }
  if (!success) {
    tell(pressed, '提示', answer.message || '操作失败，请稍后重试');
    return false;
  }
  appEvents.emit('life:videoAuthorFollowChanged', {
    authorUuid,
    isFollowing: readFlag(data?.is_following ?? wanted),
    followersCount: readNumber(data?.followers_count) ?? undefined,
  });
  return true;
}
