import type { Flag, Id } from '../core/fields';
import { pathSegment } from '../core/path';
import type { Request } from '../core/request';

/** A chat with customer service. While the user waits for an agent, this describes their place in the queue. */
export interface CsSession {
  session_id: number;
  status: 'queued' | 'serving' | 'ended';
  staff_im_uid?: string;
  staff_nickname?: string;
  /** The user can only rate the chat if this is set. */
  staff_id?: Id;
  /** The first user in the queue has position 0. */
  queue_position?: number;
  rating_submitted?: Flag;
  /** Whether no staff are available. The other fields are meaningless then. */
  no_staff_online?: Flag;
}

export const customerServiceApi = (request: Request) => ({
  csStartSession: () => request<CsSession>('/frontend/cs/session/start', { method: 'POST' }),

  csGetCurrentSession: () => request<CsSession | null>('/frontend/cs/session/current', { method: 'GET' }),

  csEndSession: (sessionId: Id) => request(`/frontend/cs/session/${pathSegment(sessionId)}/end`, { method: 'POST' }),

  /** Adds the staff member to the user's chat contacts. */
  csEnsureFriend: (sessionId: Id) =>
    request(`/frontend/cs/session/${pathSegment(sessionId)}/ensure-friend`, {
      method: 'POST',
      hasNoVisibleEffect: true,
    }),

  csSubmitRating: (session_id: Id, score: number, comment: string) =>
    request('/frontend/cs/rating', { method: 'POST', data: { session_id, score, comment } }),
});
