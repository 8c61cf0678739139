import type { Flag, Id } from '../core/fields';
import { pathSegment } from '../core/path';
import type { Request } from '../core/request';

/** A talk with the service staff, or the wait for one. */
export interface CsSession {
  session_id: number;
  status: 'queued' | 'serving' | 'ended';
  staff_im_uid?: string;
  staff_nickname?: string;
  /** A talk can only be rated when it is set. */
  staff_id?: Id;
  /** Counted from 0 */
  queue_position?: number;
  rating_submitted?: Flag;
  /** Nobody is on duty; the rest says nothing then. */
  no_staff_online?: Flag;
}

export const customerServiceApi = (request: Request) => ({
  csStartSession: () => request<CsSession>('/frontend/cs/session/start', { method: 'POST' }),

  csGetCurrentSession: () => request<CsSession | null>('/frontend/cs/session/current', { method: 'GET' }),

  csEndSession: (sessionId: Id) => request(`/frontend/cs/session/${pathSegment(sessionId)}/end`, { method: 'POST' }),

  /** Makes the staff member a chat contact of the user. */
  csEnsureFriend: (sessionId: Id) =>
    request(`/frontend/cs/session/${pathSegment(sessionId)}/ensure-friend`, {
      method: 'POST',
      hasNoVisibleEffect: true,
    }),

  csSubmitRating: (session_id: Id, score: number, comment: string) =>
    request('/frontend/cs/rating', { method: 'POST', data: { session_id, score, comment } }),
});
