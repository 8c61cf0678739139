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
type Fault = 'request lost' | 'answer lost' | 'line dead afterwards' | 'overtaken by the first';

interface Withdrawal {
  amount?: number;
  card?: number;
  fault?: Fault;
  refusal?: string;
}

const FIRST = { amount: 100, card: 1 };
const HOUR = 60 * 60 * 1000;

let withdrawals: { amount: number; card: number; isRefused?: boolean }[];
let lineDead: boolean;
/** Whether the user reads the result. If false, the app was closed before. */
let isRead: boolean;
const noAnswer: ApiResult<never> = { success: false, message: NO_ANSWER_MESSAGE, outcomeUnknown: true };

const isReachable = jest.spyOn(apiService, 'getUserProfile');

const loadServerState = async ({ lookupData }: { lookupData: number }) => {
  const index = withdrawals.findLastIndex(({ amount }) => amount === lookupData);
  return lineDead ? noAnswer : { success: true, data: index + 1, isRefused: withdrawals[index]?.isRefused };
};

const withdraw = async (
  { amount = FIRST.amount, card = FIRST.card, fault, refusal }: Withdrawal = {},
  more: Partial<Pick<ExactlyOnceAction<unknown>, 'movesMoney' | 'followUp' | 'prefetchedServerState'>> = {},
) => {
  let result: ActionResult<{ id: number }> | undefined;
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
        if (refusal) return { success: false, message: refusal };
        if (fault !== 'request lost') withdrawals.push(fault === 'overtaken by the first' ? FIRST : content);
        lineDead = fault === 'line dead afterwards';
        return fault ? noAnswer : { success: true, data: { id: withdrawals.length } };
      },
    },
    (end) => {
      result = end;
      return isRead ? undefined : new Promise<void>(() => {});
    },
  );
  await jest.advanceTimersByTimeAsync(30_000);
  return result;
};

const answers = (isYes: boolean) => jest.mocked(showYesNoDialog).mockResolvedValueOnce(isYes);
const hasRead = (title: string) =>
  expect(showYesNoDialog).toHaveBeenLastCalledWith(expect.anything(), title, expect.anything(), expect.anything());

beforeEach(async () => {
  await storage.clear();
  await login('token', { phone: '13800000001' });
  withdrawals = [];
  lineDead = false;
  isRead = true;
  isReachable.mockResolvedValue(noAnswer);
  jest.mocked(showYesNoDialog).mockReset();
  jest.useFakeTimers();
});
afterEach(() => jest.useRealTimers());

const UNKNOWN = { outcome: 'unknown', message: expect.stringContaining('提现记录') };

describe('what was seen while people waited for another answer', () => {
  const prefetchedServerState = jest.fn(async () => ({ success: true, data: 0 }));

  test('spares a look, but hides nothing that is open', async () => {
    await withdraw({ fault: 'line dead afterwards' }, { prefetchedServerState });
    expect(prefetchedServerState).toHaveBeenCalledTimes(1);
    lineDead = false;
    expect(await withdraw({}, { prefetchedServerState })).toEqual({ outcome: 'done' });
    expect(withdrawals).toHaveLength(1);
  });

  test('says nothing once a former version has ended', async () => {
    const former = withdraw({}, { followUp: 'version', prefetchedServerState });
    const correction = withdraw({ card: 2, fault: 'request lost' }, { followUp: 'version', prefetchedServerState });
    expect(await former).toMatchObject({ outcome: 'done' });
    expect(await correction).toEqual(UNKNOWN);
  });
});

test('what was answered is done, and the same again is another one', async () => {
  expect(await withdraw()).toEqual({ outcome: 'done', data: { id: 1 } });
  expect(await withdraw()).toEqual({ outcome: 'done', data: { id: 2 } });
});

