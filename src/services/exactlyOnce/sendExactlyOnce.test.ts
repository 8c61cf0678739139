/*
 * Plays whole submissions through `sendExactlyOnce` and `reportEarlierResults` against a small
 * simulated server. `withdraw` submits one withdrawal, whose `send` adds a row to `withdrawals` or
 * loses the request, and `loadServerState` reads the same rows, so a test can compare what the
 * user is told with what the server holds. Calls within a test build on each other through the
 * attempts stored on the phone, and `beforeEach` clears both sides. Time is faked: each `withdraw`
 * moves the clock on by 30 seconds, which counts towards the two minutes in which a request may
 * still be processed.
 */
import { apiService } from '../../api/ApiService';
import { NO_ANSWER_MESSAGE, type ApiResult } from '../../api/core/ApiResult';
import { runForSameUser } from '../../api/core/runForSameUser';
import { showAlertAndWait, showYesNoDialog } from '../../platform/alerts/dialogs';
import { SESSION_ENDED_MESSAGE } from '../../platform/alerts/sessionEndedMessage';
import { storage } from '../../platform/storage/storage';
import { login, updateSessionUser } from '../session/session';
import type { ActionResult, ExactlyOnceAction, ShowResult } from './exactlyOnceAction';
import { reportEarlierResults, sendExactlyOnce } from './sendExactlyOnce';

jest.mock('../../platform/alerts/dialogs', () => ({
  showYesNoDialog: jest.fn(),
  showAlertAndWait: jest.fn(async () => {}),
}));

/**
 * The problem with the next withdrawal: the request or its response gets lost, or the connection fails from then on.
 * With "overtaken by the first", the server receives the first withdrawal instead of this one.
 */
type Fault = 'request lost' | 'response lost' | 'offline afterwards' | 'overtaken by the first';

/**
 * Missing fields fall back to `FIRST`, so `withdraw()` repeats the same content. `fault` and
 * `refusal` steer only the simulated server and are not part of the content.
 */
interface Withdrawal {
  amount?: number;
  card?: number;
  fault?: Fault;
  refusal?: string;
}

const FIRST = { amount: 100, card: 1 };
const HOUR = 60 * 60 * 1000;

/**
 * The server's rows in order of arrival. The position of a row plus one serves as its id.
 */
let withdrawals: { amount: number; card: number; isRefused?: boolean }[];
/**
 * Makes only `loadServerState` fail. `send` sets it anew unless it refuses, so a test that wants
 * the connection back after 'offline afterwards' has to reset it.
 */
let isOffline: boolean;
/** Whether the user reads the result. If false, the app was closed before. */
let isRead: boolean;
/**
 * `outcomeUnknown` sets this apart from a plain refusal: the request may have reached the server.
 */
const noResponse: ApiResult<never> = { success: false, message: NO_ANSWER_MESSAGE, outcomeUnknown: true };

/**
 * The app asks for the profile when the server state can't be loaded. If this fails too, nothing
 * is sent; if it succeeds, the action is sent without an earlier state to compare with.
 */
const isReachable = jest.spyOn(apiService, 'getUserProfile');

/**
 * Returns the id of the newest withdrawal of this amount, or 0 if there is none, because
 * `findLastIndex` then gives -1. With the amounts 100, 50, 100, the state is 3 for 100 and 2 for
 * 50. The card isn't compared, so withdrawals to different cards change the same state.
 */
const loadServerState = async ({ lookupData }: { lookupData: number }) => {
  const index = withdrawals.findLastIndex(({ amount }) => amount === lookupData);
  return isOffline ? noResponse : { success: true, data: index + 1, isRefused: withdrawals[index]?.isRefused };
};

/**
 * Returns what the user would be shown, or undefined if no result came within 30 seconds.
 */
