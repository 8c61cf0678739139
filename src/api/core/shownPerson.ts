import { SESSION_ENDED } from '../../platform/alerts/sessionEnded';
import type { ApiResult } from './ApiResult';
import type { HttpRequest } from './fetchJson';

/** What the session knows. */
interface Watch {
  /**
   * Whether the stored session still belongs to whom the screens show: another window may have signed somebody else in.
   * Where it doesn't, the screens turn to that person.
   */
  isShownPerson: () => Promise<boolean>;
  /** How often another person took the place of the last one. */
  peopleShown: () => number;
  /** Says that what was pressed has not been sent. */
  tellHeldBack: () => void;
}

let watch: Watch | undefined;

/** Gives the way to stop asking it. */
export function setShownPersonWatch(next: Watch): () => void {
  watch = next;
  return () => {
    if (watch === next) watch = undefined;
  };
}

/** For what is only read, and then asked for anew by the next person's screens. */
export const isForShownPerson = async (): Promise<boolean> => !watch || (await watch.isShownPerson());

/** What one person has filled in or pressed never leaves in another's name. */
export async function mayLeave(): Promise<boolean> {
  const isTheirs = await isForShownPerson();
  if (!isTheirs) watch?.tellHeldBack();
  return isTheirs;
}

const NOT_SENT: ApiResult = { success: false, message: SESSION_ENDED, requiresLogin: true };

/** While the app starts, the session says nothing yet, and nobody has been shown before. */
export const peopleShown = () => watch?.peopleShown() ?? 0;

/**
 * One step of something longer, such as the upload before a post. When somebody else has taken the place of its person
 * meanwhile, it fails whatever came of it, so that nobody does the rest in the other's name.
 */
export async function ownStep<T>(take: () => Promise<T>): Promise<T> {
  const before = peopleShown();
  const step = take();
  // Its person has not heard of what is done, and looks again before doing it once more.
  const mayBeDone = await step.then(
    () => true,
    (error?: Partial<ApiResult>) => error?.unanswered,
  );
  if (peopleShown() === before) return step;
  throw Object.assign(new Error(SESSION_ENDED), NOT_SENT, { mayBeDone });
}

/**
 * Lets a call leave for whoever was shown when it was asked for, as `before` tells. What is only read may follow somebody
 * whom another window has signed in.
 */
export async function holdBackForOthers(before: number, method: HttpRequest['method'] = 'GET'): Promise<void> {
  if ((method !== 'GET' && !(await mayLeave())) || peopleShown() !== before) throw NOT_SENT;
}