test('what is sent again while the first is on its way is that one, unless it is refused', async () => {
  const done = { outcome: 'done', data: { id: 1 } };
  expect(await Promise.all([withdraw(), withdraw()])).toEqual([done, done]);
  expect(withdrawals).toHaveLength(1);

  const refusal = '支付密码错误';
  const [first, ...others] = await Promise.all([withdraw({ refusal }), withdraw(), withdraw()]);
  expect(first).toEqual({ outcome: 'refused', message: refusal });
  expect(others).toEqual([
    { outcome: 'done', data: { id: 2 } },
    { outcome: 'done', data: { id: 2 } },
  ]);
  expect(withdrawals).toHaveLength(2);
});

test('what waits for the first to end leaves for nobody else who has signed in meanwhile', async () => {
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

test('a look at the platform makes up for a lost answer', async () => {
  expect(await withdraw({ fault: 'answer lost' })).toEqual({ outcome: 'done' });
  expect(withdrawals).toHaveLength(1);
});

test('what nobody saw arrive may still come, and may be tried again', async () => {
  expect(await withdraw({ fault: 'request lost' })).toEqual(UNKNOWN);
  expect(await withdraw()).toEqual({ outcome: 'done', data: { id: 1 } });
});

test('a request that costs may still be at work unseen, so that for a while no other one follows it', async () => {
  const movesMoney = { movesMoney: true };
  expect(await withdraw({ fault: 'request lost' }, movesMoney)).toEqual(UNKNOWN);
  expect(await withdraw({}, movesMoney)).toEqual(UNKNOWN);
  expect(withdrawals).toEqual([]);

  // The server was slow, but carried out the first request in the end.
  withdrawals.push(FIRST);
  expect(await withdraw({}, movesMoney)).toEqual({ outcome: 'done' });
  expect(withdrawals).toHaveLength(1);

  await withdraw({ fault: 'request lost' }, movesMoney);
  jest.advanceTimersByTime(2 * 60_000);
  expect(await withdraw({}, movesMoney)).toEqual({ outcome: 'done', data: { id: 2 } });
});

test('nothing is sent while the platform can not be reached', async () => {
  lineDead = true;
  expect(await withdraw()).toEqual({ outcome: 'refused', message: NO_ANSWER_MESSAGE });
  expect(withdrawals).toEqual([]);
});

test('while nobody knows, the next attempt looks before it sends anything', async () => {
  expect(await withdraw({ fault: 'line dead afterwards' })).toEqual(UNKNOWN);
  expect(await withdraw()).toEqual(UNKNOWN);
  lineDead = false;
  expect(await withdraw()).toEqual({ outcome: 'done' });
  expect(withdrawals).toHaveLength(1);
});

test('what people have not read of is not done again, though its answer came', async () => {
  isRead = false;
  await withdraw();
  isRead = true;
  expect(await withdraw()).toEqual({ outcome: 'done' });
  expect(withdrawals).toHaveLength(1);
  expect(await withdraw()).toEqual({ outcome: 'done', data: { id: 2 } });
});

test.each([
  ['at once', 0],
  ['on the next day', 25 * HOUR],
])('where people may want the same twice, they are asked %s whether they mean another one', async (_, later) => {
  const more = { followUp: 'repeat' } as const;
  await withdraw({ fault: 'line dead afterwards' }, more);
  lineDead = false;
  jest.advanceTimersByTime(later);
  answers(false);
  expect(await withdraw({}, more)).toEqual({ outcome: 'earlier' });
  hasRead('上一次提交已经成功');
  expect(withdrawals).toHaveLength(1);
  await withdraw({}, more);
  expect(withdrawals).toHaveLength(2);
});

test('a question that went away before anybody had read it is asked again', async () => {
  const movesMoney = { movesMoney: true, followUp: 'repeat' } as const;
  await withdraw({ fault: 'line dead afterwards' }, movesMoney);
  lineDead = false;
  for (const answer of [undefined, false]) {
    jest.mocked(showYesNoDialog).mockResolvedValueOnce(answer);
    expect(await withdraw({}, movesMoney)).toEqual({ outcome: 'earlier' });
  }
  expect(withdrawals).toHaveLength(1);
});

test.each<[string, () => void]>([
  ['was refused', () => (withdrawals[0]!.isRefused = true)],
  [
    'is there no more',
    () => {
      withdrawals.pop();
      // The server may take up to two minutes, so a missing withdrawal counts as undone only after that.
      jest.advanceTimersByTime(2 * 60_000);
    },
  ],
  ['was done days ago', () => jest.advanceTimersByTime(48 * HOUR)],
])('what %s is over, and the next is a new one, though nobody has read of it', async (_, happen) => {
  isRead = false;
  await withdraw({}, { followUp: 'repeat' });
  happen();
  isRead = true;
  expect(await withdraw({}, { followUp: 'repeat' })).toEqual({ outcome: 'done', data: { id: withdrawals.length } });
  expect(showYesNoDialog).not.toHaveBeenCalled();
});

test('a yes that tells of a refusal elsewhere is none, also for whoever closed the app before it came', async () => {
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
          const isHeard = card !== undefined;
          card = '6021';
          return isHeard ? { success: true, ...words.shift()! } : new Promise<never>(() => {});
        },
      },
      showResult,
    );
  void change(() => {});
  const again = change((result) => result);
  await jest.advanceTimersByTimeAsync(HOUR);
  expect(await again).toEqual({ outcome: 'refused', message: '连连侧未受理' });
  expect(await change((result) => result)).toEqual({ outcome: 'done', message: '已保存' });
});

