import { createDialogOrigin, nameDialogOrigin, type DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { SESSION_ENDED_MESSAGE } from '../../platform/alerts/sessionEndedMessage';
import { getUserErrorMessage } from '../../platform/getUserErrorMessage';
import { sessionState } from '../session/session';
import {
  actionStatusOf,
  listUnconfirmedActions,
  loadServerSnapshot,
  unconfirmedActions,
  type ActionStatus,
  type UnconfirmedAction,
} from './actionStatus';
import { refusedOutcome, unknownOutcome, type AttemptEnd } from './attemptEnd';
import { digestOf } from './digestOf';
import { wouldHappenTwiceIfResent, type EarlierAttempt } from './earlierAttempt';
import type { ExactlyOnceAction, ShowResult } from './exactlyOnceAction';
import { pollUntil } from './pollUntil';
import { actionKeyOf, resolveEarlierAttempts, type SendPermission } from './resolveEarlierAttempts';
import { mayStillBeProcessed } from './unconfirmed';
import { withTimeout } from './withTimeout';

/**
 * Keys of the actions that are being sent or reported. `reportEarlierResults` skips them, so that the user doesn't get
 * the same message twice.
 */
const runningActions = new Set<string>();

/**
 * Sends an action that must not happen twice, and shows its result. If no response arrives, or the server refuses,
 * checks on the server whether the action was done.
 *
 * The phone stores the action until it is refused, or until the user has read that it was done. This survives a restart
 * of the app. The next attempt first checks how the earlier one ended.
 */
export async function sendExactlyOnce<T, Target, Content, UnsavedData, LookupData, Returned>(
  action: ExactlyOnceAction<T, Target, Content, UnsavedData, LookupData>,
  showResult: ShowResult<T, Returned>,
  /** The user's press that started the action. Pass it if something was awaited since then, such as a dialog. */
  dialogOrigin = createDialogOrigin(),
): Promise<Returned> {
  const actionKey = actionKeyOf(action);
  const origin = nameDialogOrigin(action.actionName, `${actionKey} of ${dialogOrigin.id}`, dialogOrigin);
  runningActions.add(actionKey);
  try {
    const { result, actionToMarkRead } = await queueAttempt(action as ExactlyOnceAction<unknown>, origin);
    const returned = await showResult(result as Parameters<typeof showResult>[0], origin);
    if (actionToMarkRead) await unconfirmedActions.markRead(actionToMarkRead);
    return returned;
  } finally {
    runningActions.delete(actionKey);
  }
}

/**
 * Shows the results of actions that the user hasn't read yet, for example because the app was closed. Call it on the
 * page where the user might repeat the action.
 *
 * If it remains unclear whether an action was done, `showEarlierAttempt` gets `isDone: false`, and should ask the user
 * to check.
 */
export async function reportEarlierResults<Target, LookupData>(
  {
    kind,
    loadServerState,
  }: Pick<ExactlyOnceAction<unknown, Target, unknown, unknown, LookupData>, 'kind' | 'loadServerState'>,
  isScreenVisible: () => boolean,
  showEarlierAttempt: (target: Target, earlier: EarlierAttempt) => Promise<void>,
): Promise<void> {
  for (const open of await listUnconfirmedActions()) {
    const { info } = open;
    const actionKey = actionKeyOf(info);
    if (info.kind !== kind) continue;
    const snapshot = await loadServerSnapshot({ loadServerState } as ExactlyOnceAction<unknown>, info);
    const status = actionStatusOf(open, snapshot);
    const isDone = status === 'done';
    const isOver = isDone || (status === 'unclear' && snapshot.success && !mayStillBeProcessed(open));
    // If the same action is being sent again, that attempt tells the user the result.
    if (!isOver || !isScreenVisible() || runningActions.has(actionKey)) continue;
    runningActions.add(actionKey);
    try {
      // The user may have read the result while the server state was loading.
      if (!(await listUnconfirmedActions()).some(({ requestId }) => requestId === open.requestId)) continue;
      await showEarlierAttempt(info.target as Target, { actionName: info.actionName, isDone });
      await unconfirmedActions.markRead(open);
    } finally {
      runningActions.delete(actionKey);
    }
  }
}

/**
 * The latest running attempt of each user and action. Attempts with different content are kept apart, unless they are
 * versions that replace each other.
 */
const latestAttempts = new Map<string, { digest: string; end: Promise<AttemptEnd> }>();

/**
 * An attempt waits this long for the previous one, including the checks after a lost response. Then it starts anyway.
 */
const PREVIOUS_ATTEMPT_TIMEOUT_MS = 60_000;

/**
 * Sends the action when a running attempt of the same action has ended.
 *
 * If that attempt had the same content and succeeded, nothing is sent, and its result is returned: the user may have
 * left the form too early, and sent it twice. A new version is sent after the old version, so that the server keeps the
 * new one.
 *
 * Actions with `followUp: 'repeat'` don't wait.
 */
async function queueAttempt(action: ExactlyOnceAction<unknown>, origin: DialogOrigin): Promise<AttemptEnd> {
  if (action.followUp === 'repeat') return attempt(action, origin);
  const digest = digestOf(action.content);
  const key = JSON.stringify([sessionState().userKey, actionKeyOf(action), action.followUp !== 'version' && digest]);
  const current = { digest, end: attemptAfterPrevious(latestAttempts.get(key), action, origin) };
  latestAttempts.set(key, current);
  // If a newer attempt has replaced this entry, keep the new entry.
  return current.end.finally(() => latestAttempts.get(key) === current && latestAttempts.delete(key));
}

async function attemptAfterPrevious(
  previous: { digest: string; end: Promise<AttemptEnd> } | undefined,
  action: ExactlyOnceAction<unknown>,
  origin: DialogOrigin,
): Promise<AttemptEnd> {
  const { userKey } = sessionState();
  const end = previous && (await withTimeout(PREVIOUS_ATTEMPT_TIMEOUT_MS, previous.end, '').catch(() => undefined));
  const isSame = previous?.digest === digestOf(action.content);
  if (isSame && end?.result.outcome === 'done') return end;
  if (sessionState().userKey !== userKey) return refusedOutcome(action, USER_CHANGED);
  // The user is correcting the previous version, so don't ask whether to replace it.
  if (previous && !isSame) await removeOpenVersions(action);
  // The previous attempt may have changed the server state, so the prefetched one is outdated.
  return attempt(previous ? { ...action, prefetchedServerState: undefined } : action, origin);
}

const removeOpenVersions = async (action: ExactlyOnceAction<unknown>) => {
  for (const open of await listUnconfirmedActions())
    if (actionKeyOf(open.info) === actionKeyOf(action)) await unconfirmedActions.remove(open);
};

/** The result if the user signs out, or another user signs in, before the action is sent. */
const USER_CHANGED = { message: SESSION_ENDED_MESSAGE, requiresLogin: true };

async function attempt(action: ExactlyOnceAction<unknown>, origin: DialogOrigin): Promise<AttemptEnd> {
  const { userKey } = sessionState();
  // If the phone can't read the earlier attempts, don't send: the action could be done twice.
  const permission = await resolveEarlierAttempts(action, origin).catch((error: unknown) =>
    refusedOutcome(action, { message: getUserErrorMessage(error, '') }),
  );
  if (!('open' in permission)) return permission;
  if (sessionState().userKey !== userKey) return refusedOutcome(action, USER_CHANGED);
  if (action.isStillWanted?.() === false) return refusedOutcome(action, { message: '已取消，本次没有提交' });
  return sendAndVerify(action, permission);
}

async function sendAndVerify(
  action: ExactlyOnceAction<unknown>,
  { open, isRepeat, isAlreadyDone, ambiguousActions }: SendPermission,
): Promise<AttemptEnd> {
  const { target, content, unsavedData, send } = action;
  await unconfirmedActions.save({ ...open, sentAt: Date.now() });
  const answer = await send({ target, content, unsavedData });
  const { success, data, message, outcomeUnknown, requiresLogin, isRefused } = answer;
  if (requiresLogin) {
    // The session has ended, or another user has signed in. Keep the action stored only if it may have been done all
    // the same, by this request or an earlier one: the next attempt then checks that.
    if (!isRepeat && !answer.mayBeDone) await unconfirmedActions.remove(open);
    return refusedOutcome(action, answer);
  }

  // The server may refuse a repetition because the first request succeeded. Browsers also repeat requests by themselves
  // after a connection error. So every refusal is checked against the server state.
  const checkedStatus = success
    ? 'done'
    : await pollActionStatus(action, open, outcomeUnknown || isRepeat ? undefined : [0]);
  const status = isAlreadyDone && checkedStatus === 'unclear' ? 'done' : checkedStatus;
  const isConfirmedDone = !isRefused && status === 'done';
  if (!isConfirmedDone && (outcomeUnknown || (status === 'unclear' && isRepeat && wouldHappenTwiceIfResent(action))))
    return unknownOutcome(action, answer);
  if (!isConfirmedDone) {
    await unconfirmedActions.remove(open);
    // The user could think that this message is about an earlier, similar action, which may have succeeded. So say that
    // this action was not submitted.
    const mayBeMisread = ambiguousActions.length > 0 && status === 'unclear';
    return refusedOutcome(
      action,
      mayBeMisread ? { message: `${message || action.failureMessage}，这一次的内容没有提交。` } : answer,
    );
  }
  // From now on, the server state may come from this action. So it no longer shows whether the earlier, similar actions
  // were done.
  for (const ambiguousAction of ambiguousActions) {
    if (wouldHappenTwiceIfResent(action))
      await unconfirmedActions.save({ ...ambiguousAction, info: { ...ambiguousAction.info, before: undefined } });
    else await unconfirmedActions.remove(ambiguousAction);
  }
  return { result: { outcome: 'done', ...(success && { data, message }) }, actionToMarkRead: open };
}

const pollActionStatus = (
  action: ExactlyOnceAction<unknown>,
  open: UnconfirmedAction,
  pauses?: number[],
): Promise<ActionStatus> =>
  pollUntil(
    async () => actionStatusOf(open, await loadServerSnapshot(action, open.info)),
    (status) => status === 'done' || status === 'refused',
    pauses,
  );
