import { apiService } from '../../api/ApiService';
import type { CsSession } from '../../api/base/customerService';
import { inDoubtMessage } from '../../api/core/ApiResult';
import { readFlag } from '../../api/core/fields';
import { pollUntil } from '../exactlyOnce/pollUntil';

/** Nobody has heard what became of their first rating. */
const unheard = new Set<CsSession['session_id']>();

/** Yields what to tell when the rating did not arrive, or may not have. */
export async function rateSession(
  { session_id }: CsSession,
  score: number,
  comment: string,
): Promise<{ title: string; message: string } | undefined> {
  const { success, message, outcomeUnknown, serverText } = await apiService.csSubmitRating(session_id, score, comment);
  if (success) return undefined;
  if (outcomeUnknown) unheard.add(session_id);
  // It takes one only, and may refuse this one because it has the first.
  if (unheard.has(session_id) && (await isRated(session_id))) return undefined;
  if (outcomeUnknown)
    return { title: '提示', message: inDoubtMessage({ serverText }, '暂未收到结果，评价可能已经提交成功。') };
  return { title: unheard.has(session_id) ? '提示' : '提交失败', message: message || '请重试' };
}

/** Undefined where nobody tells. */
const isRated = (id: CsSession['session_id']): Promise<boolean | undefined> =>
  pollUntil(
    async () => {
      const { success, data } = await apiService.csGetCurrentSession();
      return success ? data?.session_id === id && readFlag(data.rating_submitted) : undefined;
    },
    (isKnown) => isKnown !== false,
  );