const withdraw = async (
  { amount = FIRST.amount, card = FIRST.card, fault, refusal }: Withdrawal = {},
  more: Partial<Pick<ExactlyOnceAction<unknown>, 'movesMoney' | 'followUp' | 'prefetchedServerState'>> = {},
) => {
  let result: ActionResult<{ id: number }> | undefined;
  // Not awaited, because the promise stays pending if the user never reads the result. The
  // callback below picks up the result instead.
  void sendExactlyOnce(
    {
      kind: 'withdraw',
      content: { amount, card },
      lookupData: amount,
      actionName: '',
      whereToCheck: '提现记录',
      failureMessage: '提交失败',
      ...more,
      loadServerState,
      send: async ({ content }): Promise<ApiResult<{ id: number }>> => {
        // A refusal leaves neither a row nor a change in the connection.
        if (refusal) return { success: false, message: refusal };
        if (fault !== 'request lost') withdrawals.push(fault === 'overtaken by the first' ? FIRST : content);
        isOffline = fault === 'offline afterwards';
        // With a fault, the app gets no response even if the row was added, so it has to find out
        // from `loadServerState`.
        return fault ? noResponse : { success: true, data: { id: withdrawals.length } };
      },
    },
    (end) => {
      result = end;
      // A promise that never resolves keeps the result unread, so the attempt stays stored on the
      // phone.
      return isRead ? undefined : new Promise<void>(() => {});
    },
  );
  // Long enough for the pauses of 1 and 3 seconds between checks, but well below the two minutes
  // of possible processing.
  await jest.advanceTimersByTimeAsync(30_000);
  return result;
};

/**
 * Holds for one dialog only. A further dialog gets undefined, as if the user hadn't answered.
 */
const answerQuestion = (isYes: boolean) => jest.mocked(showYesNoDialog).mockResolvedValueOnce(isYes);
const expectQuestion = (title: string) =>
  expect(showYesNoDialog).toHaveBeenLastCalledWith(expect.anything(), title, expect.anything(), expect.anything());

beforeEach(async () => {
  await storage.clear();
  await login('token', { phone: '13800000001' });
  withdrawals = [];
  isOffline = false;
  isRead = true;
  isReachable.mockResolvedValue(noResponse);
  // Also drops answers that an earlier test has queued but not used, which would otherwise answer
  // a dialog in the next test.
  jest.mocked(showYesNoDialog).mockReset();
  jest.useFakeTimers();
});
afterEach(() => jest.useRealTimers());

/**
 * Matches both the hint after a request without a result and the message that asks the user to
 * wait, since both name the page to check.
 */
const UNKNOWN = { outcome: 'unknown', message: expect.stringContaining('提现记录') };

describe('when the newest withdrawal was loaded in advance', () => {
  // Keeps saying 0, even after a withdrawal was made. If it were used while an earlier attempt is
  // stored, that attempt would look as if it had never arrived.
  const prefetchedServerState = jest.fn(async () => ({ success: true, data: 0 }));

  test("doesn't repeat an earlier withdrawal that succeeded without a response", async () => {
    await withdraw({ fault: 'offline afterwards' }, { prefetchedServerState });
    expect(prefetchedServerState).toHaveBeenCalledTimes(1);
    isOffline = false;
    // The stored attempt has 0 as its earlier state, and the server now says 1, so the first
    // withdrawal counts as done and nothing is sent.
    expect(await withdraw({}, { prefetchedServerState })).toEqual({ outcome: 'done' });
    expect(withdrawals).toHaveLength(1);
  });

  test('says that the result is unknown if the request for a corrected withdrawal was lost', async () => {
    const former = withdraw({}, { followUp: 'version', prefetchedServerState });
    // Starts while the former withdrawal is still running. That one raises the server state to 1,
    // so comparing with the prefetched 0 would make the lost correction look successful.
    const correction = withdraw({ card: 2, fault: 'request lost' }, { followUp: 'version', prefetchedServerState });
    expect(await former).toMatchObject({ outcome: 'done' });
    expect(await correction).toEqual(UNKNOWN);
  });
});

