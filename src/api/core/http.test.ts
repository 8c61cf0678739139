/*
 * Runs `apiService` against a sandbox server and checks what callers get for each kind of
 * response, and what happens to the stored session token. The tests prepare fake replies, send
 * requests through the public methods, and then inspect the result, the storage and the requests
 * that the server received. Several tests depend on the order of events: they wait until a request
 * has reached the server before they change the token, because the request must leave with the old
 * one.
 */
import { sandboxForEachTest } from '../../../tests/sandboxForEachTest';
import { SESSION_ENDED_MESSAGE } from '../../platform/alerts/sessionEndedMessage';
import { secureStorage } from '../../platform/storage/secureStorage';
import { storage } from '../../platform/storage/storage';
import { apiService } from '../ApiService';
import { NO_ANSWER_MESSAGE } from './ApiResult';
import { pathSegment } from './path';
import { setAuthSessionInvalidationHandler } from './sessionInvalidation';
import { TOKEN_KEY, USER_INFO_KEY } from './sessionKeys';

const sandbox = sandboxForEachTest();
const sessionEnded = jest.fn();

/**
 * Creates a real token on the sandbox server, so requests that no fake reply catches are accepted.
 * Returns it so that a test can compare or revoke it.
 */
const signIn = async () => {
  const token = sandbox.server.users.createToken(sandbox.server.users.findByPhone('13800000001')!);
  await secureStorage.setItem(TOKEN_KEY, token);
  await storage.setItem(USER_INFO_KEY, '{}');
  return token;
};

/**
 * Answers a single request. The next one to the same path gets the server's normal response, which
 * the tests with repeated requests rely on.
 */
const answerOnce = (status: number, body: unknown, delayMs = 0) =>
  sandbox.server.fakeReplies.add({ path: '/user/profile', status, body, delayMs, times: 1 });

// The app reports the end of a session only once within a short time, so each test runs at a different time.
let clock = 0;
beforeEach(async () => {
  // Each test starts without a token, so a test that needs a session has to call `signIn` first.
  await secureStorage.removeItem(TOKEN_KEY);
  sessionEnded.mockClear();
  setAuthSessionInvalidationHandler(sessionEnded);
  clock += 100_000;
  // The mock reads `clock` at every call, so a test can move the time forward by increasing it.
  // Timers aren't mocked, so the delays of fake replies still pass in real time.
  jest.spyOn(Date, 'now').mockImplementation(() => clock);
});
afterEach(() => jest.restoreAllMocks());

test("after a sign-in, loads the user's profile with the session token", async () => {
  await signIn();
  expect(await apiService.getUserProfile()).toMatchObject({ success: true, data: { phone: '13800000001' } });
});

// The flags matter as much as the messages. `notProcessed` means that nothing has changed, while
// `outcomeUnknown` means that the request may have been carried out. A refusal such as 库存不足 has
// neither flag, because the server itself has decided.
test.each([
  [
    'a refusal with a message',
    409,
    { success: false, message: '库存不足', data: { left: 0 } },
    { message: '库存不足', data: { left: 0 } },
  ],
  ['a refusal without a message', 404, {}, { message: '请求失败（404），请稍后重试', notProcessed: true }],
  [
    'a rate limit of a gateway in English',
    429,
    { message: 'Too Many Requests' },
    { message: '请求失败（429），请稍后重试', notProcessed: true },
  ],
  [
    'a rate limit with a Chinese message',
    429,
    { message: '请求过于频繁' },
    { message: '请求过于频繁', notProcessed: true },
  ],
  [
    'a server error with a message for the user',
    500,
    { msg: '支付密码错误' },
    { message: '支付密码错误', serverText: '支付密码错误', outcomeUnknown: true },
  ],
  [
    'a gateway timeout with a message for the user',
    504,
    { message: '网关超时' },
    { message: '网关超时', outcomeUnknown: true },
  ],
  [
    'a technical message of a gateway',
    502,
    { success: false, message: '502 网关超时' },
    { message: '服务器有点忙，请稍后再试', outcomeUnknown: true },
  ],
  ['a request timeout', 408, {}, { message: '服务器有点忙，请稍后再试', outcomeUnknown: true }],
  ['unknown JSON', 200, { code: 0 }, { message: '网络请求失败，请稍后重试', outcomeUnknown: true }],
  ['an empty response', 200, '', { message: '网络请求失败，请稍后重试', outcomeUnknown: true }],
  ['an HTML page', 200, '<html></html>', { message: '网络请求失败，请稍后重试', outcomeUnknown: true }],
])('returns a failed result after %s', async (_, status, body, expected) => {
  answerOnce(status, body);
  const result = await apiService.getUserProfile();
  // `toEqual` ignores fields that are undefined, such as a missing `data`, but fails if a result
  // has an unexpected flag.
  expect(result).toEqual({ success: false, ...expected });
});

