/** Passes on the result of a promise, but only until the user signs out. */
export type WhileActive = <T>(promise: Promise<T>) => Promise<T>;

/**
 * Returns a function that passes on the result of a promise until the user signs out. After that, the promise never
 * settles, so that the code that awaits it doesn't go on in the name of the next user.
 */
export function createSignOutGuard(hasEnded: () => boolean): WhileActive {
  return (promise) =>
    new Promise((resolve, reject) => {
      const unlessEnded =
        <V>(settle: (value: V) => void) =>
        (value: V) =>
          hasEnded() || settle(value);
      promise.then(unlessEnded(resolve), unlessEnded(reject));
    });
}
