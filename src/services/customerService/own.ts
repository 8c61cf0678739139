/** Hands on an answer as long as the talk that has asked is still that of whoever is signed in. */
export type Own = <T>(answer: Promise<T>) => Promise<T>;

/**
 * What one person has begun ends where another takes their place: nothing that is still awaited then ever comes, and so
 * no next step follows.
 */
export function ownAnswers(isOver: () => boolean): Own {
  return (answer) =>
    new Promise((resolve, reject) => {
      const unlessOver =
        <V>(settle: (value: V) => void) =>
        (value: V) =>
          isOver() || settle(value);
      answer.then(unlessOver(resolve), unlessOver(reject));
    });
}