test('what is known to be done stays done, though nobody answers when it is sent again', async () => {
  const more = { followUp: 'version' } as const;
  await withdraw({ fault: 'line dead afterwards' }, more);
  lineDead = false;
  expect(await withdraw({ fault: 'line dead afterwards' }, more)).toEqual({ outcome: 'done' });
});

test('a correction is never taken for what went through before it', async () => {
  const corrected = { card: 2 };
  await withdraw({ fault: 'line dead afterwards' }, { followUp: 'version' });
  lineDead = false;
  answers(true);
  expect(await withdraw(corrected, { followUp: 'version' })).toEqual({ outcome: 'done', data: { id: 2 } });
  hasRead('上一次提交的内容已经成功');

  // Without `followUp`, the user is told that the changed withdrawal was not sent.
  await withdraw({ fault: 'line dead afterwards' });
  lineDead = false;
  expect(await withdraw(corrected)).toEqual({ outcome: 'earlier' });
  expect(jest.mocked(showAlertAndWait).mock.lastCall?.[2]).toContain('这一次改动的内容没有提交');
  expect(withdrawals.map(({ card }) => card)).toEqual([1, 2, 1]);
});

test('another one leaves only after people have heard that nobody knows of the first', async () => {
  const more = { followUp: 'another' } as const;
  await withdraw({ fault: 'request lost' }, more);
  answers(false);
  expect(await withdraw({ amount: 50 }, more)).toEqual({ outcome: 'heldBack' });
  hasRead('上一次提交还没有结果');
  answers(true);
  expect(await withdraw({ amount: 50 }, more)).toEqual({ outcome: 'done', data: { id: 1 } });

  // The first withdrawal reaches the server late, and is still recognised.
  withdrawals.push(FIRST);
  expect(await withdraw({}, more)).toEqual({ outcome: 'done' });
  expect(withdrawals).toHaveLength(2);
});

test('of two with the same trace, none is told by what became of the other', async () => {
  await withdraw({ fault: 'request lost' });
  expect(await withdraw({ card: 2, fault: 'overtaken by the first' })).toEqual(UNKNOWN);
});

test('what is kept on the phone tells nobody what was sent', async () => {
  await withdraw({ card: 6228480012345671, fault: 'request lost' });
  expect(await storage.getItem('@exactlyOnce:unconfirmed')).not.toContain('6228480012345671');
});

