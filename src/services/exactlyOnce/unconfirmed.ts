import { generateRequestId } from '../../api/core/requestId';
import { createStoredValue } from '../createStoredValue';
import { belongsToPreviousUser } from '../session/perUserList';
import { sessionState } from '../session/session';

/**
 * A request that was sent and whose outcome is unknown: the server may have carried it out. The phone stores these
 * fields.
 */
export interface Unconfirmed<Info> {
  /** The data of the request, such as a payment. */
  info: Info;
  /** The `userKey` of the user who sent the request. */
  owner: string | null;
  /** Identifies the request, also when it is sent again. The server recognises a repeated payment by this id. */
  requestId: string;
  /** When the request was created. */
  begunAt: number;
  /** When the request was last sent. */
  sentAt: number;
}

const MAX_STORED = 50;

/** Never negative, even if the phone's clock was set back. */
export const msSinceSent = ({ sentAt }: Unconfirmed<unknown>) => Math.abs(Date.now() - sentAt);

/** After this time, the server has stopped working on a request. */
export const MAX_PROCESSING_MS = 2 * 60 * 1000;

export const mayStillBeProcessed = (open: Unconfirmed<unknown>) => msSinceSent(open) < MAX_PROCESSING_MS;

/**
 * Whether a payment was sent again, or Alipay or WeChat was opened for it, after it was first stored. Each attempt may
 * have succeeded.
 *
 * Not for actions of `sendExactlyOnce`, which updates `sentAt` even when it sends an action for the first time.
 */
export const wasPaymentResent = ({ begunAt, sentAt }: Unconfirmed<unknown>) => sentAt !== begunAt;

export const createUnconfirmedRequest = <Info>(info: Info, purpose?: string): Unconfirmed<Info> => {
  const now = Date.now();
  return {
    info,
    owner: sessionState().userKey,
    requestId: generateRequestId(purpose),
    begunAt: now,
    sentAt: now,
  };
};

const belongsToCurrentUser = ({ owner }: Unconfirmed<unknown>) => owner === sessionState().userKey;

/**
 * Stores requests with an unknown outcome on the phone, so that they survive a restart: users restart an app that seems
 * to hang. Each user only gets their own requests.
 */
export function createUnconfirmedStore<Info>(key: string) {
  const stored = createStoredValue<Unconfirmed<Info>[]>(key, []);
  /**
   * Replaces the request with this id by `added`, or deletes it if `added` is empty. Returns whether the request
   * existed.
   */
  const replace = async (requestId: string, ...added: Unconfirmed<Info>[]): Promise<boolean> => {
    let existed = false;
    await stored.change((all) => {
      const others = all.filter((each) => each.requestId !== requestId);
      existed = others.length < all.length;
      return [...added, ...others].slice(0, MAX_STORED);
    });
    return existed;
  };

  return {
    /** Returns the requests of the signed-in user, latest first. */
    list: async () => (await stored.read()).filter(belongsToCurrentUser),
    save: (open: Unconfirmed<Info>) => replace(open.requestId, open),
    /** Deletes a request when its outcome is known. Returns false if it was already deleted. */
    remove: ({ requestId }: Unconfirmed<Info>) => replace(requestId),
    /**
     * Deletes a request when the user has read its result. If another user has signed in since, keeps the request and
     * returns false: its owner still has to be told.
     */
    markRead: async ({ requestId, owner }: Unconfirmed<Info>) => !belongsToPreviousUser(owner) && replace(requestId),
  };
}
