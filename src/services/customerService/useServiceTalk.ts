/*
 * Keeps one customer service talk in a module variable, outside React, and connects it to the
 * screen. The session listener and the hook both go through `talkOf`, which swaps the talk when
 * the user changes.
 */
import { useEffect, useSyncExternalStore } from 'react';

import { onBackground } from '../../platform/device/foreground';
import { useSeen } from '../chat/useReadWhileSeen';
import { unfinishedForms } from '../forms/unfinishedForms';
import { useAuth } from '../session/AuthContext';
import { sessionState, subscribeToSession } from '../session/session';
import { placeOf, ServiceTalk } from './ServiceTalk';

let talk = new ServiceTalk();

onBackground(() => talk.keepDraft());

async function recallDraft(of: ServiceTalk): Promise<void> {
  const text = await unfinishedForms.take(placeOf(of.user));
  // Reading is asynchronous, so the user may already have typed something, which the stored draft
  // must not overwrite.
  if (text && !of.getDraft()) of.changeDraft(text);
}

/** The talk outlives its screen. What was asked before the sign-in goes on after it; another user finds nothing. */
export function talkOf(user: string): ServiceTalk {
  if (user !== talk.user) {
    // Going from '' to 'a' keeps the object and what it holds. Going from 'a' to 'b' or to ''
    // saves the draft first, then ends the talk and replaces it.
    if (talk.user) {
      talk.keepDraft();
      talk.endWithSession();
      talk = new ServiceTalk();
    }
    if (user) {
      talk.enter(user);
      void recallDraft(talk);
    }
  }
  return talk;
}

/** What they have said to the service still has to arrive. */
export const goOnFor = (user: string) => talkOf(user).goOn();

// Runs without any mounted screen, so a sign-out ends the talk even when its screen is closed.
subscribeToSession(() => {
  const { isLoading, isLoggedIn, userKey } = sessionState();
  if (!isLoading) talkOf(isLoggedIn ? String(userKey) : '');
});

export function useServiceTalk() {
  const { isLoggedIn, isLoading, userKey } = useAuth();
  const own = talkOf(isLoggedIn ? String(userKey) : '');
  const shown = useSyncExternalStore(own.subscribe, own.getShown);
  const isSeen = useSeen() && isLoggedIn && !isLoading;
  useEffect(() => own.open(), [own]);
  useEffect(() => (isSeen ? own.attend() : undefined), [isSeen, own]);
  return { talk: own, isSignedIn: isLoggedIn, ...shown, isRecalling: isLoggedIn && shown.isRecalling };
}