test('sends a second withdrawal of the same amount after the first one has succeeded', async () => {
  expect(await withdraw()).toEqual({ outcome: 'done', data: { id: 1 } });
  // The user has read the first result, so the same content now counts as a new withdrawal.
  expect(await withdraw()).toEqual({ outcome: 'done', data: { id: 2 } });
});

test('sends a withdrawal only once if the user presses again while the request is running', async () => {
  const done = { outcome: 'done', data: { id: 1 } };
  expect(await Promise.all([withdraw(), withdraw()])).toEqual([done, done]);
  expect(withdrawals).toHaveLength(1);

  const refusal = '支付密码错误';
  // All three have the same content, as the refusal isn't part of it. After the first is refused,
  // the second is sent and the third shares its result. The id is 2 because of the row from the
  // first half of this test.
  const [first, ...others] = await Promise.all([withdraw({ refusal }), withdraw(), withdraw()]);
  expect(first).toEqual({ outcome: 'refused', message: refusal });
  expect(others).toEqual([
    { outcome: 'done', data: { id: 2 } },
    { outcome: 'done', data: { id: 2 } },
  ]);
  expect(withdrawals).toHaveLength(2);
});

test('cancels an order that waits for the previous one if another user signs in', async () => {
  // The session changes while the first order is being sent and the second one still waits. The
  // second must not go out in the name of the new user.
  const send = jest.fn(async () => {
    await login('other token', { phone: '13800000002' });
    return { success: false, message: SESSION_ENDED_MESSAGE, requiresLogin: true };
  });
  const order = () =>
    sendExactlyOnce(
      {
        kind: 'order',
        actionName: '',
        whereToCheck: '订单',
        failureMessage: '提交失败',
        loadServerState: async () => ({ success: true }),
        send,
      },
      (result) => result,
    );
  const left = { outcome: 'refused', message: SESSION_ENDED_MESSAGE, requiresLogin: true };
  expect(await Promise.all([order(), order()])).toEqual([left, left]);
  expect(send).toHaveBeenCalledTimes(1);
});

test('finds a successful withdrawal on the server after a lost response', async () => {
  // The state went from 0 to 1, which proves the success. `data` is missing because only a
  // response can supply it.
  expect(await withdraw({ fault: 'response lost' })).toEqual({ outcome: 'done' });
  expect(withdrawals).toHaveLength(1);
});

test('lets the user retry a withdrawal whose request was lost', async () => {
  expect(await withdraw({ fault: 'request lost' })).toEqual(UNKNOWN);
  // Without `movesMoney` or `followUp`, an attempt that left no trace on the server is sent again
  // without a question.
  expect(await withdraw()).toEqual({ outcome: 'done', data: { id: 1 } });
});

test('sends no second withdrawal while the server may still be processing the first', async () => {
  const movesMoney = { movesMoney: true };
  expect(await withdraw({ fault: 'request lost' }, movesMoney)).toEqual(UNKNOWN);
  // Only about 30 seconds have passed since the first request, so `movesMoney` makes the app wait
  // instead of sending.
  expect(await withdraw({}, movesMoney)).toEqual(UNKNOWN);
  expect(withdrawals).toEqual([]);

  // The server was slow, but carried out the first request in the end.
  withdrawals.push(FIRST);
  expect(await withdraw({}, movesMoney)).toEqual({ outcome: 'done' });
  expect(withdrawals).toHaveLength(1);

  await withdraw({ fault: 'request lost' }, movesMoney);
  // The lost request left the state at 1, as before. After two minutes it can't arrive any more,
  // so the attempt counts as absent and the next one is sent.
  jest.advanceTimersByTime(2 * 60_000);
  expect(await withdraw({}, movesMoney)).toEqual({ outcome: 'done', data: { id: 2 } });
});

