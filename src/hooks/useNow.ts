import { useSyncExternalStore } from 'react';

import { onForeground } from '../platform/device/foreground';
import { dayInChina, toDay, type Day } from '../services/formats/calendar';
import { useIsScreenVisible } from '../services/navigation/useIsScreenVisible';

/** One clock for all who show the time, so that they change together. It stands still while nobody looks. */
const listeners = new Set<() => void>();
let now = Date.now();
let stop = () => {};

function tick(): void {
  now = Date.now();
  for (const listener of listeners) listener();
}

function subscribe(listener: () => void): () => void {
  listeners.add(listener);
  if (listeners.size === 1) {
    const timer = setInterval(tick, 1000);
    // A phone holds the app's timers while another app is in front.
    const stopWatching = onForeground(tick);
    stop = () => {
      clearInterval(timer);
      stopWatching();
    };
  }
  return () => {
    listeners.delete(listener);
    if (listeners.size === 0) stop();
  };
}

/**
 * A text that depends on the time, such as "5分钟前": the component is drawn anew only when it reads differently, and
 * only while people see the screen.
 */
export function useTimeText(text: () => string): string {
  const isScreenVisible = useIsScreenVisible();
  return useSyncExternalStore(isScreenVisible ? subscribe : never, text);
}

/** Changes at midnight, and as soon as people come back on another day. */
export const useToday = (): Day => useTimeText(() => toDay(new Date()));

/** The same for what the platform counts by its own day, such as check-ins and the figures of today. */
export const usePlatformDay = (): Day => useTimeText(() => dayInChina(new Date()));

const never = () => () => {};

/** Read anew rather than counted, since ticks get lost; the same for a whole second, as React asks of it. */
function readClock(): number {
  // People also set their clocks back.
  if (Math.abs(Date.now() - now) >= 1000) now = Date.now();
  return now;
}

/**
 * The time in milliseconds, renewed every second while `running` and while people see the screen. Each renewal draws
 * the component anew: use it in the small text that needs it, as `Countdown` does, not in a whole list.
 */
export function useNow(running = true): number {
  const isScreenVisible = useIsScreenVisible();
  return useSyncExternalStore(running && isScreenVisible ? subscribe : never, readClock);
}