// A leading number is allowed if Chinese text follows, as in 24小时. A number from 500 to 599 counts
// as an error code unless 元 follows or ¥ stands before it, so 500元 is shown but 500 内部错误 isn't.
test.each([
  ['24小时内登录次数过多', true],
  ['6位支付密码错误', true],
  ['“林记”已下架', true],
  ['500元以上需要短信验证', true],
  ['¥500以上需要短信验证', true],
  ['500 内部错误', false],
  ['（502）网关错误', false],
  ['SQL 语法错误', false],
])(
  'after a server error, shows the server\'s own message if it is meant for users: "%s" → %s',
  async (message, isForPeople) => {
    answerOnce(500, { message });
    const told = isForPeople ? { message, serverText: message } : { message: '服务器有点忙，请稍后再试' };
    expect(await apiService.getUserProfile()).toEqual({ success: false, outcomeUnknown: true, ...told });
  },
);

/**
 * Here 504 is just a field of the body. The fake reply sets no error status, so the missing
 * `success` has to reveal the problem.
 */
const GATEWAY = { code: 504, msg: 'gateway timeout', data: null };
const UNANSWERED = { success: false, message: '网络请求失败，请稍后重试', outcomeUnknown: true };

// Only an explicit `success` decides whether a change was made. Without it, even a response with
// data counts as unknown. The English message "ok" is removed from a success, while a Chinese one
// is kept for the user.
test.each([
  ['a technical message of a gateway', GATEWAY, UNANSWERED],
  ['data without `success`', { data: { id: 7 } }, UNANSWERED],
  ['data with an empty `success`', { success: null, data: { id: 7 } }, UNANSWERED],
  ['an empty object', {}, UNANSWERED],
  ['a success', { success: true }, { success: true }],
  [
    'a success with a Chinese message',
    { success: true, message: '请完成支付' },
    { success: true, message: '请完成支付' },
  ],
  ['a success with an English message', { success: true, message: 'ok', data: 7 }, { success: true, data: 7 }],
  ['a refusal', { success: false, message: '余额不足' }, { success: false, message: '余额不足' }],
])('reports a change as done, refused or unknown, depending on the response: %s', async (_, body, expected) => {
  sandbox.server.fakeReplies.add({ method: 'DELETE', body });
  expect(await apiService.deleteFavorite(7)).toEqual(expected);
});

// Unlike the object with an id in the previous test, a list is enough to accept the response. The
// result equals the body, so `success` isn't added, and callers can't rely on it being true here.
test('accepts a response with a list although the field `success` is missing', async () => {
  const list = { data: { list: [{ nickname: '林晓雨' }] } };
  sandbox.server.fakeReplies.add({ body: list });
  expect(await apiService.getUserProfile()).toEqual(list);
  expect(await apiService.getUsersBatchInfo(['person-lin'])).toEqual(list);
});

test('reports a missing response as an unknown outcome', async () => {
  sandbox.server.fakeReplies.add({ silent: true });
  // The short timeout ends the wait after 50 ms. With the default, the test would take 30 seconds.
  const result = await apiService.request('/user/profile', { method: 'GET', timeout: 50 });
  expect(result).toEqual({ success: false, message: NO_ANSWER_MESSAGE, outcomeUnknown: true });
});

