import { apiService } from '../../api/ApiService';
import type { DialogOrigin } from '../../platform/alerts/dialogOrigin';
import {
  actionStatusOf,
  listUnconfirmedActions,
  loadServerSnapshot,
  SERVER_STATE_TIMEOUT_MS,
  unconfirmedActions,
  type ActionStatus,
  type UnconfirmedAction,
} from './actionStatus';
import { refusedOutcome, unknownOutcome, type AttemptEnd } from './attemptEnd';
import { digestOf } from './digestOf';
import { confirmSendAnyway, wouldHappenTwiceIfResent } from './earlierAttempt';
import type { ExactlyOnceAction } from './exactlyOnceAction';
import { createUnconfirmedRequest, MAX_PROCESSING_MS, mayStillBeProcessed } from './unconfirmed';
import { callWithTimeout } from './withTimeout';

/** The next step for a new action, depending on how an earlier attempt ended. */
type NextStep = 'it is done' | 'ask' | 'wait' | 'go on';

/** A user who sends the same content again usually means the earlier attempt, not a second action. */
const nextStepForSameContent = (
  action: ExactlyOnceAction<unknown>,
  earlier: UnconfirmedAction,
): Record<ActionStatus, NextStep> => ({
  done: action.followUp === 'repeat' ? 'ask' : 'it is done',
  refused: 'go on',
  awaited: action.movesMoney ? 'wait' : wouldHappenTwiceIfResent(action) ? 'ask' : 'go on',
  absent: 'go on',
  unclear: action.movesMoney && mayStillBeProcessed(earlier) ? 'wait' : 'ask',
  // Sending the same version again does no harm, and the response may tell more than the server state.
  ...(action.followUp === 'version' && { done: 'go on', unclear: 'go on' }),
});

const nextStepForOtherContent = (action: ExactlyOnceAction<unknown>): Record<ActionStatus, NextStep> => ({
  done: 'ask',
  refused: 'go on',
  awaited: wouldHappenTwiceIfResent(action) ? 'ask' : 'go on',
  absent: 'go on',
  unclear: wouldHappenTwiceIfResent(action) ? 'ask' : 'go on',
});

export interface SendPermission {
  /** The action as the phone stores it. A repetition uses the stored data of the earlier attempt. */
  open: UnconfirmedAction;
  isRepeat: boolean;
  /**
   * Whether the earlier attempt is known to have succeeded. This still counts if the outcome of the repetition is
   * unclear.
   */
  isAlreadyDone: boolean;
  /** Other actions with an unknown outcome that would change the server state in the same way as this one. */
  ambiguousActions: UnconfirmedAction[];
}

/**
 * Finds out how earlier attempts ended, and asks the user if necessary. Returns the permission to send the action, or
 * its result if it must not be sent.
 */
export async function resolveEarlierAttempts(
  action: ExactlyOnceAction<unknown>,
  origin: DialogOrigin,
  /**
   * Request ids of earlier attempts with an unknown outcome. The user knows about them, and wants to send this action
   * anyway.
   */
  confirmedIds: readonly string[] = [],
): Promise<AttemptEnd | SendPermission> {
  const { kind, target, content, lookupData, actionName, whereToCheck } = action;
  const digest = digestOf(content);
  const listOpenWithSameKey = async () =>
    (await listUnconfirmedActions()).filter(({ info }) => actionKeyOf(info) === actionKeyOf(action));
  const canUsePrefetched = action.prefetchedServerState !== undefined && (await listOpenWithSameKey()).length === 0;
  const currentSnapshot = await loadServerSnapshot(
    action,
    action,
    canUsePrefetched ? action.prefetchedServerState : undefined,
  );
  if (currentSnapshot.requiresLogin) return refusedOutcome(action, currentSnapshot);
  const earlier = await listOpenWithSameKey();
  const hasSameContent = ({ info }: UnconfirmedAction) => info.digest === digest;
  // Stop only if the server can't be reached at all. If only the server state fails to load, such as a slow list, the
  // action is sent without an earlier state to compare with.
  if (!currentSnapshot.success && !(await isServerReachable()))
    return earlier.some(hasSameContent) ? unknownOutcome(action) : refusedOutcome(action, currentSnapshot);

  let repeated: { open: UnconfirmedAction; isAlreadyDone: boolean } | undefined;
  const ambiguousActions: UnconfirmedAction[] = [];
  for (const open of [...earlier.filter(hasSameContent), ...earlier.filter((each) => !hasSameContent(each))]) {
    const hasSameLookupData = JSON.stringify(open.info.lookupData) === JSON.stringify(lookupData);
    const snapshot = hasSameLookupData ? currentSnapshot : await loadServerSnapshot(action, open.info);
    const status = actionStatusOf(open, snapshot);
    const isAlreadyDone = status === 'done';
    const steps = hasSameContent(open) ? nextStepForSameContent(action, open) : nextStepForOtherContent(action);
    const step = !isAlreadyDone && confirmedIds.includes(open.requestId) ? 'go on' : steps[status];

    if (step === 'it is done') return { result: { outcome: 'done' }, actionToMarkRead: open };
    if (step === 'wait') {
      const message = `上一次提交还没有结果，可能仍在处理。请留意「${whereToCheck}」，${MAX_PROCESSING_MS / 60_000} 分钟后仍未出现再重新提交。`;
      return { result: { outcome: 'unknown', message } };
    }
    if (step === 'ask') {
      const isConfirmed = await confirmSendAnyway(action, origin, {
        actionName: open.info.actionName,
        isDone: isAlreadyDone,
        hasSameContent: hasSameContent(open),
      });
      // The dialog has told the user where to check. If the outcome can't change any more, the phone needn't remember
      // the attempt.
      const isFinal = isAlreadyDone || (snapshot.success && !mayStillBeProcessed(open));
      if (isConfirmed !== undefined && isFinal) await unconfirmedActions.remove(open);
      if (isConfirmed)
        return resolveEarlierAttempts({ ...action, prefetchedServerState: undefined }, origin, [
          ...confirmedIds,
          open.requestId,
        ]);
      // The user left the page before they could answer the dialog, or before it was shown.
      if (isConfirmed === undefined && !origin.isPageVisible())
        return refusedOutcome(action, {
          message: `${isAlreadyDone ? '上一次提交已经成功' : '上一次提交还没有结果'}，这一次没有提交。`,
        });
      return { result: { outcome: isAlreadyDone ? 'earlier' : 'heldBack' } };
    }
    if (status === 'refused' || status === 'absent') await unconfirmedActions.remove(open);
    else if (hasSameContent(open)) repeated = { open, isAlreadyDone };
    else if (hasSameLookupData) ambiguousActions.push(open);
  }

  if (repeated) return { ...repeated, isRepeat: true, ambiguousActions };
  const before = currentSnapshot.success && ambiguousActions.length === 0 ? currentSnapshot.data : undefined;
  return {
    open: createUnconfirmedRequest({ kind, target, lookupData, actionName, digest, before }),
    isRepeat: false,
    isAlreadyDone: false,
    ambiguousActions,
  };
}

/** Returns the key by which earlier attempts of an action are found. Their content may differ. */
export const actionKeyOf = ({ kind, target }: Pick<ExactlyOnceAction<unknown>, 'kind' | 'target'>) =>
  JSON.stringify([kind, target]);

const isServerReachable = async () =>
  (await callWithTimeout(SERVER_STATE_TIMEOUT_MS, apiService.getUserProfile())).success;
