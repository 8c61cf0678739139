import { createStore } from 'zustand/vanilla';

/** A browser hands over at once what was chosen. */
export const comingMedia = createStore(() => false);

/** Until its window lies over the page, which a hurried second press still reaches. */
const OPENING_MS = 1000;
/** The page may be touched just before it hears what was chosen. */
const MOMENT_MS = 500;

/** Chromium before 113 doesn't tell when people change their mind. */
const isSilent = Number(/Chrome\/(\d+)/.exec(navigator.userAgent)?.[1]) < 113;

/**
 * Opens the browser's window for files. Where that is silent, whoever touches the page again without having chosen anything
 * has changed their mind. Elsewhere a touch means nothing: an iPhone hands over a film long after its album has closed.
 */
export async function oneChoice<Chosen>(open: () => Promise<Chosen>): Promise<Chosen | undefined> {
  if (!isSilent) return open();
  const watch = new AbortController();
  const { signal } = watch;
  const openedAt = performance.now();
  const hasLeft = new Promise<undefined>((resolve) => {
    const leave = () => signal.aborted || resolve(undefined);
    const touch = ({ timeStamp }: Event) => timeStamp - openedAt > OPENING_MS && setTimeout(leave, MOMENT_MS);
    // Reading it may take longer.
    const choose = ({ target }: Event) => target instanceof HTMLInputElement && target.type === 'file' && watch.abort();
    addEventListener('pointerdown', touch, { capture: true, signal });
    addEventListener('change', choose, { capture: true, signal });
  });
  return Promise.race([open(), hasLeft]).finally(() => watch.abort());
}
