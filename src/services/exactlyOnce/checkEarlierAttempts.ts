import { apiService } from '../../api/ApiService';
import type { DialogOrigin } from '../../platform/alerts/dialogOrigin';
import {
  actionStatusOf,
  listOpenActions,
  loadServerSnapshot,
  openActionStore,
  SERVER_STATE_TIMEOUT_MS,
  type ActionStatus,
  type OpenAction,
} from './actionStatus';
import { refusedOutcome, unknownOutcome, type AttemptEnd } from './attemptEnd';
import { digestOf } from './digestOf';
import { confirmDespiteEarlier, createsAnother } from './earlierAttempt';
import type { ExactlyOnceAction } from './exactlyOnceAction';
import { createUnconfirmed, MAX_PROCESSING_MS, mayStillBeProcessed } from './unconfirmed';
import { callWithTimeout } from './withTimeout';

/** What an earlier one means for the one that people have just asked for. */
type NextStep = 'it is done' | 'ask' | 'wait' | 'go on';

/** Whoever sends the same again mostly means the one that is there, or on its way. */
const nextStepForSameContent = (
  action: ExactlyOnceAction<unknown>,
  earlier: OpenAction,
): Record<ActionStatus, NextStep> => ({
  done: action.followUp === 'repeat' ? 'ask' : 'it is done',
  refused: 'go on',
  awaited: action.movesMoney ? 'wait' : createsAnother(action) ? 'ask' : 'go on',
  absent: 'go on',
  unclear: action.movesMoney && mayStillBeProcessed(earlier) ? 'wait' : 'ask',
  // It takes the place of the same one without harm, and its answer may tell more than the trace.
  ...(action.followUp === 'version' && { done: 'go on', unclear: 'go on' }),
});

const nextStepForOtherContent = (action: ExactlyOnceAction<unknown>): Record<ActionStatus, NextStep> => ({
  done: 'ask',
  refused: 'go on',
  awaited: createsAnother(action) ? 'ask' : 'go on',
  absent: 'go on',
  unclear: createsAnother(action) ? 'ask' : 'go on',
});

export interface SendPermission {
  /** What is kept of it: that of the attempt before, where it is a repeat. */
  open: OpenAction;
  isRepeat: boolean;
  /** That attempt is known to have gone through, whatever becomes of this one. */
  isDone: boolean;
  /** Others of which nobody knows, and which have the same trace. */
  rivals: OpenAction[];
}

/** Finds out how earlier ones stand. Unless one of them is the end of it, this one may leave. */
export async function checkEarlierAttempts(
  action: ExactlyOnceAction<unknown>,
  origin: DialogOrigin,
  /** Of these nobody knows: people have been asked, and want this one all the same. */
  agreed: readonly string[] = [],
): Promise<AttemptEnd | SendPermission> {
  const { kind, of, content, clue, called, whereToCheck } = action;
  const digest = digestOf(content);
  const openHere = async () =>
    (await listOpenActions()).filter(({ thing }) => actionKeyOf(thing) === actionKeyOf(action));
  const isAlone = action.prefetchedServerState !== undefined && (await openHere()).length === 0;
  const now = await loadServerSnapshot(action, action, isAlone ? action.prefetchedServerState : undefined);
  if (now.requiresLogin) return refusedOutcome(action, now);
  const earlier = await openHere();
  const isSame = ({ thing }: OpenAction) => thing.digest === digest;
  // One slow list stops nobody: what leaves without a trace is told by its own answer alone.
  if (!now.success && !(await isReachable()))
    return earlier.some(isSame) ? unknownOutcome(action) : refusedOutcome(action, now);

  let repeated: { open: OpenAction; isDone: boolean } | undefined;
  const rivals: OpenAction[] = [];
  for (const open of [...earlier.filter(isSame), ...earlier.filter((each) => !isSame(each))]) {
    const sharesTrace = JSON.stringify(open.thing.clue) === JSON.stringify(clue);
    const seen = sharesTrace ? now : await loadServerSnapshot(action, open.thing);
    const standing = actionStatusOf(open, seen);
    const isDone = standing === 'done';
    const steps = isSame(open) ? nextStepForSameContent(action, open) : nextStepForOtherContent(action);
    const step = !isDone && agreed.includes(open.requestId) ? 'go on' : steps[standing];

    if (step === 'it is done') return { result: { outcome: 'done' }, readAction: open };
    if (step === 'wait') {
      const message = `上一次提交还没有结果，可能仍在处理。请留意「${whereToCheck}」，${MAX_PROCESSING_MS / 60_000} 分钟后仍未出现再重新提交。`;
      return { result: { outcome: 'unknown', message } };
    }
    if (step === 'ask') {
      const isMeant = await confirmDespiteEarlier(action, origin, {
        called: open.thing.called,
        isDone,
        isSame: isSame(open),
      });
      // Whatever there is of it, people find where they were told to look.
      const isOver = isDone || (seen.success && !mayStillBeProcessed(open));
      if (isMeant !== undefined && isOver) await openActionStore.remove(open);
      if (isMeant)
        return checkEarlierAttempts({ ...action, prefetchedServerState: undefined }, origin, [
          ...agreed,
          open.requestId,
        ]);
      // They have gone on, and were not asked.
      if (isMeant === undefined && !origin.isPageVisible())
        return refusedOutcome(action, {
          message: `${isDone ? '上一次提交已经成功' : '上一次提交还没有结果'}，这一次没有提交。`,
        });
      return { result: { outcome: isDone ? 'earlier' : 'heldBack' } };
    }
    if (standing === 'refused' || standing === 'absent') await openActionStore.remove(open);
    else if (isSame(open)) repeated = { open, isDone };
    else if (sharesTrace) rivals.push(open);
  }

  if (repeated) return { ...repeated, isRepeat: true, rivals };
  const before = now.success && rivals.length === 0 ? now.data : undefined;
  return {
    open: createUnconfirmed({ kind, of, clue, called, digest, before }),
    isRepeat: false,
    isDone: false,
    rivals,
  };
}

/** Where one deed is open at a time, but for versions of it. */
export const actionKeyOf = ({ kind, of }: Pick<ExactlyOnceAction<unknown>, 'kind' | 'of'>) =>
  JSON.stringify([kind, of]);

const isReachable = async () => (await callWithTimeout(SERVER_STATE_TIMEOUT_MS, apiService.getUserProfile())).success;
