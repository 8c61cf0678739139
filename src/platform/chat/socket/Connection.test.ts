import { Connection } from './Connection';
import { CODE, type CallFrame, type Login } from './protocol';

/** A socket whose network can go without a word: then nothing comes any more, not even its end. */
class FakeSocket extends EventTarget {
  static readonly opened: FakeSocket[] = [];
  isDead = false;

  constructor() {
    super();
    FakeSocket.opened.push(this);
    void Promise.resolve().then(() => this.dispatchEvent(new Event('open')));
  }

  send(text: string): void {
    const { id, call } = JSON.parse(text) as CallFrame;
    const data = JSON.stringify({ answers: id, result: { code: CODE.OK, desc: call } });
    if (!this.isDead) this.dispatchEvent(Object.assign(new Event('message'), { data }));
  }

  close(): void {}
}

const login: Login = { userID: 'me', userSig: 'sig', device: 'phone' };

/** One whose network has just gone without a word. */
async function deadConnection() {
  jest.useFakeTimers();
  FakeSocket.opened.length = 0;
  jest.spyOn(globalThis, 'WebSocket').mockImplementation(() => new FakeSocket() as unknown as WebSocket);
  const connection = new Connection(
    '',
    () => {},
    () => {},
  );
  expect(await connection.open(login)).toMatchObject({ code: CODE.OK });
  FakeSocket.opened[0]!.isDead = true;
  return connection;
}

afterEach(() => jest.useRealTimers());

test('a message that leaves on a dead connection arrives on the next one, long before anybody calls it failed', async () => {
  const connection = await deadConnection();
  const sent = connection.call('sendMessage', []);
  await jest.advanceTimersByTimeAsync(6_000);
  expect(await sent).toMatchObject({ code: CODE.OK, desc: 'sendMessage' });
  connection.close();
});

test('whoever comes back to the app finds out within seconds that the connection is dead', async () => {
  const connection = await deadConnection();
  connection.check();
  await jest.advanceTimersByTimeAsync(6_000);
  expect(FakeSocket.opened).toHaveLength(2);
  connection.close();
});

test('a connection on which nothing comes any more is replaced, without waiting for its end', async () => {
  const connection = await deadConnection();
  const unheard = connection.call('early', []);
  await jest.advanceTimersByTimeAsync(19_000);
  const late = connection.call('late', []);
  await jest.advanceTimersByTimeAsync(2_000);
  expect(await unheard).toMatchObject({ code: CODE.NO_ANSWER });
  expect(await late).toMatchObject({ code: CODE.OK, desc: 'late' });
  expect(FakeSocket.opened).toHaveLength(2);
  connection.close();
});