test('without a connection, says that the withdrawal failed, not that it may have succeeded', async () => {
  isOffline = true;
  // Neither the server state nor the profile can be loaded, so nothing is sent and the failure is
  // certain.
  expect(await withdraw()).toEqual({ outcome: 'refused', message: NO_ANSWER_MESSAGE });
  expect(withdrawals).toEqual([]);
});

test('checks an earlier withdrawal without a result before it sends another one', async () => {
  expect(await withdraw({ fault: 'offline afterwards' })).toEqual(UNKNOWN);
  // Still offline, but now an attempt with the same content is stored. Calling this one refused
  // would hide that the first may have succeeded.
  expect(await withdraw()).toEqual(UNKNOWN);
  isOffline = false;
  expect(await withdraw()).toEqual({ outcome: 'done' });
  expect(withdrawals).toHaveLength(1);
});

test("doesn't repeat a successful withdrawal whose success message the user hasn't read", async () => {
  isRead = false;
  await withdraw();
  isRead = true;
  // There is no `data` this time: the result comes from the stored attempt and the server state,
  // not from a new request.
  expect(await withdraw()).toEqual({ outcome: 'done' });
  expect(withdrawals).toHaveLength(1);
  expect(await withdraw()).toEqual({ outcome: 'done', data: { id: 2 } });
});

test.each([
  ['at once', 0],
  ['a day later', 25 * HOUR],
])('asks before the user repeats a withdrawal without a response: %s', async (_, later) => {
  // With 'repeat', the server would accept the same content again, so a success found later leads
  // to a question instead of `done`.
  const more = { followUp: 'repeat' } as const;
  await withdraw({ fault: 'offline afterwards' }, more);
  isOffline = false;
  jest.advanceTimersByTime(later);
  answerQuestion(false);
  expect(await withdraw({}, more)).toEqual({ outcome: 'earlier' });
  expectQuestion('上一次提交已经成功');
  expect(withdrawals).toHaveLength(1);
  // The answer no has removed the finished attempt from the phone, so this press is sent without a
  // dialog.
  await withdraw({}, more);
  expect(withdrawals).toHaveLength(2);
});

test('asks again before a second withdrawal if the user closed the first question without an answer', async () => {
  const movesMoney = { movesMoney: true, followUp: 'repeat' } as const;
  await withdraw({ fault: 'offline afterwards' }, movesMoney);
  isOffline = false;
  for (const answer of [undefined, false]) {
    // An undefined answer must keep the attempt stored. If it were removed, the second round would
    // send another withdrawal and return `done`.
    jest.mocked(showYesNoDialog).mockResolvedValueOnce(answer);
    expect(await withdraw({}, movesMoney)).toEqual({ outcome: 'earlier' });
  }
  expect(withdrawals).toHaveLength(1);
});

test.each<[string, () => void]>([
  ['was refused', () => (withdrawals[0]!.isRefused = true)],
  [
    'is missing on the server',
    () => {
      withdrawals.pop();
      // The server may take up to two minutes, so a missing withdrawal counts as undone only after that.
      jest.advanceTimersByTime(2 * 60_000);
    },
  ],
  ['was made days ago', () => jest.advanceTimersByTime(48 * HOUR)],
])('sends a new withdrawal without a question if the earlier one %s', async (_, happen) => {
  // The withdrawal succeeds, but its result stays unread. Otherwise the phone would have no
  // earlier attempt left to judge.
  isRead = false;
  await withdraw({}, { followUp: 'repeat' });
  happen();
  isRead = true;
  // `withdrawals.length` is read after the new withdrawal: 1 if the earlier row was removed,
  // otherwise 2.
  expect(await withdraw({}, { followUp: 'repeat' })).toEqual({ outcome: 'done', data: { id: withdrawals.length } });
  expect(showYesNoDialog).not.toHaveBeenCalled();
});

