import { apiService } from '../../api/ApiService';
import { REQUEST_FAILED_MESSAGE, type ApiResult } from '../../api/core/ApiResult';
import { SESSION_ENDED } from '../../platform/alerts/sessionEnded';
import { sessionState } from '../session/session';
import { begin, isRecent, mayStillCome, unsettledThings } from './unsettled';
import { answerWithin } from './within';

export interface Deed<T> {
  /** Its kind and all that makes two of them the same, such as "withdraw 100 to card 7". */
  what: string;
  /** Where people see for themselves whether it was done, such as "提现记录". */
  where: string;
  /**
   * What the platform shows of it, nothing while there is none: something that changes exactly when it is done, such as
   * the id of the newest withdrawal of this amount, or the state of an application. A failed result when it can't tell.
   */
  trace: () => Promise<ApiResult<unknown>>;
  /** The request id stays the same while the same thing is tried again, for endpoints that take one. */
  send: (requestId: string) => Promise<ApiResult<T>>;
  /** Told when the platform refuses without a word. */
  failed?: string;
  /** A second one takes money again: none leaves while the first may still be at work, though nothing shows it yet. */
  costly?: boolean;
  /** Asked right before it leaves: whoever has gone back meanwhile has called it off. */
  isWanted?: () => boolean;
}

/**
 * What the platform itself answered comes with what is done. A message can be shown as it is, but to nobody whose session
 * has ended: the sign-in that opens tells them. `isEarlier`: nothing was sent, since the attempt before had gone through
 * unseen; where people may mean another one, they are asked.
 */
export type Settled<T> =
  | { outcome: 'done'; data?: T; message?: string; isEarlier?: boolean }
  | { outcome: 'refused' | 'unknown'; message: string; requiresLogin?: boolean };

/** `before` is missing when the trace could not be seen. */
const unsettled = unsettledThings<{ what: string; before?: string }>('@settle:open');

/** A request that was cut off may still be at work, so the platform is looked at again after these pauses. */
const PAUSES_MS = [0, 1000, 3000];
const LOOK_LIMIT_MS = 5000;
const NOTHING = '';

/**
 * Does something that must not happen twice, and tells what is true of it. When no answer comes, it looks whether the
 * platform has done it. What stays unknown is remembered, also over a restart: the next attempt looks before it sends.
 */
export async function settle<T>({
  what,
  where,
  trace,
  send,
  failed,
  costly,
  isWanted = () => true,
}: Deed<T>): Promise<Settled<T>> {
  const { personKey } = sessionState();
  const unknown: Settled<T> = {
    outcome: 'unknown',
    message: `暂未收到结果，可能已经提交成功。请先到「${where}」查看，以免重复提交。`,
  };
  const earlier = (await unsettled.list()).find(({ thing }) => thing.what === what);

  const before = await look(trace);
  if (before.requiresLogin) return refused(before);
  if (!before.success && earlier) return unknown;
  // One slow list stops nobody: what leaves without a trace is told by its own answer alone.
  if (!before.success && !(await isReachable())) return refused(before);
  if (earlier && earlier.thing.before === undefined && isRecent(earlier)) return unknown;
  if (earlier && isNew(before.data, earlier.thing.before)) {
    await unsettled.forget(earlier);
    if (isRecent(earlier)) return { outcome: 'done', isEarlier: true };
    return refused({ message: `上一次提交已经成功，可到「${where}」查看。如需再次提交，请重新操作。` });
  }
  if (costly && earlier && mayStillCome(earlier)) {
    const message = `上一次提交还没有结果，可能仍在处理。请留意「${where}」，两分钟后仍未出现再重新提交。`;
    return { outcome: 'unknown', message };
  }

  const open =
    earlier && isRecent(earlier) ? earlier : begin({ what, before: before.success ? before.data : undefined });
  if (earlier && earlier !== open) await unsettled.forget(earlier);
  // Whoever has signed in meanwhile has not asked for it.
  if (sessionState().personKey !== personKey) return refused({ message: SESSION_ENDED, requiresLogin: true });
  if (!isWanted()) return refused({ message: '已取消，本次没有提交' });
  await unsettled.keep({ ...open, sentAt: Date.now() });
  const answer = await send(open.requestId);
  if (answer.requiresLogin) {
    // Who has left before the answer came learns at the next attempt how it ended.
    if (open !== earlier && !answer.unanswered) await unsettled.forget(open);
    return refused(answer);
  }

  // A repeat may be refused because the first one went through after all. Browsers repeat by themselves, unseen, what a
  // broken connection has taken, so every refusal gets one look.
  const mayBeOpen = answer.unanswered || open === earlier;
  const done = answer.success || (await hasChanged(trace, open.thing.before, mayBeOpen ? PAUSES_MS : [0]));
  if (done === undefined ? mayBeOpen : !done && answer.unanswered) return unknown;
  if (done || !answer.unanswered) await unsettled.forget(open);
  if (!done) return refused({ message: answer.message || failed });
  return answer.success ? { outcome: 'done', data: answer.data, message: answer.message } : { outcome: 'done' };
}

/** What was asked for, the latest first, and has no known outcome, if `what` begins so. */
export const openDeeds = async (kind: string): Promise<string[]> =>
  (await unsettled.list()).map(({ thing }) => thing.what).filter((what) => what.startsWith(kind));

/** How such a deed stands by now. That it was done is told once. */
export async function lookUpDeed({
  what,
  trace,
}: Pick<Deed<unknown>, 'what' | 'trace'>): Promise<'done' | 'unknown' | 'none'> {
  const open = (await unsettled.list()).find(({ thing }) => thing.what === what);
  if (!open) return 'none';
  const { success, data } = await look(trace);
  const { before } = open.thing;
  if (success && before !== undefined && isNew(data, before)) return (await unsettled.forget(open)) ? 'done' : 'none';
  const mayBeDone = before === undefined ? isRecent(open) : !success || mayStillCome(open);
  return mayBeDone ? 'unknown' : 'none';
}

const refused = ({ message = REQUEST_FAILED_MESSAGE, requiresLogin }: Pick<ApiResult, 'message' | 'requiresLogin'>) =>
  ({ outcome: 'refused', message, requiresLogin }) as const;

/** What is gone has not been done. */
const isNew = (trace: string, before?: string) => before !== undefined && trace !== before && trace !== NOTHING;

const isReachable = async () => (await answerWithin(LOOK_LIMIT_MS, apiService.getUserProfile())).success;

async function look(trace: Deed<unknown>['trace']): Promise<ApiResult<string> & { data: string }> {
  const { data, ...answer } = await answerWithin(LOOK_LIMIT_MS, trace());
  return { ...answer, data: data === undefined || data === null ? NOTHING : JSON.stringify(data) };
}

/** Undefined when the last look told nothing. */
async function hasChanged(
  trace: Deed<unknown>['trace'],
  before: string | undefined,
  pauses: number[],
): Promise<boolean | undefined> {
  if (before === undefined) return undefined;
  let changed: boolean | undefined;
  for (const pause of pauses) {
    if (pause > 0) await new Promise((resolve) => setTimeout(resolve, pause));
    const { success, data } = await look(trace);
    changed = success ? isNew(data, before) : undefined;
    if (changed) return true;
  }
  return changed;
}
