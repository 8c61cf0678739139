import { Platform, type Domain } from '../sandbox/core/Platform';
import { notFound, Reply } from '../sandbox/core/replies';
import { addDemonstrationPeople } from '../sandbox/demonstration';

/** What becomes of a request. */
export interface Fate {
  /** The platform carries it out, unless it never arrives. */
  isLost?: boolean;
  /** So long it is at it, whether or not anybody still waits. */
  takesMs?: number;
  /** What comes back in the place of its answer: nothing, or the words of whatever stands between. */
  instead?: 'nothing' | [status: number, body: unknown];
}

const STEP_MS = 500;
const LONG_MS = 5 * 60 * 1000;

/**
 * Some domains of the local platform in the test's own process, behind a line that does to each request what `fateOf`
 * says. Time passes only when the test lets it.
 */
export class BadLine {
  readonly platform = new Platform();
  fateOf: (method: string, path: string) => Fate = () => ({});
  private run = 0;
  private readonly work: { at: number; carryOut: () => Promise<void> }[] = [];

  constructor(beginning: Date, domains: readonly Domain[]) {
    jest.useFakeTimers({ now: beginning, doNotFake: ['nextTick', 'queueMicrotask', 'setImmediate', 'performance'] });
    addDemonstrationPeople(this.platform.people);
    for (const { demonstration } of domains) if (demonstration) this.platform.once(demonstration);
    for (const { endpoints } of domains) endpoints(this.platform);
    // The phone's own limit runs by its own clock. Other files share it with this one, and get it back at the end.
    jest.spyOn(AbortSignal, 'timeout').mockImplementation((ms) => {
      const limit = new AbortController();
      setTimeout(() => limit.abort(), ms);
      return limit.signal;
    });
    globalThis.fetch = (address, options) => this.fetch(new URL(String(address)), options);
  }

  async pass(ms: number, isOver = () => false): Promise<void> {
    const end = Date.now() + ms;
    while (Date.now() < end && !isOver()) {
      // Nobody is at work for minutes.
      const step = end - Date.now() > LONG_MS ? LONG_MS : STEP_MS;
      await jest.advanceTimersByTimeAsync(Math.min(step, end - Date.now()));
      for (const due of this.work.filter(({ at }) => at <= Date.now())) {
        this.work.splice(this.work.indexOf(due), 1);
        await due.carryOut();
      }
    }
  }

  /** The phone ends the app, and all that it was doing. The platform goes on. */
  closeApp(): void {
    this.run += 1;
    const now = Date.now();
    jest.clearAllTimers();
    // They take the time back to its beginning.
    jest.setSystemTime(now);
  }

  private fetch({ pathname, searchParams }: URL, { method = 'GET', headers, body, signal }: RequestInit = {}) {
    const { run } = this;
    const { isLost, takesMs = 0, instead } = this.fateOf(method, pathname);
    return new Promise<Response>((resolve, reject) => {
      signal?.addEventListener('abort', () => reject(new Error('aborted')));
      const carryOut = async () => {
        const reply = isLost ? undefined : await this.answer(method, pathname, { headers, body, searchParams });
        if (run !== this.run) return;
        if (instead === 'nothing' || (isLost && !instead)) return reject(new TypeError('Network request failed'));
        const [status, words] = instead ?? [reply!.status, reply!.body];
        resolve(new Response(typeof words === 'string' ? words : JSON.stringify(words), { status }));
      };
      if (takesMs > 0) this.work.push({ at: Date.now() + takesMs, carryOut });
      else void carryOut();
    });
  }

  private async answer(
    method: string,
    path: string,
    { headers, body, searchParams }: Pick<RequestInit, 'headers' | 'body'> & { searchParams: URLSearchParams },
  ): Promise<Reply> {
    const found = this.platform.find(method, path);
    if (!found) return notFound('没有这个接口');
    const { handler, params } = found;
    const token = new Headers(headers).get('Authorization')?.replace('Bearer ', '');
    const answer = await handler({
      method,
      path,
      params,
      query: Object.fromEntries(searchParams),
      body: body && JSON.parse(String(body)),
      headers: { host: '127.0.0.1' },
      person: this.platform.people.withToken(token),
    });
    return answer instanceof Reply ? answer : new Reply(200, answer);
  }
}
