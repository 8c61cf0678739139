/*
 * Runs `settle` against a pretended platform, whose whole state is the list `withdrawals` and the
 * switch `lineDead`. An attempt looks at the trace, sends, and may look again, so that a longer
 * list reveals a request whose answer was lost. Most tests make one attempt with a fault and then
 * repeat it, to see whether the open attempt is reported, holds up the next one, or lets it go.
 * Sign-ins and fake time stand for a change of user and for long waits.
 */
import { apiService } from '../../api/ApiService';
import { NO_ANSWER_MESSAGE, type ApiResult } from '../../api/core/ApiResult';
import { ownStep } from '../../api/core/shownPerson';
import { SESSION_ENDED } from '../../platform/alerts/sessionEnded';
import { storage } from '../../platform/storage/storage';
import { changeUser, login } from '../session/session';
import { watchForStrangers } from '../session/watchSession';
import { lookUpDeed, openDeeds, settle } from './settle';

/** What happens to the next withdrawal on its way: the line drops it, its answer, or everything from then on. */
type Fault = 'request lost' | 'answer lost' | 'line dead afterwards';

let withdrawals: string[];
let lineDead: boolean;
/**
 * A lost request and a lost answer both give this result, so that the answer alone can't tell them
 * apart. The difference shows in the trace.
 */
const noAnswer: ApiResult<never> = { success: false, message: NO_ANSWER_MESSAGE, unanswered: true };

/**
 * When the trace can't be read, `clearWay` loads the profile to learn whether the platform answers
 * at all. The tests start with a failing one, so a dead line means that nothing can be reached.
 */
const isReachable = jest.spyOn(apiService, 'getUserProfile');

/**
 * Starts the attempt without awaiting it, because its timers run on fake time. The 30 seconds are
 * advanced first, and then the result is awaited.
 */
const withdraw = async (fault?: Fault, refusal?: string, costly?: boolean) => {
  const settled = settle<{ id: number }>({
    what: 'withdraw 100',
    where: '提现记录',
    costly,
    // The trace is the number of withdrawals. If it was 0 before sending and is 1 afterwards, the
    // request has arrived.
    trace: async () => (lineDead ? noAnswer : { success: true, data: withdrawals.length }),
    send: async (requestId) => {
      if (refusal) return { success: false, message: refusal };
      if (fault !== 'request lost') withdrawals.push(requestId);
      // Each send that isn't refused sets the switch anew, so a later one without this fault also
      // brings the line back.
      lineDead = fault === 'line dead afterwards';
      return fault ? noAnswer : { success: true, data: { id: withdrawals.length } };
    },
  });
  await jest.advanceTimersByTimeAsync(30_000);
  return settled;
};

// The storage is cleared before the sign-in, which writes the session into it. Fake timers come
// last, so that the sign-in still runs on real ones.
beforeEach(async () => {
  await storage.clear();
  await login('token', { phone: '13800000001' });
  withdrawals = [];
  lineDead = false;
  isReachable.mockResolvedValue(noAnswer);
  jest.useFakeTimers();
});
afterEach(() => jest.useRealTimers());

test('what was answered is done, and the same again is another one', async () => {
  expect(await withdraw()).toEqual({ outcome: 'done', data: { id: 1 } });
  // The first attempt was answered and is no longer open, so the same content counts as a new
  // withdrawal. The id is the length of the list.
  expect(await withdraw()).toEqual({ outcome: 'done', data: { id: 2 } });
});

test('a look at the platform makes up for a lost answer', async () => {
  // The trace went from 0 to 1, which proves the success. There is no `data`, because the id was
  // in the lost answer.
  expect(await withdraw('answer lost')).toEqual({ outcome: 'done' });
  expect(withdrawals).toHaveLength(1);
});

test('what nobody saw arrive may still come, and may be tried again', async () => {
  expect(await withdraw('request lost')).toMatchObject({ outcome: 'unknown' });
  // The lost request added nothing to the list, so this one gets id 1.
  expect(await withdraw()).toEqual({ outcome: 'done', data: { id: 1 } });
});

