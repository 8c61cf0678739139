import { createDialogOrigin, nameDialogOrigin, type DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { SESSION_ENDED_MESSAGE } from '../../platform/alerts/sessionEndedMessage';
import { sessionState } from '../session/session';
import {
  actionStatusOf,
  listOpenActions,
  loadServerSnapshot,
  openActionStore,
  type ActionStatus,
  type OpenAction,
} from './actionStatus';
import { refusedOutcome, unknownOutcome, type AttemptEnd } from './attemptEnd';
import { actionKeyOf, checkEarlierAttempts, type SendPermission } from './checkEarlierAttempts';
import { digestOf } from './digestOf';
import { createsAnother, type EarlierAttempt } from './earlierAttempt';
import type { ExactlyOnceAction, ShowResult } from './exactlyOnceAction';
import { pollUntil } from './pollUntil';
import { mayStillBeProcessed } from './unconfirmed';
import { withTimeout } from './withTimeout';

/** What this run of the app is at: whoever sent it tells how it ends. */
const runningActions = new Set<string>();

/**
 * Does something that must not happen twice, and has people told what is true of it. When no answer comes, it looks
 * whether the platform has done it. The deed is remembered until people have read how it ended, also over a restart: the
 * next attempt looks how it stands by then, before it sends.
 */
export async function sendExactlyOnce<T, Of, Content, Along, Clue, Told>(
  action: ExactlyOnceAction<T, Of, Content, Along, Clue>,
  showResult: ShowResult<T, Told>,
  /** What it is a part of, where people were asked something before, or a form was read. */
  dialogOrigin = createDialogOrigin(),
): Promise<Told> {
  const place = actionKeyOf(action);
  const origin = nameDialogOrigin(action.called, `${place} of ${dialogOrigin.id}`, dialogOrigin);
  runningActions.add(place);
  try {
    const { result, readAction } = await attemptUnlessRepeated(action as ExactlyOnceAction<unknown>, origin);
    const told = await showResult(result as Parameters<typeof showResult>[0], origin);
    if (readAction) await openActionStore.markRead(readAction);
    return told;
  } finally {
    runningActions.delete(place);
  }
}

/**
 * Tells of what went through and nobody has read of, such as after a restart, on the page where they would do it again.
 * Where the platform shows something that may have been there before, people see for themselves.
 */
export async function reportEarlierResults<Of, Clue>(
  { kind, loadServerState }: Pick<ExactlyOnceAction<unknown, Of, unknown, unknown, Clue>, 'kind' | 'loadServerState'>,
  isInFront: () => boolean,
  tell: (of: Of, earlier: EarlierAttempt) => Promise<void>,
): Promise<void> {
  for (const open of await listOpenActions()) {
    const { thing } = open;
    const place = actionKeyOf(thing);
    if (thing.kind !== kind) continue;
    const seen = await loadServerSnapshot({ loadServerState } as ExactlyOnceAction<unknown>, thing);
    const standing = actionStatusOf(open, seen);
    const isDone = standing === 'done';
    const isOver = isDone || (standing === 'unclear' && seen.success && !mayStillBeProcessed(open));
    // Whoever sends it again hears of it there.
    if (!isOver || !isInFront() || runningActions.has(place)) continue;
    runningActions.add(place);
    try {
      // They may have read of it while the platform was looked at.
      if (!(await listOpenActions()).some(({ requestId }) => requestId === open.requestId)) continue;
      await tell(thing.of as Of, { called: thing.called, isDone });
      await openActionStore.markRead(open);
    } finally {
      runningActions.delete(place);
    }
  }
}

/** The latest of each thing, by whom it is for; of what may stand beside others, by what is sent, too. */
const latestAttempts = new Map<string, { digest: string; end: Promise<AttemptEnd> }>();

/** With all looks after a lost answer. One that hangs for longer holds up no other. */
const MAX_ATTEMPT_MS = 60_000;

/**
 * Whoever leaves a form while it is sent, and sends it again from the next one, means the first. A correction leaves after
 * what it corrects, and is the last word.
 */
async function attemptUnlessRepeated(action: ExactlyOnceAction<unknown>, origin: DialogOrigin): Promise<AttemptEnd> {
  if (action.followUp === 'repeat') return attempt(action, origin);
  const digest = digestOf(action.content);
  const key = JSON.stringify([sessionState().userKey, actionKeyOf(action), action.followUp !== 'version' && digest]);
  const own = { digest, end: attemptAfterFormer(latestAttempts.get(key), action, origin) };
  latestAttempts.set(key, own);
  // The next one may wait for this one by then.
  return own.end.finally(() => latestAttempts.get(key) === own && latestAttempts.delete(key));
}

async function attemptAfterFormer(
  former: { digest: string; end: Promise<AttemptEnd> } | undefined,
  action: ExactlyOnceAction<unknown>,
  origin: DialogOrigin,
): Promise<AttemptEnd> {
  const { userKey } = sessionState();
  const end = former && (await withTimeout(MAX_ATTEMPT_MS, former.end, '').catch(() => undefined));
  const isSame = former?.digest === digestOf(action.content);
  if (isSame && end?.result.outcome === 'done') return end;
  if (sessionState().userKey !== userKey) return refusedOutcome(action, USER_CHANGED);
  // Nobody has to say that they want what they are just correcting.
  if (former && !isSame) await removeOpenVersions(action);
  // What was seen while that one was on its way holds no more.
  return attempt(former ? { ...action, prefetchedServerState: undefined } : action, origin);
}

const removeOpenVersions = async (action: ExactlyOnceAction<unknown>) => {
  for (const open of await listOpenActions())
    if (actionKeyOf(open.thing) === actionKeyOf(action)) await openActionStore.remove(open);
};

/** Whoever has signed in meanwhile has not asked for it. */
const USER_CHANGED = { message: SESSION_ENDED_MESSAGE, requiresLogin: true };

async function attempt(action: ExactlyOnceAction<unknown>, origin: DialogOrigin): Promise<AttemptEnd> {
  const { userKey } = sessionState();
  const way = await checkEarlierAttempts(action, origin);
  if (!('open' in way)) return way;
  if (sessionState().userKey !== userKey) return refusedOutcome(action, USER_CHANGED);
  if (action.isStillWanted?.() === false) return refusedOutcome(action, { message: '已取消，本次没有提交' });
  return sendAndVerify(action, way);
}

async function sendAndVerify(
  action: ExactlyOnceAction<unknown>,
  { open, isRepeat, isDone, rivals }: SendPermission,
): Promise<AttemptEnd> {
  const { of, content, unsavedData, send } = action;
  await openActionStore.save({ ...open, sentAt: Date.now() });
  const answer = await send({ of, content, unsavedData });
  const { success, data, message, outcomeUnknown, requiresLogin, isRefused } = answer;
  if (requiresLogin) {
    // Who has left before the answer came learns at the next attempt how it ended.
    if (!isRepeat && !answer.mayBeDone) await openActionStore.remove(open);
    return refusedOutcome(action, answer);
  }

  // A repeat may be refused because the first one went through after all. Browsers repeat by themselves, unseen, what a
  // broken connection has taken, so every refusal gets one look.
  const seen = success ? 'done' : await pollActionStatus(action, open, outcomeUnknown || isRepeat ? undefined : [0]);
  const standing = isDone && seen === 'unclear' ? 'done' : seen;
  const isThere = !isRefused && standing === 'done';
  if (!isThere && (outcomeUnknown || (standing === 'unclear' && isRepeat && createsAnother(action))))
    return unknownOutcome(action, answer);
  if (!isThere) {
    await openActionStore.remove(open);
    // What stands there came before it, and people may take the platform's words for its own.
    const isOther = rivals.length > 0 && standing === 'unclear';
    return refusedOutcome(
      action,
      isOther ? { message: `${message || action.failureMessage}，这一次的内容没有提交。` } : answer,
    );
  }
  // What the platform shows of them from now on may be of this one.
  for (const rival of rivals) {
    if (createsAnother(action)) await openActionStore.save({ ...rival, thing: { ...rival.thing, before: undefined } });
    else await openActionStore.remove(rival);
  }
  return { result: { outcome: 'done', ...(success && { data, message }) }, readAction: open };
}

const pollActionStatus = (
  action: ExactlyOnceAction<unknown>,
  open: OpenAction,
  pauses?: number[],
): Promise<ActionStatus> =>
  pollUntil(
    async () => actionStatusOf(open, await loadServerSnapshot(action, open.thing)),
    (standing) => standing === 'done' || standing === 'refused',
    pauses,
  );
