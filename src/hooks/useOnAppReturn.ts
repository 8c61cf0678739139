import { useEffect, useEffectEvent } from 'react';

import { onForeground } from '../platform/device/foreground';
import { useIsScreenVisible } from '../services/navigation/useIsScreenVisible';

/** Calls the function when the user returns to the app, if this screen is visible then. */
export function useOnAppReturn(callback: () => void): void {
  const isScreenVisible = useIsScreenVisible();
  const onReturn = useEffectEvent(callback);
  useEffect(() => (isScreenVisible ? onForeground(() => onReturn()) : undefined), [isScreenVisible]);
}

/**
 * When the user returns to the app, data that is younger than this isn't loaded again. Taking a photo or granting a
 * permission also puts the app into the background for a moment.
 */
export const MIN_RELOAD_AGE_MS = 5000;

/**
 * Whether `time` is at least `ms` ago by the clock, which goes on while the phone sleeps. Also true if the clock was
 * set back by that much.
 */
export const isOlderThan = (time: number, ms: number) => Math.abs(Date.now() - time) >= ms;