test('stores a new token only from the top level of a response', async () => {
  const token = await signIn();
  // A `token` inside `data` belongs to the requested data and must not replace the session's
  // token.
  answerOnce(200, { success: true, data: { token: 'inner' } });
  await apiService.getUserProfile();
  expect(await secureStorage.getItem(TOKEN_KEY)).toBe(token);

  answerOnce(200, { success: true, token: 'fresh' });
  await apiService.getUserProfile();
  // Lets pending work finish before the check, because the token may be stored after the request
  // has returned.
  await new Promise(setImmediate);
  expect(await secureStorage.getItem(TOKEN_KEY)).toBe('fresh');
});

test('keeps the last session token if two new ones arrive almost at the same time', async () => {
  await signIn();
  answerOnce(200, { success: true, token: 'first' });
  // This reply arrives 30 ms later, so its token is the newest and has to win.
  answerOnce(200, { success: true, token: 'second' }, 30);
  await Promise.all([apiService.getUserProfile(), apiService.getUserProfile()]);
  await new Promise(setImmediate);
  expect(await secureStorage.getItem(TOKEN_KEY)).toBe('second');
});

test('stays signed out when a late response contains a new token', async () => {
  await signIn();
  answerOnce(200, { success: true, token: 'fresh' }, 30);
  const call = apiService.getUserProfile();
  // The request has to leave while the user is still signed in. Only then is the removal of the
  // token a sign-out during the request.
  await sandbox.server.waitForRequest('/user/profile');
  await secureStorage.removeItem(TOKEN_KEY);
  await call;
  await new Promise(setImmediate);
  expect(await secureStorage.getItem(TOKEN_KEY)).toBeNull();
});

test('reports the end of the session once, although several requests fail', async () => {
  await signIn();
  // Without a path or a limit, this reply applies to every request, including the one after the
  // second sign-in.
  sandbox.server.fakeReplies.add({ status: 401 });
  const results = await Promise.all([apiService.getUserProfile(), apiService.getConsumerAccount()]);
  expect(results).toEqual([
    expect.objectContaining({ success: false, requiresLogin: true, message: SESSION_ENDED_MESSAGE }),
    expect.objectContaining({ success: false, requiresLogin: true }),
  ]);
  expect(await secureStorage.getItem(TOKEN_KEY)).toBeNull();
  expect(await storage.getItem(USER_INFO_KEY)).toBeNull();
  expect(sessionEnded).toHaveBeenCalledTimes(1);

  // After 1.7 seconds, the end of another session is reported again. A new sign-in is needed
  // first, because the first 401 removed the token.
  clock += 1_700;
  await signIn();
  await apiService.getUserProfile();
  expect(sessionEnded).toHaveBeenCalledTimes(2);
});

/** Replaces the session's token on the server, and returns the new one. */
const renewSession = (former: string) => {
  const { users } = sandbox.server;
  // From now on, the server rejects the old token, although the app still has it in its storage.
  users.revokeToken(former);
  return users.createToken(users.findByPhone('13800000001')!);
};

/**
 * Lists the statuses of the PUT requests in the order of their arrival. For example, [401, 200]
 * means that a change was rejected once and then repeated with success.
 */
const changes = () => sandbox.server.requests.filter(({ method }) => method === 'PUT').map(({ status }) => status);

// The change is rejected while the response with the new token is still on its way. The app has to
// wait for that response instead of ending the session.
test('after a new session token has arrived, repeats a request that was rejected with the old one', async () => {
  const fresh = renewSession(await signIn());
  answerOnce(200, { success: true, token: fresh }, 60);
  const slower = apiService.getUserProfile();
  await sandbox.server.waitForRequest('/user/profile');
  expect(await apiService.updateProfile({ nickname: '晓雨' })).toMatchObject({ success: true });
  await slower;
  expect(changes()).toEqual([401, 200]);
  expect(await secureStorage.getItem(TOKEN_KEY)).toBe(fresh);
  expect(sessionEnded).not.toHaveBeenCalled();
});

