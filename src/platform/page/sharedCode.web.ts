import { runWhenIdle } from '../view/runWhenIdle';

/** The bundler's global function that loads a part of the app's code. */
const BUNDLE_LOADER = '__loadBundleAsync';

const bundler = globalThis as unknown as Record<typeof BUNDLE_LOADER, (path: string) => Promise<void>>;

/**
 * If no request ends within this time, the first screen has finished loading. Even on a slow connection, responses
 * follow each other faster.
 */
const IDLE_MS = 400;

/**
 * Describes the scripts with shared code. The build writes this into the page as JSON: see scripts/splitSharedCode.mjs.
 */
interface SharedCode {
  path: string;
  /**
   * Maps the path of each part of the app to a larger script, which also contains the shared code that this part needs.
   */
  complete: Record<string, string>;
}

/**
 * Loads the code that several screens share, once the first screen has finished loading. If the user opens another
 * screen earlier, only the shared code for that screen is loaded, or all of it if the build has made no separate script
 * for that screen.
 */
export function loadSharedCodeWhenIdle(onLoaded: () => void): void {
  const embeddedJson = document.getElementById('shared-code')?.textContent;
  if (!embeddedJson) return;
  const { path, complete } = JSON.parse(embeddedJson) as SharedCode;

  // `load` may be called several times for the same script: the bundler loads the script again only if the earlier
  // attempt failed.
  const load = bundler[BUNDLE_LOADER];
  let isLoaded = false;
  const loadSharedCode = async () => {
    await load(path);
    isLoaded = true;
  };
  bundler[BUNDLE_LOADER] = async (part) => {
    const completePart = complete[part];
    if (completePart && !isLoaded) return load(completePart);
    await loadSharedCode();
    return load(part);
  };
  // Ignore errors here: the screen that needs the code tries again, and shows an error if that fails.
  runWhenNetworkIsIdle(() => void loadSharedCode().then(onLoaded, () => {}));
}

/** Runs `work` once the first screen has loaded all of its data, so that `work` doesn't slow the screen down. */
function runWhenNetworkIsIdle(work: () => void): void {
  const finish = () => {
    observer.disconnect();
    runWhenIdle(work);
  };
  let timer: ReturnType<typeof setTimeout> | undefined;
  const restartTimer = () => {
    clearTimeout(timer);
    timer = setTimeout(finish, IDLE_MS);
  };
  const observer = new PerformanceObserver(restartTimer);
  addEventListener(
    'load',
    () => {
      observer.observe({ type: 'resource' });
      restartTimer();
    },
    { once: true },
  );
}
