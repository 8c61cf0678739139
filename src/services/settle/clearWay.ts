import { apiService } from '../../api/ApiService';
import type { Matter } from '../../platform/alerts/matter';
import type { Deed } from './deed';
import { digestOf } from './digestOf';
import { refused, unknown, type End } from './end';
import { isAdded, isStillWanted } from './isStillWanted';
import { look, LOOK_LIMIT_MS, openDeeds, standingOf, unsettled, type Open, type Standing } from './standing';
import { begin, LONGEST_WORK_MS, mayStillCome } from './unsettled';
import { answerWithin } from './within';

/** What an earlier one means for the one that people have just asked for. */
type Step = 'it is done' | 'ask' | 'wait' | 'go on';

/** Whoever sends the same again mostly means the one that is there, or on its way. */
const sameAgain = (deed: Deed<unknown>, earlier: Open): Record<Standing, Step> => ({
  done: deed.next === 'repeat' ? 'ask' : 'it is done',
  refused: 'go on',
  awaited: deed.costly ? 'wait' : isAdded(deed) ? 'ask' : 'go on',
  absent: 'go on',
  unclear: deed.costly && mayStillCome(earlier) ? 'wait' : 'ask',
  // It takes the place of the same one without harm, and its answer may tell more than the trace.
  ...(deed.next === 'version' && { done: 'go on', unclear: 'go on' }),
});

const anotherAfter = (deed: Deed<unknown>): Record<Standing, Step> => ({
  done: 'ask',
  refused: 'go on',
  awaited: isAdded(deed) ? 'ask' : 'go on',
  absent: 'go on',
  unclear: isAdded(deed) ? 'ask' : 'go on',
});

export interface Way {
  /** What is kept of it: that of the attempt before, where it is a repeat. */
  open: Open;
  isRepeat: boolean;
  /** That attempt is known to have gone through, whatever becomes of this one. */
  isDone: boolean;
  /** Others of which nobody knows, and which have the same trace. */
  rivals: Open[];
}

/** Finds out how earlier ones stand. Unless one of them is the end of it, this one may leave. */
export async function clearWay(
  deed: Deed<unknown>,
  matter: Matter,
  /** Of these nobody knows: people have been asked, and want this one all the same. */
  agreed: readonly string[] = [],
): Promise<End | Way> {
  const { kind, of, content, clue, called, where } = deed;
  const digest = digestOf(content);
  const openHere = async () => (await openDeeds()).filter(({ thing }) => placeOf(thing) === placeOf(deed));
  const isAlone = deed.seen !== undefined && (await openHere()).length === 0;
  const now = await look(deed, deed, isAlone ? deed.seen : undefined);
  if (now.requiresLogin) return refused(deed, now);
  const earlier = await openHere();
  const isSame = ({ thing }: Open) => thing.digest === digest;
  // One slow list stops nobody: what leaves without a trace is told by its own answer alone.
  if (!now.success && !(await isReachable())) return earlier.some(isSame) ? unknown(deed) : refused(deed, now);

  let repeated: { open: Open; isDone: boolean } | undefined;
  const rivals: Open[] = [];
  for (const open of [...earlier.filter(isSame), ...earlier.filter((each) => !isSame(each))]) {
    const sharesTrace = JSON.stringify(open.thing.clue) === JSON.stringify(clue);
    const seen = sharesTrace ? now : await look(deed, open.thing);
    const standing = standingOf(open, seen);
    const isDone = standing === 'done';
    const steps = isSame(open) ? sameAgain(deed, open) : anotherAfter(deed);
    const step = !isDone && agreed.includes(open.requestId) ? 'go on' : steps[standing];

    if (step === 'it is done') return { settled: { outcome: 'done' }, over: open };
    if (step === 'wait') {
      const message = `上一次提交还没有结果，可能仍在处理。请留意「${where}」，${LONGEST_WORK_MS / 60_000} 分钟后仍未出现再重新提交。`;
      return { settled: { outcome: 'unknown', message } };
    }
    if (step === 'ask') {
      const isMeant = await isStillWanted(deed, matter, { called: open.thing.called, isDone, isSame: isSame(open) });
      // Whatever there is of it, people find where they were told to look.
      const isOver = isDone || (seen.success && !mayStillCome(open));
      if (isMeant !== undefined && isOver) await unsettled.forget(open);
      if (isMeant) return clearWay({ ...deed, seen: undefined }, matter, [...agreed, open.requestId]);
      // They have gone on, and were not asked.
      if (isMeant === undefined && !matter.isFocused())
        return refused(deed, {
          message: `${isDone ? '上一次提交已经成功' : '上一次提交还没有结果'}，这一次没有提交。`,
        });
      return { settled: { outcome: isDone ? 'earlier' : 'heldBack' } };
    }
    if (standing === 'refused' || standing === 'absent') await unsettled.forget(open);
    else if (isSame(open)) repeated = { open, isDone };
    else if (sharesTrace) rivals.push(open);
  }

  if (repeated) return { ...repeated, isRepeat: true, rivals };
  const before = now.success && rivals.length === 0 ? now.data : undefined;
  return { open: begin({ kind, of, clue, called, digest, before }), isRepeat: false, isDone: false, rivals };
}

/** Where one deed is open at a time, but for versions of it. */
export const placeOf = ({ kind, of }: Pick<Deed<unknown>, 'kind' | 'of'>) => JSON.stringify([kind, of]);

const isReachable = async () => (await answerWithin(LOOK_LIMIT_MS, apiService.getUserProfile())).success;
