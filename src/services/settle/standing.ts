import type { ApiResult } from '../../api/core/ApiResult';
import type { Deed } from './deed';
import { ageOf, mayStillCome, unsettledThings, type Unsettled } from './unsettled';
import { answerWithin } from './within';

/** What is kept of a deed until people have read how it ended. How it stands, the platform alone tells. */
interface Sent extends Pick<Deed<unknown>, 'kind' | 'of' | 'clue'>, Partial<Pick<Deed<unknown>, 'called'>> {
  /** Of its content. */
  digest: string;
  /** Its trace before it left. Missing where that could not be seen, or may tell of another one. */
  before?: string;
}

export type Open = Unsettled<Sent>;

export const unsettled = unsettledThings<Sent>('@settle:open');

/** Whoever comes back on the next day still hears of it; after that, nobody has to. */
const TOLD_FOR_MS = 36 * 60 * 60 * 1000;

export const openDeeds = async () => (await unsettled.list()).filter((open) => ageOf(open) < TOLD_FOR_MS);

/** How a deed that has left stands by what the platform shows now. */
export type Standing =
  | 'done'
  /** It was done, and has come to nothing since. */
  | 'refused'
  /** Nothing shows it yet, but a slow platform may still be at it. */
  | 'awaited'
  /** It never arrived, or others have undone it: nothing shows it, and nothing will. */
  | 'absent'
  /** The platform can't be seen, or shows something that may have been there before. */
  | 'unclear';

export function standingOf(open: Open, { success, data, isRefused }: Seen): Standing {
  const { before } = open.thing;
  if (!success) return 'unclear';
  const isShown = data !== NOTHING && data !== before;
  if (isShown && (before !== undefined || data === IT_IS_DONE)) return isRefused ? 'refused' : 'done';
  if (isShown && !isRefused) return 'unclear';
  return mayStillCome(open) ? 'awaited' : 'absent';
}

export const LOOK_LIMIT_MS = 5000;
const NOTHING = '';
const IT_IS_DONE = JSON.stringify(true);

type Seen = ApiResult<string> & { data: string; isRefused?: boolean };

/** What the platform shows of a deed, or of another one of its kind. */
export async function look(
  { trace }: Pick<Deed<unknown>, 'trace'>,
  { of, clue }: Pick<Sent, 'of' | 'clue'>,
  seen = () => trace({ of, clue }),
) {
  const { data, ...answer } = await answerWithin(LOOK_LIMIT_MS, seen());
  return { ...answer, data: data ? JSON.stringify(data) : NOTHING };
}
