import { named, press, type Matter } from '../../platform/alerts/matter';
import { SESSION_ENDED } from '../../platform/alerts/sessionEnded';
import { sessionState } from '../session/session';
import { clearWay, placeOf, type Way } from './clearWay';
import type { Deed, Tell } from './deed';
import { digestOf } from './digestOf';
import { refused, unknown, type End } from './end';
import { isAdded, type Earlier } from './isStillWanted';
import { lookAgain } from './lookAgain';
import { look, openDeeds, standingOf, unsettled, type Open, type Standing } from './standing';
import { mayStillCome } from './unsettled';
import { within } from './within';

/** What this run of the app is at: whoever sent it tells how it ends. */
const underWay = new Set<string>();

/**
 * Does something that must not happen twice, and has people told what is true of it. When no answer comes, it looks
 * whether the platform has done it. The deed is remembered until people have read how it ended, also over a restart: the
 * next attempt looks how it stands by then, before it sends.
 */
export async function settle<T, Of, Content, Along, Clue, Told>(
  deed: Deed<T, Of, Content, Along, Clue>,
  tell: Tell<T, Told>,
  /** What it is a part of, where people were asked something before, or a form was read. */
  pressed = press(),
): Promise<Told> {
  const place = placeOf(deed);
  const matter = named(deed.called, `${place} of ${pressed.about}`, pressed);
  underWay.add(place);
  try {
    const { settled, over } = await attemptOnce(deed as Deed<unknown>, matter);
    const told = await tell(settled as Parameters<typeof tell>[0], matter);
    if (over) await unsettled.markRead(over);
    return told;
  } finally {
    underWay.delete(place);
  }
}

/**
 * Tells of what went through and nobody has read of, such as after a restart, on the page where they would do it again.
 * Where the platform shows something that may have been there before, people see for themselves.
 */
export async function tellEarlier<Of, Clue>(
  { kind, trace }: Pick<Deed<unknown, Of, unknown, unknown, Clue>, 'kind' | 'trace'>,
  isInFront: () => boolean,
  tell: (of: Of, earlier: Earlier) => Promise<void>,
): Promise<void> {
  for (const open of await openDeeds()) {
    const { thing } = open;
    const place = placeOf(thing);
    if (thing.kind !== kind) continue;
    const seen = await look({ trace } as Deed<unknown>, thing);
    const standing = standingOf(open, seen);
    const isDone = standing === 'done';
    const isOver = isDone || (standing === 'unclear' && seen.success && !mayStillCome(open));
    // Whoever sends it again hears of it there.
    if (!isOver || !isInFront() || underWay.has(place)) continue;
    underWay.add(place);
    try {
      // They may have read of it while the platform was looked at.
      if (!(await openDeeds()).some(({ requestId }) => requestId === open.requestId)) continue;
      await tell(thing.of as Of, { called: thing.called, isDone });
      await unsettled.markRead(open);
    } finally {
      underWay.delete(place);
    }
  }
}

/** The latest of each thing, by whom it is for; of what may stand beside others, by what is sent, too. */
const attempts = new Map<string, { digest: string; end: Promise<End> }>();

/** With all looks after a lost answer. One that hangs for longer holds up no other. */
const LONGEST_ATTEMPT_MS = 60_000;

/**
 * Whoever leaves a form while it is sent, and sends it again from the next one, means the first. A correction leaves after
 * what it corrects, and is the last word.
 */
async function attemptOnce(deed: Deed<unknown>, matter: Matter): Promise<End> {
  if (deed.next === 'repeat') return attempt(deed, matter);
  const digest = digestOf(deed.content);
  const key = JSON.stringify([sessionState().personKey, placeOf(deed), deed.next !== 'version' && digest]);
  const own = { digest, end: attemptAfter(attempts.get(key), deed, matter) };
  attempts.set(key, own);
  // The next one may wait for this one by then.
  return own.end.finally(() => attempts.get(key) === own && attempts.delete(key));
}

async function attemptAfter(
  former: { digest: string; end: Promise<End> } | undefined,
  deed: Deed<unknown>,
  matter: Matter,
): Promise<End> {
  const { personKey } = sessionState();
  const end = former && (await within(LONGEST_ATTEMPT_MS, former.end, '').catch(() => undefined));
  const isSame = former?.digest === digestOf(deed.content);
  if (isSame && end?.settled.outcome === 'done') return end;
  if (sessionState().personKey !== personKey) return refused(deed, OF_ANOTHER);
  // Nobody has to say that they want what they are just correcting.
  if (former && !isSame) await forgetVersions(deed);
  // What was seen while that one was on its way holds no more.
  return attempt(former ? { ...deed, seen: undefined } : deed, matter);
}

const forgetVersions = async (deed: Deed<unknown>) => {
  for (const open of await openDeeds()) if (placeOf(open.thing) === placeOf(deed)) await unsettled.forget(open);
};

/** Whoever has signed in meanwhile has not asked for it. */
const OF_ANOTHER = { message: SESSION_ENDED, requiresLogin: true };

async function attempt(deed: Deed<unknown>, matter: Matter): Promise<End> {
  const { personKey } = sessionState();
  const way = await clearWay(deed, matter);
  if (!('open' in way)) return way;
  if (sessionState().personKey !== personKey) return refused(deed, OF_ANOTHER);
  if (deed.isWanted?.() === false) return refused(deed, { message: '已取消，本次没有提交' });
  return carryOut(deed, way);
}

async function carryOut(deed: Deed<unknown>, { open, isRepeat, isDone, rivals }: Way): Promise<End> {
  const { of, content, along, send } = deed;
  await unsettled.keep({ ...open, sentAt: Date.now() });
  const answer = await send({ of, content, along });
  const { success, data, message, unanswered, requiresLogin, isRefused } = answer;
  if (requiresLogin) {
    // Who has left before the answer came learns at the next attempt how it ended.
    if (!isRepeat && !answer.mayBeDone) await unsettled.forget(open);
    return refused(deed, answer);
  }

  // A repeat may be refused because the first one went through after all. Browsers repeat by themselves, unseen, what a
  // broken connection has taken, so every refusal gets one look.
  const seen = success ? 'done' : await standingAfter(deed, open, unanswered || isRepeat ? undefined : [0]);
  const standing = isDone && seen === 'unclear' ? 'done' : seen;
  const isThere = !isRefused && standing === 'done';
  if (!isThere && (unanswered || (standing === 'unclear' && isRepeat && isAdded(deed)))) return unknown(deed, answer);
  if (!isThere) {
    await unsettled.forget(open);
    // What stands there came before it, and people may take the platform's words for its own.
    const isOther = rivals.length > 0 && standing === 'unclear';
    return refused(deed, isOther ? { message: `${message || deed.failed}，这一次的内容没有提交。` } : answer);
  }
  // What the platform shows of them from now on may be of this one.
  for (const rival of rivals) {
    if (isAdded(deed)) await unsettled.keep({ ...rival, thing: { ...rival.thing, before: undefined } });
    else await unsettled.forget(rival);
  }
  return { settled: { outcome: 'done', ...(success && { data, message }) }, over: open };
}

const standingAfter = (deed: Deed<unknown>, open: Open, pauses?: number[]): Promise<Standing> =>
  lookAgain(
    async () => standingOf(open, await look(deed, open.thing)),
    (standing) => standing === 'done' || standing === 'refused',
    pauses,
  );