test('the open attempt of one user holds up no other', async () => {
  await withdraw({ fault: 'line dead afterwards' });
  lineDead = false;
  await login('other token', { phone: '13800000002' });
  expect(await withdraw()).toEqual({ outcome: 'done', data: { id: 2 } });
});

test('whoever changes their number is still the one whose attempt is open', async () => {
  await withdraw({ fault: 'line dead afterwards' });
  await updateSessionUser({ phone: '13900000001' });
  lineDead = false;
  expect(await withdraw()).toEqual({ outcome: 'done' });
  expect(withdrawals).toHaveLength(1);
});

test('a request that the browser repeated by itself is done, although the repeat was refused', async () => {
  const applications: string[] = [];
  const apply = {
    kind: 'apply',
    actionName: '',
    whereToCheck: '申请记录',
    failureMessage: '提交失败',
    loadServerState: async () => ({ success: true, data: applications.length }),
    send: async () => {
      applications.push('one');
      return { success: false, message: '请勿重复提交' };
    },
  };
  expect(await sendExactlyOnce(apply, (result) => result)).toEqual({ outcome: 'done' });
});

test('the words of a platform that broke off come first, and prove nothing', async () => {
  const serverText = '支付密码错误';
  const result = sendExactlyOnce(
    {
      kind: 'withdraw',
      actionName: '',
      whereToCheck: '提现记录',
      failureMessage: '提交失败',
      loadServerState: async () => ({ success: true, data: 0 }),
      send: async () => ({ ...noAnswer, serverText }),
    },
    (end) => end,
  );
  await jest.advanceTimersByTimeAsync(30_000);
  const message = expect.stringMatching(new RegExp(`^${serverText}\n.*可能已经提交成功`));
  expect(await result).toEqual({ outcome: 'unknown', message });
});

test('a refusal is told in its own words', async () => {
  expect(await withdraw({ refusal: '余额不足' })).toEqual({ outcome: 'refused', message: '余额不足' });
});

test.each([
  [
    'in its own words',
    { success: false, message: '银行拒绝了这笔提现' },
    { outcome: 'refused', message: '银行拒绝了这笔提现' },
  ],
  ['as unknown, where no answer came', noAnswer, UNKNOWN],
])('what the platform lists as refused is never told as done, but %s', async (_, answer, expected) => {
  let newest = 0;
  const refusedAtOnce = {
    kind: 'withdraw',
    actionName: '',
    whereToCheck: '提现记录',
    failureMessage: '提交失败',
    loadServerState: async () => ({ success: true, data: newest, isRefused: newest > 0 }),
    send: async () => {
      newest += 1;
      return answer;
    },
  };
  const result = sendExactlyOnce(refusedAtOnce, (end) => end);
  await jest.advanceTimersByTimeAsync(30_000);
  expect(await result).toEqual(expected);
});

test('where only the trace is slow, it leaves without one, and then only its own answer tells', async () => {
  isReachable.mockResolvedValue({ success: true });
  lineDead = true;
  expect(await withdraw({ fault: 'line dead afterwards' }, { movesMoney: true })).toEqual(UNKNOWN);
  lineDead = false;
  expect(await withdraw({}, { movesMoney: true })).toEqual(UNKNOWN);

  // The first request can't be running any more, but the withdrawal on the server may be its result. So the user is
  // asked.
  jest.advanceTimersByTime(2 * 60_000);
  answers(false);
  expect(await withdraw({}, { movesMoney: true })).toEqual({ outcome: 'heldBack' });
  hasRead('上一次提交还没有结果');
  expect(withdrawals).toHaveLength(1);
  // The user has checked the records, so the next withdrawal is sent without a question.
  expect(await withdraw({}, { movesMoney: true })).toEqual({ outcome: 'done', data: { id: 2 } });
});

