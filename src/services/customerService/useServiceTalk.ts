import { useEffect, useSyncExternalStore } from 'react';

import { isInFront, onBackground, onForeground } from '../../platform/device/foreground';
import { useInFront } from '../navigation/useInFront';
import { useAuth } from '../session/AuthContext';
import { sessionState, subscribeToSession } from '../session/session';
import { ServiceTalk } from './ServiceTalk';

let talk = new ServiceTalk();
/** When somebody's session ended: it is there again for them, and for nobody else. */
const halfWritten = new Map<string, string>();

/** The talk outlives its screen. What was asked before the sign-in goes on after it; another user finds nothing. */
export function talkOf(user: string): ServiceTalk {
  if (user !== talk.user) {
    if (talk.user) {
      halfWritten.set(talk.user, talk.getDraft());
      talk.endWithSession();
      talk = new ServiceTalk();
    }
    talk.user = user;
    if (user && !talk.getDraft()) talk.keepDraft(halfWritten.get(user) ?? '');
  }
  return talk;
}

subscribeToSession(() => {
  const { isLoading, isLoggedIn, personKey } = sessionState();
  if (!isLoading) talkOf(isLoggedIn ? String(personKey) : '');
});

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
  return { talk: own, isSignedIn: isLoggedIn, ...shown, isRecalling: isLoggedIn && shown.isRecalling };
}