test('reports a new bank card as refused if the payment provider has rejected it', async () => {
  let card: string | undefined;
  const words = [{ message: '连连侧未受理', isRefused: true }, { message: '已保存' }];
  const change = <Returned>(showResult: ShowResult<unknown, Returned>) =>
    sendExactlyOnce(
      {
        kind: 'card',
        actionName: '',
        whereToCheck: '结算账户',
        failureMessage: '提交失败',
        followUp: 'version',
        loadServerState: async () => ({ success: true, data: card }),
        send: async () => {
          // Read before `card` is set, so only the first request goes without a response, although
          // the server stores its card.
          const isHeard = card !== undefined;
          card = '6021';
          // The first of these responses has `success: true` and `isRefused` at once, and the
          // refusal must win.
          return isHeard ? { success: true, ...words.shift()! } : new Promise<never>(() => {});
        },
      },
      showResult,
    );
  void change(() => {});
  const again = change((result) => result);
  // The first request never ends by itself. An hour is ample time for the app to stop waiting for
  // it and send the second.
  await jest.advanceTimersByTimeAsync(HOUR);
  expect(await again).toEqual({ outcome: 'refused', message: '连连侧未受理' });
  expect(await change((result) => result)).toEqual({ outcome: 'done', message: '已保存' });
});

test('reports a change as successful if the server has saved it, although the retry got no response', async () => {
  const more = { followUp: 'version' } as const;
  await withdraw({ fault: 'offline afterwards' }, more);
  isOffline = false;
  // A 'version' is sent again even though the first is known to be done. The retry can't be
  // checked offline, so the earlier success, 1 against 0, decides the result.
  expect(await withdraw({ fault: 'offline afterwards' }, more)).toEqual({ outcome: 'done' });
});

test("doesn't mistake the success of the first version for that of the corrected one", async () => {
  const corrected = { card: 2 };
  await withdraw({ fault: 'offline afterwards' }, { followUp: 'version' });
  isOffline = false;
  // Both cards share the state of the amount 100, so the app must ask about the first version
  // instead of taking its success for that of the correction.
  answerQuestion(true);
  expect(await withdraw(corrected, { followUp: 'version' })).toEqual({ outcome: 'done', data: { id: 2 } });
  expectQuestion('上一次提交的内容已经成功');

  // Without `followUp`, the user is told that the changed withdrawal was not sent.
  await withdraw({ fault: 'offline afterwards' });
  isOffline = false;
  expect(await withdraw(corrected)).toEqual({ outcome: 'earlier' });
  expect(jest.mocked(showAlertAndWait).mock.lastCall?.[2]).toContain('这一次改动的内容没有提交');
  // The last correction to card 2 is missing here, which proves that it was never sent.
  expect(withdrawals.map(({ card }) => card)).toEqual([1, 2, 1]);
});

test('asks before another withdrawal while the result of the first one is unknown', async () => {
  const more = { followUp: 'another' } as const;
  await withdraw({ fault: 'request lost' }, more);
  answerQuestion(false);
  // The amount differs, but attempts are found by `kind` and `target`, so the first one still
  // counts. 'another' then requires a question while its outcome is open.
  expect(await withdraw({ amount: 50 }, more)).toEqual({ outcome: 'heldBack' });
  expectQuestion('上一次提交还没有结果');
  answerQuestion(true);
  expect(await withdraw({ amount: 50 }, more)).toEqual({ outcome: 'done', data: { id: 1 } });

  // The first withdrawal reaches the server late, and is still recognised.
  withdrawals.push(FIRST);
  // The rows are now 50 and 100. The state for 100 has risen from 0 to 2, so the first withdrawal
  // counts as done, whereas the one of 50 hasn't touched it.
  expect(await withdraw({}, more)).toEqual({ outcome: 'done' });
  expect(withdrawals).toHaveLength(2);
});

test("if an earlier withdrawal reaches the server late, doesn't report the new one as successful", async () => {
  await withdraw({ fault: 'request lost' });
  // The state for 100 rises from 0 to 1 while the second withdrawal is being sent, but either of
  // the two could have caused that. So the change proves nothing.
  expect(await withdraw({ card: 2, fault: 'overtaken by the first' })).toEqual(UNKNOWN);
});

