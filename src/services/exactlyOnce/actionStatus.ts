import type { ApiResult } from '../../api/core/ApiResult';
import type { ExactlyOnceAction } from './exactlyOnceAction';
import { createUnconfirmedStore, mayStillBeProcessed, msSinceSent, type Unconfirmed } from './unconfirmed';
import { callWithTimeout } from './withTimeout';

/** What is kept of a deed until people have read how it ended. How it stands, the platform alone tells. */
interface StoredAction
  extends
    Pick<ExactlyOnceAction<unknown>, 'kind' | 'of' | 'clue'>,
    Partial<Pick<ExactlyOnceAction<unknown>, 'called'>> {
  /** Of its content. */
  digest: string;
  /** Its trace before it left. Missing where that could not be seen, or may tell of another one. */
  before?: string;
}

export type OpenAction = Unconfirmed<StoredAction>;

export const openActionStore = createUnconfirmedStore<StoredAction>('@settle:open');

/** Whoever comes back on the next day still hears of it; after that, nobody has to. */
const REPORTED_FOR_MS = 36 * 60 * 60 * 1000;

export const listOpenActions = async () =>
  (await openActionStore.list()).filter((open) => msSinceSent(open) < REPORTED_FOR_MS);

/** How a deed that has left stands by what the platform shows now. */
export type ActionStatus =
  | 'done'
  /** It was done, and has come to nothing since. */
  | 'refused'
  /** Nothing shows it yet, but a slow platform may still be at it. */
  | 'awaited'
  /** It never arrived, or others have undone it: nothing shows it, and nothing will. */
  | 'absent'
  /** The platform can't be seen, or shows something that may have been there before. */
  | 'unclear';

export function actionStatusOf(open: OpenAction, { success, data, isRefused }: ServerSnapshot): ActionStatus {
  const { before } = open.thing;
  if (!success) return 'unclear';
  const isShown = data !== NOTHING && data !== before;
  if (isShown && (before !== undefined || data === DONE)) return isRefused ? 'refused' : 'done';
  if (isShown && !isRefused) return 'unclear';
  return mayStillBeProcessed(open) ? 'awaited' : 'absent';
}

export const SERVER_STATE_TIMEOUT_MS = 5000;
const NOTHING = '';
const DONE = JSON.stringify(true);

type ServerSnapshot = ApiResult<string> & { data: string; isRefused?: boolean };

/** What the platform shows of a deed, or of another one of its kind. */
export async function loadServerSnapshot(
  { loadServerState }: Pick<ExactlyOnceAction<unknown>, 'loadServerState'>,
  { of, clue }: Pick<StoredAction, 'of' | 'clue'>,
  seen = () => loadServerState({ of, clue }),
) {
  const { data, ...answer } = await callWithTimeout(SERVER_STATE_TIMEOUT_MS, seen());
  return { ...answer, data: data ? JSON.stringify(data) : NOTHING };
}