test('a request that costs may still be at work unseen, so that for a while no other one follows it', async () => {
  const unknown = { outcome: 'unknown', message: expect.stringContaining('提现记录') };
  expect(await withdraw('request lost', undefined, true)).toEqual(unknown);
  // This attempt is held back without sending, as the empty list below shows.
  expect(await withdraw(undefined, undefined, true)).toEqual(unknown);
  expect(withdrawals).toEqual([]);

  // A slow platform got to it in the end.
  withdrawals.push('the first one');
  // The trace has now grown from 0 to 1, so the success belongs to the first attempt, and nothing
  // more is sent.
  expect(await withdraw(undefined, undefined, true)).toEqual({ outcome: 'done', isEarlier: true });
  expect(withdrawals).toHaveLength(1);

  await withdraw('request lost', undefined, true);
  // Together with the 30 seconds inside `withdraw`, this is long enough for the lost request to
  // hold up the next one no longer.
  jest.advanceTimersByTime(2 * 60_000);
  expect(await withdraw(undefined, undefined, true)).toEqual({ outcome: 'done', data: { id: 2 } });
});

test('nothing is sent while the platform can not be reached', async () => {
  lineDead = true;
  // The look before sending fails and no earlier attempt is open, so it is certain that nothing
  // was sent. That makes it a refusal, not a doubt.
  expect(await withdraw()).toEqual({ outcome: 'refused', message: NO_ANSWER_MESSAGE });
  expect(withdrawals).toEqual([]);
});

test('while nobody knows, the next attempt looks before it sends anything', async () => {
  const unknown = { outcome: 'unknown', message: expect.stringContaining('提现记录') };
  expect(await withdraw('line dead afterwards')).toEqual(unknown);
  // The line is still dead, so the look tells nothing. Had this attempt been sent, `send` would
  // have switched the line on again and added a second entry.
  expect(await withdraw()).toEqual(unknown);
  lineDead = false;
  expect(await withdraw()).toEqual({ outcome: 'done', isEarlier: true });
  expect(withdrawals).toHaveLength(1);
});

test('whoever comes back much later learns that the first one went through, and can then have another', async () => {
  await withdraw('line dead afterwards');
  lineDead = false;
  jest.advanceTimersByTime(24 * 3600 * 1000);
  // After a day, the same content may well be meant as a new withdrawal. This attempt therefore
  // sends nothing and reports the earlier success, and the next one goes through.
  expect(await withdraw()).toEqual({ outcome: 'refused', message: expect.stringContaining('上一次提交已经成功') });
  await withdraw();
  expect(withdrawals).toHaveLength(2);
});

test('the open attempt of one user holds up no other', async () => {
  await withdraw('line dead afterwards');
  lineDead = false;
  await login('other token', { phone: '13800000002' });
  // The list already holds the first user's entry, so the id is 2, although it is this user's
  // first withdrawal.
  expect(await withdraw()).toEqual({ outcome: 'done', data: { id: 2 } });
});

test('whoever changes their number is still the one whose attempt is open, also after an update of the app', async () => {
  await withdraw('line dead afterwards');
  await changeUser({ phone: '13900000001' });
  lineDead = false;
  expect(await withdraw()).toEqual({ outcome: 'done', isEarlier: true });
  expect(withdrawals).toHaveLength(1);

  await withdraw('line dead afterwards');
  const kept = JSON.parse((await storage.getItem('@settle:open'))!) as { owner?: string; phone?: string }[];
  // `JSON.stringify` leaves out a key that is undefined, so the stored attempt names its person by
  // the phone number alone.
  const asBefore = kept.map((each) => ({ ...each, owner: undefined, phone: '13900000001' }));
  await storage.setItem('@settle:open', JSON.stringify(asBefore));
  lineDead = false;
  expect(await withdraw()).toEqual({ outcome: 'done', isEarlier: true });
  expect(withdrawals).toHaveLength(2);
});

