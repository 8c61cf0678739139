/** Passes on the result of a promise, but only until the user signs out. */
export type WhileActive = <T>(promise: Promise<T>) => Promise<T>;

/**
 * After the user has signed out, promises that went through this function never settle. So the code that awaits them
 * doesn't go on in the name of the next user.
 */
export function createWhileActive(hasEnded: () => boolean): WhileActive {
  return (promise) =>
    new Promise((resolve, reject) => {
      const unlessEnded =
        <V>(settle: (value: V) => void) =>
        (value: V) =>
          hasEnded() || settle(value);
      promise.then(unlessEnded(resolve), unlessEnded(reject));
    });
}
