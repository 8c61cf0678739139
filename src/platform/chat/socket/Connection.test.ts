/*
 * Tests how `Connection` recovers when its network fails silently, when the server closes it, and
 * when another user logs in. A fake socket replaces `WebSocket` and answers each request by
 * itself, unless it is dead. The tests start from a connection that is logged in but already dead,
 * then advance fake timers and count the sockets that were opened.
 */
import { CODE } from '../chatSdk.types';
import { Connection } from './Connection';
import type { CallFrame, Login } from './protocol';

/** A WebSocket whose network can fail silently: then neither messages nor the `close` event arrive. */
class FakeSocket extends EventTarget {
  static readonly opened: FakeSocket[] = [];
  /** If `true`, new sockets still open, but receive nothing. */
  static isNetworkDead = false;
  /** If `true`, the server accepts the login and then closes the connection at once. */
  static closesAfterLogin = false;
  /**
   * Copied when the socket is created, so a later change of `isNetworkDead` affects only new
   * sockets.
   */
  isDead = FakeSocket.isNetworkDead;

  constructor() {
    super();
    FakeSocket.opened.push(this);
    // Dispatched in a microtask, because listeners can be added only after the constructor has
    // returned.
    void Promise.resolve().then(() => this.dispatchEvent(new Event('open')));
  }

  send(text: string): void {
    const { id, call } = JSON.parse(text) as CallFrame;
    // `desc` repeats the name of the call, so a test can see which request was answered.
    const data = JSON.stringify({ answers: id, result: { code: CODE.OK, desc: call } });
    if (!this.isDead) this.dispatchEvent(Object.assign(new Event('message'), { data }));
    if (FakeSocket.closesAfterLogin) setTimeout(() => this.drop(), 50);
  }

  drop(): void {
    this.dispatchEvent(new Event('close'));
  }

  /**
   * Dispatches no `close` event, so `Connection` has to carry on without one.
   */
  close(): void {}
}

const login: Login = { userID: 'me', userSig: 'sig', device: 'phone' };

/** Returns a logged-in connection whose network has just failed silently. */
async function createDeadConnection() {
  jest.useFakeTimers();
  // The static fields outlive a test, so each test has to start by resetting them.
  FakeSocket.opened.length = 0;
  FakeSocket.isNetworkDead = false;
  FakeSocket.closesAfterLogin = false;
  jest.spyOn(globalThis, 'WebSocket').mockImplementation(() => new FakeSocket() as unknown as WebSocket);
  const connection = new Connection(
    '',
    () => {},
    () => {},
  );
  expect(await connection.open(login)).toMatchObject({ code: CODE.OK });
  // Only now, because the login above needs an answer.
  FakeSocket.opened[0]!.isDead = true;
  return connection;
}

afterEach(() => {
  jest.useRealTimers();
  jest.restoreAllMocks();
});

test.each([
  ['message', 'sendMessage'],
  ['connection check', 'getSelfInfo'],
])('sends a request again over a new connection if the old one is dead: %s', async (_, call) => {
  const connection = await createDeadConnection();
  const sent = connection.call(call, []);
  await jest.advanceTimersByTimeAsync(6_000);
  // The first socket answers nothing any more, so this result can only have come through a new
  // one.
  expect(await sent).toMatchObject({ code: CODE.OK, desc: call });
  connection.close();
});

test('replaces a dead connection within seconds when the user returns to the app', async () => {
  const connection = await createDeadConnection();
  connection.checkConnection();
  await jest.advanceTimersByTimeAsync(6_000);
  expect(FakeSocket.opened).toHaveLength(2);
  connection.close();
});

test('opens a new connection after a request without a response', async () => {
  const connection = await createDeadConnection();
  const unheard = connection.call('early', []);
  // The two requests are 19 seconds apart. At 21 seconds the first has run out of time, while the
  // second, only 2 seconds old, is answered over the new connection.
  await jest.advanceTimersByTimeAsync(19_000);
  const late = connection.call('late', []);
  await jest.advanceTimersByTimeAsync(2_000);
  expect(await unheard).toMatchObject({ code: CODE.NO_ANSWER });
  expect(await late).toMatchObject({ code: CODE.OK, desc: 'late' });
  expect(FakeSocket.opened).toHaveLength(2);
  connection.close();
});

test('sends no double heartbeats if the network returns while the app is reconnecting', async () => {
  const connection = await createDeadConnection();
  FakeSocket.isNetworkDead = true;
  connection.checkConnection();
  await jest.advanceTimersByTimeAsync(6_000);
  FakeSocket.isNetworkDead = false;
  connection.checkConnection();
  await jest.advanceTimersByTimeAsync(1_000);
  // The dead socket, one opened while the network was still dead, and one opened after it
  // returned.
  expect(FakeSocket.opened).toHaveLength(3);
  expect(await connection.call('sendMessage', [])).toMatchObject({ code: CODE.OK });
  // A second heartbeat would show up here as a second pending timer.
  expect(jest.getTimerCount()).toBe(1);
  connection.close();
  expect(jest.getTimerCount()).toBe(0);
});

test('reconnects less and less often if the server closes each connection after the login', async () => {
  const connection = await createDeadConnection();
  const { opened } = FakeSocket;
  jest.spyOn(Math, 'random').mockReturnValue(0);
  FakeSocket.closesAfterLogin = true;
  opened[0]!.drop();
  await jest.advanceTimersByTimeAsync(60_000);
  // With a constant pause of 250 ms and a socket life of 50 ms, about 200 sockets would open in 60
  // seconds.
  expect(opened.length).toBeLessThan(20);

  FakeSocket.closesAfterLogin = false;
  // Leaves time for the current long pause to end and for the new connection to last, after which
  // the pause must be short again.
  await jest.advanceTimersByTimeAsync(40_000);
  const before = opened.length;
  opened.at(-1)!.drop();
  // `Math.random` returns 0 here. Otherwise the pause is up to twice as long.
  await jest.advanceTimersByTimeAsync(250);
  expect(opened).toHaveLength(before + 1);
  connection.close();
});

test('reconnects at once even if the connection breaks every 20 seconds', async () => {
  const connection = await createDeadConnection();
  const { opened } = FakeSocket;
  for (let ends = 1; ends <= 6; ends += 1) {
    await jest.advanceTimersByTimeAsync(20_000);
    opened.at(-1)!.drop();
    // `Math.random` isn't fixed here, so this covers the pause of 250 ms even at twice its length.
    await jest.advanceTimersByTimeAsync(500);
    expect(opened).toHaveLength(ends + 1);
  }
  connection.close();
});

test('cancels a running login when another user signs in', async () => {
  const connection = await createDeadConnection();
  FakeSocket.isNetworkDead = true;
  const first = connection.open(login);
  await jest.advanceTimersByTimeAsync(100);
  FakeSocket.isNetworkDead = false;
  const second = connection.open({ ...login, userID: 'another' });
  // The replaced login must settle with a failure. Otherwise its caller would wait forever.
  expect(await first).toMatchObject({ code: CODE.NO_NETWORK });
  expect(await second).toMatchObject({ code: CODE.OK });
  expect(await connection.call('sendMessage', [])).toMatchObject({ code: CODE.OK });
  connection.close();
  // Shows that the cancelled login has left no timer behind either.
  expect(jest.getTimerCount()).toBe(0);
});