test('stores no card number on the phone while a withdrawal has no result', async () => {
  await withdraw({ card: 6228480012345671, fault: 'request lost' });
  // The lost request keeps the attempt in storage, where a hash stands in for the content. The
  // check also fails if nothing was stored, as `toContain` doesn't accept null.
  expect(await storage.getItem('@exactlyOnce:unconfirmed')).not.toContain('6228480012345671');
});

test("lets a user withdraw money while another user's withdrawal has no result", async () => {
  await withdraw({ fault: 'offline afterwards' });
  isOffline = false;
  await login('other token', { phone: '13800000002' });
  // If attempts were shared between users, this would return the first user's success without
  // sending anything.
  expect(await withdraw()).toEqual({ outcome: 'done', data: { id: 2 } });
});

test('finds an unfinished withdrawal after the user has changed their phone number', async () => {
  await withdraw({ fault: 'offline afterwards' });
  // Stored attempts must stay with the user even if the phone number changes, or the withdrawal
  // would be sent twice.
  await updateSessionUser({ phone: '13900000001' });
  isOffline = false;
  expect(await withdraw()).toEqual({ outcome: 'done' });
  expect(withdrawals).toHaveLength(1);
});

test('reports an application as sent if the server has stored it, although the response is a refusal', async () => {
  const applications: string[] = [];
  const apply = {
    kind: 'apply',
    actionName: '',
    whereToCheck: '申请记录',
    failureMessage: '提交失败',
    loadServerState: async () => ({ success: true, data: applications.length }),
    send: async () => {
      applications.push('one');
      // A refusal without `outcomeUnknown` is checked against the server state as well. Here the
      // state went from 0 to 1, which outweighs the response.
      return { success: false, message: '请勿重复提交' };
    },
  };
  expect(await sendExactlyOnce(apply, (result) => result)).toEqual({ outcome: 'done' });
});

test('says after a server error that the withdrawal may have succeeded', async () => {
  const serverText = '支付密码错误';
  const result = sendExactlyOnce(
    {
      kind: 'withdraw',
      actionName: '',
      whereToCheck: '提现记录',
      failureMessage: '提交失败',
      loadServerState: async () => ({ success: true, data: 0 }),
      send: async () => ({ ...noResponse, serverText }),
    },
    (end) => end,
  );
  await jest.advanceTimersByTimeAsync(30_000);
  // The dot doesn't match a line break, so the server's text must fill the first line and the hint
  // must stand on the second.
  const message = expect.stringMatching(new RegExp(`^${serverText}\n.*可能已经提交成功`));
  expect(await result).toEqual({ outcome: 'unknown', message });
});

test("shows the server's reason for a refused withdrawal", async () => {
  expect(await withdraw({ refusal: '余额不足' })).toEqual({ outcome: 'refused', message: '余额不足' });
});

test.each([
  [
    'with a response',
    { success: false, message: '银行拒绝了这笔提现' },
    { outcome: 'refused', message: '银行拒绝了这笔提现' },
  ],
  ['without a response', noResponse, UNKNOWN],
])("doesn't report a withdrawal as done if the server lists it as refused: %s", async (_, response, expected) => {
  // Rises with each request, so the changed state alone would look like a success. `isRefused` has
  // to prevent that.
  let newest = 0;
  const refusedAtOnce = {
    kind: 'withdraw',
    actionName: '',
    whereToCheck: '提现记录',
    failureMessage: '提交失败',
    loadServerState: async () => ({ success: true, data: newest, isRefused: newest > 0 }),
    send: async () => {
      newest += 1;
      return response;
    },
  };
  const result = sendExactlyOnce(refusedAtOnce, (end) => end);
  await jest.advanceTimersByTimeAsync(30_000);
  expect(await result).toEqual(expected);
});

