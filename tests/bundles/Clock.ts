type Work = (...args: unknown[]) => void;

interface Timer {
  at: number;
  run: () => void;
  /** Zero for one that rings once. */
  everyMs: number;
  isOfPhone: boolean;
}

/** A phone's time, which passes only when somebody lets it: nobody waits, and a busy machine changes nothing. */
export class Clock {
  now = 0;
  /** People are in another app: the app's own timers wait until they come back. */
  isAway = false;
  private lastId = 0;
  private readonly timers = new Map<number, Timer>();

  /** `report` hears what goes wrong in a timer. */
  constructor(private readonly report: (error: unknown) => void) {}

  private readonly set =
    (isRepeated: boolean, isOfPhone = false) =>
    (work: Work, ms?: number, ...args: unknown[]): number => {
      const pause = Math.max(Number(ms) || 0, 1);
      this.timers.set(++this.lastId, {
        at: this.now + pause,
        run: () => work(...args),
        everyMs: isRepeated ? pause : 0,
        isOfPhone,
      });
      return this.lastId;
    };
  readonly setTimeout = this.set(false);
  readonly setInterval = this.set(true);
  /** For what the phone does by itself, whatever people look at. */
  readonly later = this.set(false, true);
  readonly clear = (id: number): void => void this.timers.delete(id);

  /** Before each timer, `rest` waits for all that takes no time on the phone, such as the platform's answers. */
  async pass(ms: number, rest: () => Promise<void>): Promise<void> {
    const end = this.now + ms;
    for (;;) {
      await rest();
      const [next] = [...this.timers]
        .filter(([, { at, isOfPhone }]) => at <= end && (isOfPhone || !this.isAway))
        .toSorted(([, one], [, other]) => one.at - other.at);
      if (!next) break;
      const [id, timer] = next;
      this.now = Math.max(this.now, timer.at);
      if (timer.everyMs) timer.at = this.now + timer.everyMs;
      else this.timers.delete(id);
      try {
        timer.run();
      } catch (error) {
        this.report(error);
      }
    }
    this.now = end;
  }
}
