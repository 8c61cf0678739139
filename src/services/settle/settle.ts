import { apiService } from '../../api/ApiService';
import { REQUEST_FAILED_MESSAGE, type ApiResult } from '../../api/core/ApiResult';
import { SESSION_ENDED } from '../../platform/alerts/sessionEnded';
import { sessionState } from '../session/session';
import type { Deed, Settled, Tell } from './deed';
import { digestOf } from './digestOf';
import { isStillWanted } from './isStillWanted';
import { ageOf, begin, mayStillCome, unsettledThings, type Unsettled } from './unsettled';
import { answerWithin, within } from './within';

/** What is kept of a deed until people have read how it ended. */
interface Sent extends Pick<Deed<unknown>, 'kind' | 'of' | 'clue' | 'called'> {
  /** Of its content. */
  digest: string;
  /** Its trace before it left. Missing where that could not be seen, or may tell of another one. */
  before?: string;
  /** The platform has it. */
  isDone?: boolean;
}

type Open = Unsettled<Sent>;

const unsettled = unsettledThings<Sent>('@settle:open');

/** What this run of the app is at: whoever sent it tells how it ends. */
const underWay = new Set<string>();

/** Whoever asks for the same thing again so soon means the one that is still open, not another. */
const SAME_INTENT_MS = 10 * 60 * 1000;
const isRecent = (open: Open) => ageOf(open) < SAME_INTENT_MS;

/** A request that was cut off may still be at work, so the platform is looked at again after these pauses. */
const PAUSES_MS = [0, 1000, 3000];
const LOOK_LIMIT_MS = 5000;
const NOTHING = '';

/**
 * Does something that must not happen twice, and has people told what is true of it. When no answer comes, it looks
 * whether the platform has done it. The deed is remembered until people have read how it ended, also over a restart: the
 * next attempt looks before it sends.
 */
export async function settle<T, Of, Content, Along, Clue, Told>(
  deed: Deed<T, Of, Content, Along, Clue>,
  tell: Tell<T, Told>,
): Promise<Told> {
  const place = placeOf(deed);
  underWay.add(place);
  try {
    const { settled, over } = await attemptOnce(deed);
    const told = await tell(settled);
    if (over) await unsettled.forget(over);
    return told;
  } finally {
    underWay.delete(place);
  }
}

/** Tells of what went through and nobody has read of, such as after a restart. */
export async function tellEarlier<Of>(
  { kind, trace }: Pick<Deed<unknown, Of>, 'kind' | 'trace'>,
  tell: (of: Of) => Promise<void>,
): Promise<void> {
  for (const open of await unsettled.list()) {
    const { thing } = open;
    if (thing.kind !== kind || underWay.has(placeOf(thing)) || !isDone(open, await look({ trace }, thing))) continue;
    await tell(thing.of as Of);
    await unsettled.forget(open);
  }
}

interface End<T> {
  settled: Settled<T>;
  /** Forgotten once people have read so. */
  over?: Open;
}

/** By what is sent, and for whom. */
const attempts = new Map<string, Promise<End<unknown>>>();

/** With all looks after a lost answer. One that hangs for longer holds up no other. */
const LONGEST_ATTEMPT_MS = 60_000;

/** Whoever leaves a form while it is sent, and sends it again from the next one, means the first. */
async function attemptOnce<T, Of, Content, Along, Clue>(deed: Deed<T, Of, Content, Along, Clue>): Promise<End<T>> {
  if (deed.next === 'repeat') return attempt(deed);
  const { personKey } = sessionState();
  const key = JSON.stringify([personKey, placeOf(deed), digestOf(deed.content)]);
  const own = attemptAfter(attempts.get(key), deed);
  attempts.set(key, own);
  // The next one may wait for this one by then.
  return own.finally(() => attempts.get(key) === own && attempts.delete(key));
}

async function attemptAfter<T, Of, Content, Along, Clue>(
  former: Promise<End<unknown>> | undefined,
  deed: Deed<T, Of, Content, Along, Clue>,
): Promise<End<T>> {
  const { personKey } = sessionState();
  const end = former && (await within(LONGEST_ATTEMPT_MS, former, '').catch(() => undefined));
  if (end?.settled.outcome === 'done') return end as End<T>;
  return sessionState().personKey === personKey ? attempt(deed) : refused(deed, OF_ANOTHER);
}

