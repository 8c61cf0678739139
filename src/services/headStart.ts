/**
 * Work that was begun before the first screen was there to ask for it (src/app/firstData.web.ts). Whoever asks first
 * takes it; everybody after that does it anew.
 */
const begun = new Map<string, Promise<unknown>>();

export function begin<T>(name: string, work: () => Promise<T>): Promise<T> {
  const result = work();
  // Whoever takes it hears of a failure; until then nobody has to.
  result.catch(() => {});
  begun.set(name, result);
  return result;
}

export function takeOrDo<T>(name: string, work: () => Promise<T>): Promise<T> {
  const result = begun.get(name);
  begun.delete(name);
  return (result as Promise<T> | undefined) ?? work();
}