test('a request that the browser repeated by itself is done, although the repeat was refused', async () => {
  const settled = settle({
    what: 'apply',
    where: '申请记录',
    trace: async () => ({ success: true, data: withdrawals.length }),
    send: async (requestId) => {
      // The entry is added although the answer is a refusal. The trace grows from 0 to 1 and
      // outweighs that answer.
      withdrawals.push(requestId);
      return { success: false, message: '请勿重复提交' };
    },
  });
  await jest.advanceTimersByTimeAsync(0);
  expect(await settled).toMatchObject({ outcome: 'done' });
});

test('a refusal is told in its own words', async () => {
  // Here the refusal comes before anything is added, so the trace confirms it.
  expect(await withdraw(undefined, '余额不足')).toEqual({ outcome: 'refused', message: '余额不足' });
});

test('where only the trace is slow, it leaves without one, and then only its own answer tells', async () => {
  isReachable.mockResolvedValue({ success: true });
  lineDead = true;
  expect(await withdraw('line dead afterwards', undefined, true)).toMatchObject({ outcome: 'unknown' });
  lineDead = false;
  // The trace can be read again, but there is no count from before the first request to compare it
  // with. The one entry in the list therefore proves nothing.
  expect(await withdraw(undefined, undefined, true)).toMatchObject({ outcome: 'unknown' });
  expect(withdrawals).toHaveLength(1);
  jest.advanceTimersByTime(10 * 60_000);
  expect(await withdraw(undefined, undefined, true)).toEqual({ outcome: 'done', data: { id: 2 } });
});

test('what is open can be looked up before something else of its kind is sent, and is told once', async () => {
  const trace = async () => ({ success: true, data: withdrawals.length });
  await withdraw('line dead afterwards');
  const [what = ''] = await openDeeds('withdraw ');
  // A look that fails must leave the attempt open. Otherwise the next look couldn't report the
  // success.
  expect(await lookUpDeed({ what, trace: async () => noAnswer })).toBe('unknown');
  expect(await lookUpDeed({ what, trace })).toBe('done');
  expect(await openDeeds('withdraw ')).toEqual([]);
});

test('a rejected session has done nothing, whatever the platform denies to show from then on', async () => {
  const settled = await settle({
    what: 'cancel order 7',
    where: '订单',
    trace: async () => ({ success: true, data: withdrawals.length }),
    send: async () => {
      // The trace changes as it would after a success, but `requiresLogin` has to win over it.
      withdrawals.push('gone, since nobody is signed in');
      return { success: false, message: '登录已过期', requiresLogin: true };
    },
  });
  expect(settled).toEqual({ outcome: 'refused', message: '登录已过期', requiresLogin: true });
});

test('whoever signs in while the platform is looked at has asked for nothing', async () => {
  const settled = settle({
    what: 'withdraw 100',
    where: '提现记录',
    trace: async () => {
      // The user changes during the look, before anything is sent. The request must not go out in
      // the name of the new user.
      await login('other token', { phone: '13800000002' });
      return { success: true, data: 0 };
    },
    send: async (requestId) => ({ success: true, data: withdrawals.push(requestId) }),
  });
  await jest.advanceTimersByTimeAsync(1000);
  expect(await settled).toMatchObject({ outcome: 'refused' });
  expect(withdrawals).toEqual([]);
});

test('what was answered when somebody else had signed in is told to nobody else, and to its own person later', async () => {
  const stopWatching = watchForStrangers();
  const order = (send: () => Promise<ApiResult<string>>) =>
    settle({ what: 'order', where: '订单', trace: async () => ({ success: true, data: orders.at(-1) }), send });
  const orders: string[] = [];
  const send = async () => ({ success: true, data: String(orders.push('one')) });
  const left = await order(() =>
    ownStep(async () => {
      // The other user signs in while the order is being sent, and the order is still placed. Its
      // result must not reach them.
      await login('other token', { phone: '13800000002' });
      return send();
    }).catch((failure: ApiResult<string>) => failure),
  );
  expect(left).toEqual({ outcome: 'refused', message: SESSION_ENDED, requiresLogin: true });
  await login('token', { phone: '13800000001' });
  // The trace changed from undefined to 'one', so the first person learns of the earlier order,
  // and `send` isn't called again.
  expect(await order(send)).toEqual({ outcome: 'done', isEarlier: true });
  expect(orders).toHaveLength(1);
  stopWatching();
});