/** Whoever has signed in meanwhile has not asked for it. */
const OF_ANOTHER = { message: SESSION_ENDED, requiresLogin: true };

async function attempt<T, Of, Content, Along, Clue>(deed: Deed<T, Of, Content, Along, Clue>): Promise<End<T>> {
  const { personKey } = sessionState();
  const way = await clearWay(deed);
  if (!('open' in way)) return way;
  if (sessionState().personKey !== personKey) return refused(deed, OF_ANOTHER);
  if (deed.isWanted?.() === false) return refused(deed, { message: '已取消，本次没有提交' });
  return carryOut(deed, way);
}

const unknown = ({ where }: Pick<Deed<unknown>, 'where'>): End<never> => {
  const message = `暂未收到结果，可能已经提交成功。请先到「${where}」查看，以免重复提交。`;
  return { settled: { outcome: 'unknown', message } };
};

const refused = (
  { failed = REQUEST_FAILED_MESSAGE }: Pick<Deed<unknown>, 'failed'>,
  { message, requiresLogin }: Pick<ApiResult, 'message' | 'requiresLogin'>,
): End<never> => ({ settled: { outcome: 'refused', message: message || failed, requiresLogin } });

/** Sent twice, it might be there twice. */
const isAdded = ({ costly, next }: Pick<Deed<unknown>, 'costly' | 'next'>): boolean =>
  costly === true || next === 'another' || next === 'repeat';

interface Way {
  /** What is to be kept of it: that of the attempt before, where it is a repeat. */
  open: Open;
  isRepeat: boolean;
  /** Others of which nobody knows, and which have the same trace. */
  rivals: Open[];
}

/** Finds out how earlier ones stand. Unless one of them is the end of it, this one may leave. */
async function clearWay<T, Of, Content, Along, Clue>(
  deed: Deed<T, Of, Content, Along, Clue>,
  /** Of these nobody knows: people have been asked, and want this one all the same. */
  agreed: readonly string[] = [],
): Promise<End<T> | Way> {
  const { kind, of, content, clue, called, where, next, costly } = deed;
  const digest = digestOf(content);
  const earlier = (await unsettled.list()).filter(({ thing }) => placeOf(thing) === placeOf(deed));
  const same = earlier.find(({ thing }) => thing.digest === digest);

  const askAfter = async (each: Open, isDone: boolean) => {
    const isMeant = await isStillWanted({
      where,
      called: each.thing.called,
      isDone,
      isSame: each === same,
      // After so long the platform may have refused it since, and take the next one.
      isTaken: next !== undefined || !isRecent(each),
      isAdded: isAdded(deed),
    });
    if (isDone) await unsettled.forget(each);
    return isMeant ? clearWay(deed, [...agreed, each.requestId]) : { settled: { outcome: 'earlier' } as const };
  };

  const before = await look(deed, deed);
  if (before.requiresLogin) return refused(deed, before);
  if (same && isDone(same, before)) {
    if (next === 'repeat' || !isRecent(same)) return askAfter(same, true);
    return { settled: { outcome: 'done' }, over: same };
  }
  if (same && !before.success) return unknown(deed);
  // One slow list stops nobody: what leaves without a trace is told by its own answer alone.
  if (!before.success && !(await isReachable())) return refused(deed, before);
  if (same && same.thing.before === undefined && isRecent(same) && isAdded(deed)) return unknown(deed);
  if (same && costly && mayStillCome(same)) {
    const message = `上一次提交还没有结果，可能仍在处理。请留意「${where}」，两分钟后仍未出现再重新提交。`;
    return { settled: { outcome: 'unknown', message } };
  }

  const rivals: Open[] = [];
  for (const other of earlier.filter((each) => each !== same)) {
    const sharesTrace = areSame(other.thing.clue, clue);
    const seen = sharesTrace ? before : await look(deed, other.thing);
    if (isDone(other, seen)) return askAfter(other, true);
    if (!mayBeDone(other, seen)) await unsettled.forget(other);
    else if (isAdded(deed) && !same && !agreed.includes(other.requestId)) return askAfter(other, false);
    else if (sharesTrace) rivals.push(other);
  }

  if (same && isRecent(same)) return { open: same, isRepeat: true, rivals };
  if (same) await unsettled.forget(same);
  const trace = before.success && rivals.length === 0 ? before.data : undefined;
  return { open: begin({ kind, of, clue, called, digest, before: trace }), isRepeat: false, rivals };
}

