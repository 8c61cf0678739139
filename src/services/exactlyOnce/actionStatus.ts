import type { ApiResult } from '../../api/core/ApiResult';
import type { ExactlyOnceAction } from './exactlyOnceAction';
import { createUnconfirmedStore, mayStillBeProcessed, msSinceSent, type Unconfirmed } from './unconfirmed';
import { callWithTimeout } from './withTimeout';

/**
 * The data that the phone stores about an action until the user knows its outcome. Whether the action was done isn't
 * stored: only the server knows.
 */
interface StoredAction extends Pick<ExactlyOnceAction<unknown>, 'kind' | 'target' | 'lookupData' | 'actionName'> {
  /** SHA-256 hash of the action's content. */
  digest: string;
  /**
   * Server state before the action was sent. Missing if it couldn't be loaded, or if a similar action could have
   * changed it as well.
   */
  before?: string;
}

/** An action that was sent, and whose outcome the user doesn't know yet. */
export type UnconfirmedAction = Unconfirmed<StoredAction>;

export const unconfirmedActions = createUnconfirmedStore<StoredAction>('@exactlyOnce:unconfirmed');

/** Older actions are ignored. A user who comes back on the next day still learns the result. */
const MAX_REPORT_AGE_MS = 36 * 60 * 60 * 1000;

export const listUnconfirmedActions = async () =>
  (await unconfirmedActions.list()).filter((open) => msSinceSent(open) < MAX_REPORT_AGE_MS);

/** Status of an action that was sent, according to what the server shows now. */
export type ActionStatus =
  | 'done'
  /** The server received the action, but it was rejected afterwards. */
  | 'refused'
  /** The server doesn't show the action yet, but may still be processing it. */
  | 'awaited'
  /**
   * The server doesn't show the action, and can't be processing it any more: the request never arrived, or the action
   * was undone.
   */
  | 'absent'
  /** The server state couldn't be loaded, or shows something that may have existed before the action. */
  | 'unclear';

export function actionStatusOf(open: UnconfirmedAction, { success, data, isRefused }: ServerSnapshot): ActionStatus {
  const { before } = open.info;
  if (!success) return 'unclear';
  const isNewState = data !== NO_STATE && data !== before;
  if (isNewState && (before !== undefined || data === DONE)) return isRefused ? 'refused' : 'done';
  if (isNewState && !isRefused) return 'unclear';
  return mayStillBeProcessed(open) ? 'awaited' : 'absent';
}

export const SERVER_STATE_TIMEOUT_MS = 5000;
const NO_STATE = '';
const DONE = JSON.stringify(true);

type ServerSnapshot = ApiResult<string> & { data: string; isRefused?: boolean };

/**
 * Loads what the server shows about an action, as text that can be compared. Returns a failure after
 * `SERVER_STATE_TIMEOUT_MS`.
 */
export async function loadServerSnapshot(
  { loadServerState }: Pick<ExactlyOnceAction<unknown>, 'loadServerState'>,
  { target, lookupData }: Pick<StoredAction, 'target' | 'lookupData'>,
  load = () => loadServerState({ target, lookupData }),
) {
  const { data, ...response } = await callWithTimeout(SERVER_STATE_TIMEOUT_MS, load());
  return { ...response, data: data ? JSON.stringify(data) : NO_STATE };
}
