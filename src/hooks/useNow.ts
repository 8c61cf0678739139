import { useSyncExternalStore } from 'react';

import { onForeground } from '../platform/device/foreground';
import { dayInChina, toDay, type Day } from '../services/formats/calendar';
import { useIsScreenVisible } from '../services/navigation/useIsScreenVisible';

/**
 * The components that show the time. They share one timer, so that all of them change at the same moment. It only runs
 * while one of them is visible.
 */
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
    // Timers stop while another app is in the foreground: update the time when the user returns.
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
 * Returns a text that depends on the current time, such as "5分钟前" (5 minutes ago). The component only renders again
 * when the text changes, and only while the screen is visible.
 */
export function useTimeDependentText(text: () => string): string {
  const isScreenVisible = useIsScreenVisible();
  return useSyncExternalStore(isScreenVisible ? subscribe : neverChanges, text);
}

/** Returns the current day. Renders again at midnight, or when the user returns to the app on another day. */
export const useToday = (): Day => useTimeDependentText(() => toDay(new Date()));

/**
 * Returns the current day in China, for numbers that the server counts by Chinese time, such as today's sales and daily
 * check-ins.
 */
export const useTodayInChina = (): Day => useTimeDependentText(() => dayInChina(new Date()));

const neverChanges = () => () => {};

/**
 * Returns the clock's time instead of counting ticks, because ticks get lost. Returns the same value for up to a
 * second, because `useSyncExternalStore` needs a stable value.
 */
function readClock(): number {
  // The difference is negative if the user has set the clock back.
  if (Math.abs(Date.now() - now) >= 1000) now = Date.now();
  return now;
}

/**
 * Returns the current time in milliseconds, updated every second while `running` is true and the screen is visible.
 * Each update renders the component: use this hook in a small component such as `Countdown`, not in a whole list.
 */
export function useNow(running = true): number {
  const isScreenVisible = useIsScreenVisible();
  return useSyncExternalStore(running && isScreenVisible ? subscribe : neverChanges, readClock);
}