async function carryOut<T, Of, Content, Along, Clue>(
  deed: Deed<T, Of, Content, Along, Clue>,
  { open, isRepeat, rivals }: Way,
): Promise<End<T>> {
  const { of, content, along, send } = deed;
  await unsettled.keep({ ...open, sentAt: Date.now() });
  const answer = await send({ of, content, along, requestId: open.requestId } as Parameters<typeof send>[0]);
  const { success, data, message, unanswered, requiresLogin } = answer;
  if (requiresLogin) {
    // Who has left before the answer came learns at the next attempt how it ended.
    if (!isRepeat && !answer.mayBeDone) await unsettled.forget(open);
    return refused(deed, answer);
  }

  // A repeat may be refused because the first one went through after all. Browsers repeat by themselves, unseen, what a
  // broken connection has taken, so every refusal gets one look.
  const isThere = success || (await hasChanged(deed, open.thing, unanswered || isRepeat ? PAUSES_MS : [0]));
  if (!isThere && (unanswered || (isThere === undefined && isRepeat && isAdded(deed)))) return unknown(deed);
  if (!isThere) {
    await unsettled.forget(open);
    return refused(deed, answer);
  }
  const over = { ...open, sentAt: Date.now(), thing: { ...open.thing, isDone: true } };
  await unsettled.keep(over);
  // What the platform shows of them from now on may be of this one.
  for (const rival of rivals) {
    if (isAdded(deed)) await unsettled.keep({ ...rival, thing: { ...rival.thing, before: undefined } });
    else await unsettled.forget(rival);
  }
  return { settled: { outcome: 'done', ...(success && { data, message }) }, over };
}

const areSame = (one: unknown, other: unknown) => JSON.stringify(one) === JSON.stringify(other);

/** Where one deed is open at a time, but for versions of it. */
const placeOf = ({ kind, of }: Pick<Deed<unknown>, 'kind' | 'of'>) => JSON.stringify([kind, of]);

type Seen = ApiResult<string> & { data: string };

const isDone = ({ thing }: Open, seen: Seen) => thing.isDone || (seen.success && isNew(seen.data, thing.before));

const mayBeDone = (open: Open, { success }: Seen) =>
  open.thing.before === undefined ? isRecent(open) : !success || mayStillCome(open);

/** What is gone has not been done. */
const isNew = (trace: string, before?: string) => before !== undefined && trace !== before && trace !== NOTHING;

const isReachable = async () => (await answerWithin(LOOK_LIMIT_MS, apiService.getUserProfile())).success;

async function look<Of, Clue>(
  { trace }: Pick<Deed<unknown, Of, unknown, unknown, Clue>, 'trace'>,
  { of, clue }: Pick<Sent, 'of' | 'clue'>,
): Promise<Seen> {
  const { data, ...answer } = await answerWithin(LOOK_LIMIT_MS, trace({ of: of as Of, clue: clue as Clue }));
  return { ...answer, data: data === undefined || data === null ? NOTHING : JSON.stringify(data) };
}

/** Undefined when the last look told nothing. */
async function hasChanged<Of, Clue>(
  deed: Pick<Deed<unknown, Of, unknown, unknown, Clue>, 'trace'>,
  sent: Sent,
  pauses: number[],
): Promise<boolean | undefined> {
  if (sent.before === undefined) return undefined;
  let changed: boolean | undefined;
  for (const pause of pauses) {
    if (pause > 0) await new Promise((resolve) => setTimeout(resolve, pause));
    const { success, data } = await look(deed, sent);
    changed = success ? isNew(data, sent.before) : undefined;
    if (changed) return true;
  }
  return changed;
}
