import { useEffect, useSyncExternalStore } from 'react';

import { onBackground } from '../../platform/device/foreground';
import { useIsVisibleToUser } from '../chat/useMarkReadWhileVisible';
import { unfinishedForms } from '../forms/unfinishedForms';
import { useAuth } from '../session/AuthContext';
import { sessionState, subscribeToSession } from '../session/session';
import { ServiceChat, serviceDraftKey } from './ServiceChat';

let currentChat = new ServiceChat();

onBackground(() => currentChat.saveDraft());

async function restoreDraft(chat: ServiceChat): Promise<void> {
  const text = await unfinishedForms.read(serviceDraftKey(chat.user));
  if (text && !chat.draft.getState()) chat.setDraft(text);
}

/**
 * Returns the chat of this user. If `user` is empty, nobody is signed in. The chat continues when its screen closes.
 * Its lines stay when the user signs in, but a new chat begins after a sign-out or for another user.
 */
export function switchServiceChatTo(user: string): ServiceChat {
  if (user !== currentChat.user) {
    if (currentChat.user) {
      currentChat.saveDraft();
      currentChat.stop();
      currentChat = new ServiceChat();
    }
    if (user) {
      currentChat.user = user;
      void restoreDraft(currentChat);
    }
  }
  return currentChat;
}

subscribeToSession(() => {
  const { isLoading, isLoggedIn, userKey } = sessionState();
  if (!isLoading) switchServiceChatTo(isLoggedIn ? String(userKey) : '');
});

export function useServiceChat() {
  const { isLoggedIn, isLoading, userKey } = useAuth();
  const chat = switchServiceChatTo(isLoggedIn ? String(userKey) : '');
  const state = useSyncExternalStore(chat.subscribe, chat.getState);
  const isVisible = useIsVisibleToUser() && isLoggedIn && !isLoading;
  useEffect(() => chat.onScreenOpened(), [chat]);
  useEffect(() => (isVisible ? chat.onScreenVisible() : undefined), [isVisible, chat]);
  return { chat, isSignedIn: isLoggedIn, ...state, isLoadingHistory: isLoggedIn && state.isLoadingHistory };
}
