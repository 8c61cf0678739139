import { LocalServer, type Domain } from '../sandbox/core/LocalServer';
import { notFound, Reply } from '../sandbox/core/replies';
import { addDemoUsers } from '../sandbox/demoUsers';

/** What goes wrong with a request. Without any of these fields, the app gets the server's response at once. */
export interface NetworkConditions {
  /** Whether the request never reaches the server. */
  isLost?: boolean;
  /** After how many milliseconds the server processes the request. It does so even if the app has stopped waiting. */
  takesMs?: number;
  /** What the app gets instead of the server's response: nothing, or the response of a gateway. */
  replacement?: 'nothing' | [status: number, body: unknown];
}

const STEP_MS = 500;
const LONG_MS = 5 * 60 * 1000;

/**
 * Imitates a network that loses or delays requests, as `getConditions` decides for each request. The local server runs
 * inside the test. The time is fake, and passes only while `passTime` runs.
 */
export class UnreliableNetwork {
  readonly server = new LocalServer();
  getConditions: (method: string, path: string) => NetworkConditions = () => ({});
  private appRun = 0;
  private readonly delayedRequests: { at: number; carryOut: () => Promise<void> }[] = [];

  constructor(startTime: Date, domains: readonly Domain[]) {
    jest.useFakeTimers({ now: startTime, doNotFake: ['nextTick', 'queueMicrotask', 'setImmediate', 'performance'] });
    addDemoUsers(this.server.users);
    for (const { addDemoData } of domains) if (addDemoData) this.server.addDemoDataOnce(addDemoData);
    for (const { addEndpoints } of domains) addEndpoints(this.server);
    // Replace `AbortSignal.timeout`, because Jest's fake timers don't include it. Use `spyOn`, so that Jest restores
    // the original for other test files in this process.
    jest.spyOn(AbortSignal, 'timeout').mockImplementation((ms) => {
      const controller = new AbortController();
      setTimeout(() => controller.abort(), ms);
      return controller.signal;
    });
    globalThis.fetch = (address, options) => this.fetch(new URL(String(address)), options);
  }

  async passTime(ms: number, isDone = () => false): Promise<void> {
    const end = Date.now() + ms;
    while (Date.now() < end && !isDone()) {
      // No request takes minutes, so long periods can pass in larger steps.
      const step = end - Date.now() > LONG_MS ? LONG_MS : STEP_MS;
      await jest.advanceTimersByTimeAsync(Math.min(step, end - Date.now()));
      for (const due of this.delayedRequests.filter(({ at }) => at <= Date.now())) {
        this.delayedRequests.splice(this.delayedRequests.indexOf(due), 1);
        await due.carryOut();
      }
    }
  }

  /**
   * Ends the app with its timers. The server still processes the requests that it has received, but the app gets no
   * response.
   */
  closeApp(): void {
    this.appRun += 1;
    const now = Date.now();
    jest.clearAllTimers();
    // `clearAllTimers` also resets the time to the start of the test.
    jest.setSystemTime(now);
  }

  private fetch({ pathname, searchParams }: URL, { method = 'GET', headers, body, signal }: RequestInit = {}) {
    const { appRun } = this;
    const { isLost, takesMs = 0, replacement } = this.getConditions(method, pathname);
    return new Promise<Response>((resolve, reject) => {
      signal?.addEventListener('abort', () => reject(new Error('aborted')));
      const carryOut = async () => {
        const reply = isLost ? undefined : await this.getReply(method, pathname, { headers, body, searchParams });
        if (appRun !== this.appRun) return;
        if (replacement === 'nothing' || (isLost && !replacement))
          return reject(new TypeError('Network request failed'));
        const [status, responseBody] = replacement ?? [reply!.status, reply!.body];
        resolve(
          new Response(typeof responseBody === 'string' ? responseBody : JSON.stringify(responseBody), { status }),
        );
      };
      if (takesMs > 0) this.delayedRequests.push({ at: Date.now() + takesMs, carryOut });
      else void carryOut();
    });
  }

  private async getReply(
    method: string,
    path: string,
    { headers, body, searchParams }: Pick<RequestInit, 'headers' | 'body'> & { searchParams: URLSearchParams },
  ): Promise<Reply> {
    const route = this.server.findRoute(method, path);
    if (!route) return notFound('没有这个接口');
    const { handler, params } = route;
    const token = new Headers(headers).get('Authorization')?.replace('Bearer ', '');
    const result = await handler({
      method,
      path,
      params,
      query: Object.fromEntries(searchParams),
      body: body && JSON.parse(String(body)),
      headers: { host: '127.0.0.1' },
      user: this.server.users.findByToken(token),
    });
    return result instanceof Reply ? result : new Reply(200, result);
  }
}
