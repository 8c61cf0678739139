import { useEffect, useSyncExternalStore } from 'react';

import { isInFront, onBackground, onForeground } from '../../platform/device/foreground';
import { useInFront } from '../navigation/useInFront';
import { useAuth } from '../session/AuthContext';
import { ServiceTalk } from './ServiceTalk';

let talk = new ServiceTalk();
let owner = '';

/** The talk outlives its screen. What was asked before the sign-in goes on after it; another user finds nothing. */
function talkOf(user: string): ServiceTalk {
  if (user !== owner) {
    if (owner) talk = new ServiceTalk();
    owner = user;
  }
  return talk;
}

function subscribe(listener: () => void) {
  const stops = [onForeground(listener), onBackground(listener)];
  return () => stops.forEach((stop) => stop());
}

export function useServiceTalk() {
  const { isLoggedIn, isLoading, personKey } = useAuth();
  const own = talkOf(isLoggedIn ? String(personKey) : '');
  const shown = useSyncExternalStore(own.subscribe, own.getShown);
  const isAppInFront = useSyncExternalStore(subscribe, isInFront);
  const isSeen = useInFront() && isAppInFront && isLoggedIn && !isLoading;
  useEffect(() => own.open(), [own]);
  useEffect(() => (isSeen ? own.follow() : undefined), [isSeen, own]);
  return { talk: own, isSignedIn: isLoggedIn, ...shown };
}