test("asks before a second withdrawal if the first one can't be checked on the server", async () => {
  // The profile loads although the server state doesn't, so the withdrawal is sent with no earlier
  // state stored.
  isReachable.mockResolvedValue({ success: true });
  isOffline = true;
  expect(await withdraw({ fault: 'offline afterwards' }, { movesMoney: true })).toEqual(UNKNOWN);
  isOffline = false;
  // The server now reports 1, but without an earlier state nobody can tell whether this row is
  // new. Within the two minutes, the app waits instead of asking.
  expect(await withdraw({}, { movesMoney: true })).toEqual(UNKNOWN);

  // The first request can't be running any more, but the withdrawal on the server may be its result. So the user is
  // asked.
  jest.advanceTimersByTime(2 * 60_000);
  answerQuestion(false);
  expect(await withdraw({}, { movesMoney: true })).toEqual({ outcome: 'heldBack' });
  expectQuestion('上一次提交还没有结果');
  expect(withdrawals).toHaveLength(1);
  // The user has checked the records, so the next withdrawal is sent without a question.
  expect(await withdraw({}, { movesMoney: true })).toEqual({ outcome: 'done', data: { id: 2 } });
});

test("reports a refund as successful although the app couldn't load the order before sending it", async () => {
  isReachable.mockResolvedValue({ success: true });
  let isRefunded = false;
  const looks = [noResponse];
  const send = jest.fn(async () => {
    isRefunded = true;
    return noResponse;
  });
  // Only the first call fails, as `looks` is empty after that. Later calls return `true` itself
  // once the refund is made, which counts as done without an earlier state. A changed id would not
  // be enough here.
  const loadServerState = async () => looks.pop() ?? { success: true, data: isRefunded };
  const result = sendExactlyOnce(
    {
      kind: 'refund',
      actionName: '',
      whereToCheck: '订单',
      failureMessage: '提交失败',
      movesMoney: true,
      loadServerState,
      send,
    },
    (end) => end,
  );
  await jest.advanceTimersByTimeAsync(30_000);
  expect(await result).toEqual({ outcome: 'done' });
});

/**
 * Uses the same `kind` as `withdraw`, by which the stored attempts are found.
 */
const kind = { kind: 'withdraw', loadServerState: loadServerState as ExactlyOnceAction<unknown>['loadServerState'] };
const isScreenVisible = () => true;

test('shows the missed result of an earlier withdrawal only once', async () => {
  const showEarlierAttempt = jest.fn(async () => {});
  await withdraw({ fault: 'offline afterwards' });
  await reportEarlierResults(kind, isScreenVisible, showEarlierAttempt);
  isOffline = false;
  await reportEarlierResults(kind, isScreenVisible, showEarlierAttempt);
  // The result has been shown by now, so this call must find nothing left to report.
  await reportEarlierResults(kind, isScreenVisible, showEarlierAttempt);
  expect(showEarlierAttempt).toHaveBeenCalledTimes(1);
});

test('shows the result of a withdrawal only once if the user retries while the app is looking it up', async () => {
  const showEarlierAttempt = jest.fn(async () => {});
  await withdraw({ fault: 'offline afterwards' });
  isOffline = false;
  // While the page isn't visible, the result is neither shown nor forgotten: the withdrawal below
  // still finds the stored attempt.
  await reportEarlierResults(kind, () => false, showEarlierAttempt);
  let show = () => {};
  // The promise runs its function at once, so `show` already releases the look-up when it is
  // called below.
  const isShown = new Promise<void>((resolve) => (show = resolve));
  const slow = {
    ...kind,
    loadServerState: (action: Parameters<typeof kind.loadServerState>[0]) =>
      isShown.then(() => kind.loadServerState(action)),
  };
  const told = reportEarlierResults(slow, isScreenVisible, showEarlierAttempt);
  // Lets the report get as far as loading the server state, where it waits for `show`.
  await jest.advanceTimersByTimeAsync(100);
  // Here the user learns of the success. The report that is still running must notice that before
  // it shows a dialog.
  expect(await withdraw()).toEqual({ outcome: 'done' });
  show();
  await told;
  expect(showEarlierAttempt).not.toHaveBeenCalled();
});

