/**
 * Tasks that were started before the first screen is rendered, such as loading the banners (see
 * src/app/prefetchHomeData.web.ts). The first caller that needs a result takes the running task. Later callers start a
 * new one.
 */
const earlyTasks = new Map<string, Promise<unknown>>();
const earlyResults = new Map<string, unknown>();

/** Starts a task and keeps its result for `takeEarlyOrStart`. */
export function startEarly<T>(name: string, work: () => Promise<T>): Promise<T> {
  const result = work();
  // Ignore errors here: the caller that takes the task handles them.
  result.then(
    (answer) => {
      if (earlyTasks.get(name) === result) earlyResults.set(name, answer);
    },
    () => {},
  );
  earlyTasks.set(name, result);
  return result;
}

/**
 * Returns the result of a task without waiting, for the first render, or undefined if the task isn't finished.
 * `takeEarlyOrStart` can still take the task afterwards.
 */
export const getEarlyResult = <T>(name: string) => earlyResults.get(name) as T | undefined;

/** Returns the task that `startEarly` has started under this name. If there is none, starts it now. */
export function takeEarlyOrStart<T>(name: string, work: () => Promise<T>): Promise<T> {
  const result = earlyTasks.get(name);
  earlyTasks.delete(name);
  earlyResults.delete(name);
  return (result as Promise<T> | undefined) ?? work();
}
