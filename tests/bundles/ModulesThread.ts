type Answer = (...given: unknown[]) => unknown;

/** The one thread on which Expo's modules answer an Android app: what holds it keeps all others waiting. */
export class ModulesThread {
  private free: Promise<unknown> = Promise.resolve();

  holdUntil(end: Promise<unknown>): void {
    this.free = Promise.all([this.free, end]);
  }

  private readonly wait =
    (ask: Answer): Answer =>
    (...given) => {
      const answer = ask(...given);
      return answer instanceof Promise ? this.free.then(() => answer) : answer;
    };

  /** The same module, whose answers come by way of this thread. */
  run(module: object): object {
    const isAsked = (name: string, member: unknown): member is Answer =>
      typeof member === 'function' && /^[a-z]/.test(name);
    return Object.fromEntries(
      Object.entries(module).map(([name, member]) => [name, isAsked(name, member) ? this.wait(member) : member]),
    );
  }
}