test('what says by itself whether it is done needs no trace from before', async () => {
  isReachable.mockResolvedValue({ success: true });
  let isRefunded = false;
  const looks = [noAnswer];
  const send = jest.fn(async () => {
    isRefunded = true;
    return noAnswer;
  });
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

const kind = { kind: 'withdraw', loadServerState: loadServerState as ExactlyOnceAction<unknown>['loadServerState'] };
const isScreenVisible = () => true;

test('what went through unseen can be told at the next start, once', async () => {
  const showEarlierAttempt = jest.fn(async () => {});
  await withdraw({ fault: 'line dead afterwards' });
  await reportEarlierResults(kind, isScreenVisible, showEarlierAttempt);
  lineDead = false;
  await reportEarlierResults(kind, isScreenVisible, showEarlierAttempt);
  await reportEarlierResults(kind, isScreenVisible, showEarlierAttempt);
  expect(showEarlierAttempt).toHaveBeenCalledTimes(1);
});

test('what people hear of while it is looked up is not told again, and on no other page', async () => {
  const showEarlierAttempt = jest.fn(async () => {});
  await withdraw({ fault: 'line dead afterwards' });
  lineDead = false;
  await reportEarlierResults(kind, () => false, showEarlierAttempt);
  let show = () => {};
  const isShown = new Promise<void>((resolve) => (show = resolve));
  const slow = {
    ...kind,
    loadServerState: (action: Parameters<typeof kind.loadServerState>[0]) =>
      isShown.then(() => kind.loadServerState(action)),
  };
  const told = reportEarlierResults(slow, isScreenVisible, showEarlierAttempt);
  await jest.advanceTimersByTimeAsync(100);
  expect(await withdraw()).toEqual({ outcome: 'done' });
  show();
  await told;
  expect(showEarlierAttempt).not.toHaveBeenCalled();
});

test('what may have gone through is told as that, once nobody can be at it any more', async () => {
  isReachable.mockResolvedValue({ success: true });
  lineDead = true;
  await withdraw({ fault: 'line dead afterwards' });
  lineDead = false;
  const showEarlierAttempt = jest.fn(async () => {});
  await reportEarlierResults(kind, isScreenVisible, showEarlierAttempt);
  expect(showEarlierAttempt).not.toHaveBeenCalled();
  jest.advanceTimersByTime(2 * 60_000);
  await reportEarlierResults(kind, isScreenVisible, showEarlierAttempt);
  await reportEarlierResults(kind, isScreenVisible, showEarlierAttempt);
  expect(showEarlierAttempt.mock.calls).toEqual([[undefined, { actionName: '', isDone: false }]]);
});

test('a rejected session has done nothing, whatever the platform denies to show from then on', async () => {
  let looks = 0;
  const rejected = {
    kind: 'cancel order',
    target: 7,
    actionName: '',
    whereToCheck: '订单',
    failureMessage: '提交失败',
    loadServerState: async () => ({ success: true, data: (looks += 1) }),
    send: async () => ({ success: false, message: '登录已过期', requiresLogin: true }),
  };
  const refused = { outcome: 'refused', message: '登录已过期', requiresLogin: true };
  expect(await sendExactlyOnce(rejected, (result) => result)).toEqual(refused);
});

test('whoever signs in while the platform is looked at has asked for nothing', async () => {
  const send = jest.fn();
  const result = await sendExactlyOnce(
    {
      kind: 'withdraw',
      actionName: '',
      whereToCheck: '提现记录',
      failureMessage: '提交失败',
      loadServerState: async () => {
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

test('what was answered when somebody else had signed in is told to nobody else, and to its own person later', async () => {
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
      return send();
    }).catch((failure: ApiResult<string>) => failure),
  );
  expect(left).toEqual({ outcome: 'refused', message: SESSION_ENDED_MESSAGE, requiresLogin: true });
  await login('token', { phone: '13800000001' });
  expect(await order(send)).toEqual({ outcome: 'done' });
  expect(orders).toHaveLength(1);
});