test('repeats a rejected request as soon as a new token arrives, without waiting for slower responses', async () => {
  const fresh = renewSession(await signIn());
  // The promise below replaces this function immediately, so calling `answer` later releases the
  // held reply.
  let answer = () => {};
  sandbox.server.fakeReplies.add({
    path: '/user/consumer-account',
    after: new Promise((resolve) => (answer = resolve)),
  });
  const slowest = apiService.getConsumerAccount();
  await sandbox.server.waitForRequest('/user/consumer-account');
  answerOnce(200, { success: true, token: fresh }, 60);
  void apiService.getUserProfile();
  await sandbox.server.waitForRequest('/user/profile');
  // The account request is still unanswered here. If the app waited for all running requests, this
  // line would never finish.
  expect(await apiService.updateProfile({ nickname: '晓雨' })).toMatchObject({ success: true });
  answer();
  await slowest;
});

// The server accepts only `second`. The first attempt fails with the original token, the next one
// with `first`, which arrives after 60 ms, and the third succeeds with `second`, which arrives
// after 200 ms.
test('repeats a request twice if its token is replaced twice', async () => {
  const first = renewSession(await signIn());
  const second = renewSession(first);
  answerOnce(200, { success: true, token: first }, 60);
  sandbox.server.fakeReplies.add({
    path: '/user/consumer-account',
    body: { success: true, token: second },
    delayMs: 200,
  });
  void apiService.getUserProfile();
  void apiService.getConsumerAccount();
  await Promise.all(['/user/profile', '/user/consumer-account'].map((path) => sandbox.server.waitForRequest(path)));
  expect(await apiService.updateProfile({ nickname: '晓雨' })).toMatchObject({ success: true });
  expect(changes()).toEqual([401, 401, 200]);
  expect(sessionEnded).not.toHaveBeenCalled();
});

// The 401 concerns the token that the request was sent with, not the newer one in the storage. So
// the app repeats the request and must not delete the newer token.
test('keeps the user signed in when a request with an old session token is rejected late', async () => {
  const former = await signIn();
  answerOnce(401, {}, 30);
  const call = apiService.getUserProfile();
  await sandbox.server.waitForRequest('/user/profile');
  const fresh = renewSession(former);
  await secureStorage.setItem(TOKEN_KEY, fresh);
  expect(await call).toMatchObject({ success: true, data: { phone: '13800000001' } });
  expect(await secureStorage.getItem(TOKEN_KEY)).toBe(fresh);
  expect(sessionEnded).not.toHaveBeenCalled();
});

test('ends the session when the server rejects the newer token, too', async () => {
  await signIn();
  answerOnce(401, {}, 30);
  const call = apiService.getUserProfile();
  await sandbox.server.waitForRequest('/user/profile');
  // The server has never issued this token, so the repeated request is rejected as well.
  await secureStorage.setItem(TOKEN_KEY, 'ended');
  expect(await call).toMatchObject({ success: false, requiresLogin: true });
  // One request with each token, and no third attempt, since no newer token has arrived.
  expect(sandbox.server.requests).toHaveLength(2);
  expect(sessionEnded).toHaveBeenCalledTimes(1);
});

// Such segments would address something else: "/user/history/.." resolves to "/user/", and an
// empty id leaves the path of the whole history. For a DELETE, that could affect far more than one
// entry.
test.each(['', '.', '..'])('sends no request whose path contains the segment "%s"', async (id) => {
  const result = await apiService.request(`/user/history/${pathSegment(id)}`, { method: 'DELETE' });
  expect(result.success).toBe(false);
  expect(sandbox.server.requests).toEqual([]);
});

test('escapes slashes and question marks in a path segment', () => {
  // Unescaped, the slash would add a path level, and the question mark would start the query.
  expect(pathSegment('a/b?c=1')).toBe('a%2Fb%3Fc%3D1');
  expect(pathSegment('order-42')).toBe('order-42');
});

test('creates request ids that begin with their purpose and have at most 64 characters', () => {
  expect(apiService.generateRequestId('offline_coupon')).toMatch(/^offline_coupon_[0-9a-z]+_[0-9a-z]{1,8}$/);
  // The purpose alone is longer than the limit here, so the id has to be cut to exactly 64
  // characters.
  expect(apiService.generateRequestId('x'.repeat(90))).toHaveLength(64);
});
