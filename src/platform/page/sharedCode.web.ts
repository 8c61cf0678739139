import { afterInteractions } from '../view/afterInteractions';

/** The bundler's name for what fetches a part of the app. */
const LOADER = '__loadBundleAsync';

const bundler = globalThis as unknown as Record<typeof LOADER, (path: string) => Promise<void>>;

/** Pictures and answers follow each other faster than this, also on a slow line. */
const QUIET_MS = 400;

/** What the build writes into the page (scripts/splitSharedCode.mjs). */
interface SharedCode {
  path: string;
  /** By the path of a part of the app: the same part together with all that it needs of the shared code. */
  complete: Record<string, string>;
}

/**
 * What several screens share is a script of its own, which the first tab can do without. It comes once that rests; whoever
 * is quicker waits only for what the opened screen needs of it, or for all where no such script was made.
 */
export function loadSharedCodeWhenNeeded(onceThere: () => void): void {
  const written = document.getElementById('shared-code')?.textContent;
  if (!written) return;
  const { path, complete } = JSON.parse(written) as SharedCode;

  // It fetches nothing twice, unless that failed.
  const load = bundler[LOADER];
  let isThere = false;
  const loadSharedCode = async () => {
    await load(path);
    isThere = true;
  };
  bundler[LOADER] = async (part) => {
    const whole = complete[part];
    if (whole && !isThere) return load(whole);
    await loadSharedCode();
    return load(part);
  };
  // When this fails, the screen that needs it tries again and tells.
  whenRested(() => void loadSharedCode().then(onceThere, () => {}));
}

/** Once the first screen has all that it asked for, so that nothing of it comes later for this. */
function whenRested(work: () => void): void {
  const rest = () => {
    observer.disconnect();
    afterInteractions(work);
  };
  let timer: ReturnType<typeof setTimeout> | undefined;
  const wait = () => {
    clearTimeout(timer);
    timer = setTimeout(rest, QUIET_MS);
  };
  const observer = new PerformanceObserver(wait);
  addEventListener(
    'load',
    () => {
      observer.observe({ type: 'resource' });
      wait();
    },
    { once: true },
  );
}
