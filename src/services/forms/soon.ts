const SOON_MS = 1000;

/**
 * For what keeps people's words while they type. Each call asks for the work, which is done a second after the first one:
 * whoever types on without a pause would otherwise lose all of it with a page that breaks down.
 */
export function soon(work: () => void): () => void {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const begin = () => {
    timer = undefined;
    work();
  };
  return () => void (timer ??= setTimeout(begin, SOON_MS));
}
