import { SESSION_ENDED_MESSAGE } from '../../platform/alerts/sessionEndedMessage';
import type { ApiResult } from './ApiResult';
import type { HttpRequest } from './fetchJson';

/** What the session knows. */
interface UserWatcher {
  /**
   * Whether the stored session still belongs to whom the screens show: another window may have signed somebody else in.
   * Where it doesn't, the screens turn to that person.
   */
  isShownUser: () => Promise<boolean>;
  /** How often another person took the place of the last one. */
  userSwitchCount: () => number;
  /** Says that what was pressed has not been sent. */
  showNotSent: () => void;
}

let watcher: UserWatcher | undefined;

/** Gives the way to stop asking it. */
export function setShownUserWatcher(next: UserWatcher): () => void {
  watcher = next;
  return () => {
    if (watcher === next) watcher = undefined;
  };
}

/** For what is only read, and then asked for anew by the next person's screens. */
export const isForShownUser = async (): Promise<boolean> => !watcher || (await watcher.isShownUser());

/** What one person has filled in or pressed never leaves in another's name. */
export async function ensureShownUser(): Promise<boolean> {
  const isTheirs = await isForShownUser();
  if (!isTheirs) watcher?.showNotSent();
  return isTheirs;
}

const NOT_SENT: ApiResult = { success: false, message: SESSION_ENDED_MESSAGE, requiresLogin: true };

/** While the app starts, the session says nothing yet, and nobody has been shown before. */
export const userSwitchCount = () => watcher?.userSwitchCount() ?? 0;

/**
 * One step of something longer, such as the upload before a post. When somebody else has taken the place of its person
 * meanwhile, it fails whatever came of it, so that nobody does the rest in the other's name.
 */
export async function runForSameUser<T>(take: () => Promise<T>): Promise<T> {
  const before = userSwitchCount();
  const step = take();
  // Its person has not heard of what is done, and looks again before doing it once more.
  const mayBeDone = await step.then(
    () => true,
    (error?: Partial<ApiResult>) => error?.outcomeUnknown,
  );
  if (userSwitchCount() === before) return step;
  throw Object.assign(new Error(SESSION_ENDED_MESSAGE), NOT_SENT, { mayBeDone });
}

/**
 * Lets a call leave for whoever was shown when it was asked for, as `before` tells. What is only read may follow somebody
 * whom another window has signed in.
 */
export async function requireSameUser(before: number, method: HttpRequest['method'] = 'GET'): Promise<void> {
  if ((method !== 'GET' && !(await ensureShownUser())) || userSwitchCount() !== before) throw NOT_SENT;
}
