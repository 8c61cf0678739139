import { runWhenIdle } from '../view/runWhenIdle';

/**
 * If no request ends within this time, the first screen has finished loading. Even on a slow connection, responses
 * follow each other faster.
 */
const IDLE_MS = 400;

/**
 * Calls `load`, which loads the code of other screens in advance, once the first screen has loaded all of its data.
 * Earlier, `load` would slow the first screen down.
 */
export function loadCodeWhenIdle(load: () => void): void {
  const finish = () => {
    observer.disconnect();
    runWhenIdle(load);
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
