/**
 * Work that was begun before the first screen was there to ask for it (src/app/firstData.web.ts). Whoever asks first
 * takes it; everybody after that does it anew.
 */
const begun = new Map<string, Promise<unknown>>();
const answers = new Map<string, unknown>();

export function begin<T>(name: string, work: () => Promise<T>): Promise<T> {
  const result = work();
  // Whoever takes it hears of a failure; until then nobody has to.
  result.then(
    (answer) => {
      if (begun.get(name) === result) answers.set(name, answer);
    },
    () => {},
  );
  begun.set(name, result);
  return result;
}

/** For a screen's first picture: what has been answered already. Leaves it for whoever takes it. */
export const answerSoFar = <T>(name: string) => answers.get(name) as T | undefined;

export function takeOrDo<T>(name: string, work: () => Promise<T>): Promise<T> {
  const result = begun.get(name);
  begun.delete(name);
  answers.delete(name);
  return (result as Promise<T> | undefined) ?? work();
}
