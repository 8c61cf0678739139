import { apiService } from '../../api/ApiService';
import type { CsSession } from '../../api/base/customerService';
import { prependServerText } from '../../api/core/ApiResult';
import { readFlag } from '../../api/core/fields';
import { pollUntil } from '../exactlyOnce/pollUntil';

/** Sessions whose first rating got no response from the server. */
const unconfirmedRatings = new Set<CsSession['session_id']>();

/** Sends the user's rating. Returns the message to show if it failed or its result is unknown, otherwise undefined. */
export async function rateSession(
  { session_id }: CsSession,
  score: number,
  comment: string,
): Promise<{ title: string; message: string } | undefined> {
  const { success, message, outcomeUnknown, serverText } = await apiService.csSubmitRating(session_id, score, comment);
  if (success) return undefined;
  if (outcomeUnknown) unconfirmedRatings.add(session_id);
  // The server accepts only one rating per session. It may refuse this one because the first one did arrive.
  if (unconfirmedRatings.has(session_id) && (await loadIsRated(session_id))) return undefined;
  if (outcomeUnknown)
    return { title: '提示', message: prependServerText({ serverText }, '暂未收到结果，评价可能已经提交成功。') };
  return { title: unconfirmedRatings.has(session_id) ? '提示' : '提交失败', message: message || '请重试' };
}

/** Asks the server whether this session was rated. Returns undefined if the server doesn't respond. */
const loadIsRated = (id: CsSession['session_id']): Promise<boolean | undefined> =>
  pollUntil(
    async () => {
      const { success, data } = await apiService.csGetCurrentSession();
      return success ? data?.session_id === id && readFlag(data.rating_submitted) : undefined;
    },
    (isKnown) => isKnown !== false,
  );