test('says that an earlier withdrawal may have succeeded if its result stays unknown', async () => {
  isReachable.mockResolvedValue({ success: true });
  isOffline = true;
  await withdraw({ fault: 'offline afterwards' });
  isOffline = false;
  const showEarlierAttempt = jest.fn(async () => {});
  await reportEarlierResults(kind, isScreenVisible, showEarlierAttempt);
  // Without an earlier state to compare with, the outcome is unclear, and the server may still be
  // working on the request. So it's too soon to report anything.
  expect(showEarlierAttempt).not.toHaveBeenCalled();
  jest.advanceTimersByTime(2 * 60_000);
  await reportEarlierResults(kind, isScreenVisible, showEarlierAttempt);
  await reportEarlierResults(kind, isScreenVisible, showEarlierAttempt);
  // The second report after the two minutes adds no call, so an attempt with an unknown outcome is
  // also reported just once.
  expect(showEarlierAttempt.mock.calls).toEqual([[undefined, { actionName: '', isDone: false }]]);
});

test('reports no success for the cancellation of an order if the session has expired', async () => {
  let looks = 0;
  const rejected = {
    kind: 'cancel order',
    target: 7,
    actionName: '',
    whereToCheck: '订单',
    failureMessage: '提交失败',
    // Returns a different value on each call, so a comparison would always find a change. The
    // ended session must take precedence over that.
    loadServerState: async () => ({ success: true, data: (looks += 1) }),
    send: async () => ({ success: false, message: '登录已过期', requiresLogin: true }),
  };
  const refused = { outcome: 'refused', message: '登录已过期', requiresLogin: true };
  expect(await sendExactlyOnce(rejected, (result) => result)).toEqual(refused);
});

test('cancels a withdrawal if another user signs in before it is sent', async () => {
  const send = jest.fn();
  const result = await sendExactlyOnce(
    {
      kind: 'withdraw',
      actionName: '',
      whereToCheck: '提现记录',
      failureMessage: '提交失败',
      loadServerState: async () => {
        // The user changes between the check and the sending. The withdrawal must not go out with
        // the new user's session.
        await login('other token', { phone: '13800000002' });
        return { success: true, data: 0 };
      },
      send,
    },
    (end) => end,
  );
  expect(result).toMatchObject({ outcome: 'refused' });
  expect(send).not.toHaveBeenCalled();
});

test('shows the result of an order only to the user who placed it', async () => {
  const orders: string[] = [];
  const order = (send: () => Promise<ApiResult<string>>) =>
    sendExactlyOnce(
      {
        kind: 'order',
        actionName: '',
        whereToCheck: '订单',
        failureMessage: '提交失败',
        loadServerState: async () => ({ success: true, data: orders.at(-1) }),
        send,
      },
      (result) => result,
    );
  const send = async () => ({ success: true, data: String(orders.push('one')) });
  const left = await order(() =>
    runForSameUser(async () => {
      await login('other token', { phone: '13800000002' });
      // The order reaches the server, but `runForSameUser` rejects its result because the user has
      // changed in the meantime. The `catch` passes that failure on as the response.
      return send();
    }).catch((failure: ApiResult<string>) => failure),
  );
  expect(left).toEqual({ outcome: 'refused', message: SESSION_ENDED_MESSAGE, requiresLogin: true });
  await login('token', { phone: '13800000001' });
  // Although the first result was `refused`, the attempt is still stored for this user. The server
  // state has changed from undefined to 'one', so the order counts as done and isn't sent again.
  expect(await order(send)).toEqual({ outcome: 'done' });
  expect(orders).toHaveLength(1);
});
