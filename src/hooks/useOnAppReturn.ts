import { useEffect, useEffectEvent } from 'react';

import { onForeground } from '../platform/device/foreground';
import { useIsScreenVisible } from '../services/navigation/useIsScreenVisible';

/** Does something when people come back to the app and find this screen: after a look at another one, or a night. */
export function useOnAppReturn(doThis: () => void): void {
  const isScreenVisible = useIsScreenVisible();
  const onReturn = useEffectEvent(doThis);
  useEffect(() => (isScreenVisible ? onForeground(() => onReturn()) : undefined), [isScreenVisible]);
}

/** Nothing has changed since, unless people were really away: a photograph or a permission takes them off for a moment. */
export const AWAY_MS = 5000;

/** By the clock, which goes on while a phone sleeps. It may have been set back. */
export const isOlder = (time: number, ms: number) => Math.abs(Date.now() - time) >= ms;
