type ModuleFunction = (...given: unknown[]) => unknown;

/** Imitates the thread that all Expo modules share on Android: a slow call delays the results of all others. */
export class ModulesThread {
  private untilFree: Promise<unknown> = Promise.resolve();

  blockUntil(end: Promise<unknown>): void {
    this.untilFree = Promise.all([this.untilFree, end]);
  }

  private readonly delayResult =
    (call: ModuleFunction): ModuleFunction =>
    (...args) => {
      const result = call(...args);
      return result instanceof Promise ? this.untilFree.then(() => result) : result;
    };

  /** Returns the same module, but its asynchronous results wait until the thread is free. */
  wrapModule(module: object): object {
    const isFunction = (name: string, member: unknown): member is ModuleFunction =>
      typeof member === 'function' && /^[a-z]/.test(name);
    return Object.fromEntries(
      Object.entries(module).map(([name, member]) => [
        name,
        isFunction(name, member) ? this.delayResult(member) : member,
      ]),
    );
  }
}
