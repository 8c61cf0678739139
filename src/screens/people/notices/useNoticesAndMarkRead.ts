import { useEffect, useState } from 'react';

import { NO_ANSWER_MESSAGE } from '../../../api/core/ApiResult';
import type { PagedListData } from '../../../components/lists/PagedListView';
import { imService } from '../../../services/chat';
import { toEntry, type Entry } from '../../../services/chat/store/entries';
import { useConversationState, useConversationStore } from '../../../services/chat/store/useConversationStore';
import { useMarkReadWhileVisible } from '../../../services/chat/useMarkReadWhileVisible';
import { useIsScreenVisible } from '../../../services/navigation/useIsScreenVisible';
import { useAuth } from '../../../services/session/AuthContext';

/** Returns the notifications of one sender, newest first. Marks them as read while the screen is visible. */
export function useNoticesAndMarkRead(sender: string): PagedListData<Entry> {
  const store = useConversationStore(`c2c_${sender}`);
  const { phase, entries, hasOlder: hasNextPage, olderStatus } = useConversationState(store);
  const isScreenVisible = useIsScreenVisible();
  const [refreshing, setRefreshing] = useState(false);
  const { isLate, startOver } = useIsLate(phase === 'loading');

  useMarkReadWhileVisible(phase === 'ready' ? store.id : undefined);
  useEffect(() => {
    if (!isScreenVisible) return;
    if (imService.consumeClearRequest(store.id)) store.clear();
    void store.loadNewest();
  }, [isScreenVisible, store]);

  const newest = useNewestFromConversationList(store.id);
  const shownEntries = phase !== 'ready' && newest ? [toEntry(newest), ...entries] : entries;

  const refresh = () => {
    startOver();
    setRefreshing(true);
    void store.loadNewest().finally(() => setRefreshing(false));
  };
  return {
    dataKey: store.id,
    items: shownEntries.filter(({ isMe, isRevoked }) => !isMe && !isRevoked).toReversed(),
    loadedData: entries,
    phase: isLate ? 'failed' : phase,
    failure: isLate ? NO_ANSWER_MESSAGE : '暂时连接不上消息服务',
    isSignedOut: false,
    hasNextPage,
    refreshing: refreshing && phase === 'ready',
    refresh,
    loadingMore: olderStatus === 'loading' || phase === 'loading',
    incomplete: olderStatus === 'failed' || phase === 'failed',
    loadMore: phase === 'failed' ? refresh : () => void store.loadOlder(),
  };
}

/**
 * Returns the newest message of a conversation as the list of conversations contained it when the screen was opened. On
 * a slow network, the history arrives much later.
 */
function useNewestFromConversationList(id: string) {
  const { userKey } = useAuth();
  const [newest] = useState(() => {
    // The chat service may still have the conversations of the previous user.
    const known = userKey === imService.getCurrentUserID() ? imService.getCachedConversations() : undefined;
    return known?.find(({ conversationID }) => conversationID === id)?.lastMessage;
  });
  return newest;
}

/** Show an error after this time: the chat service itself waits much longer for a connection. */
const CONNECT_TIMEOUT_MS = 5000;

function useIsLate(isLoading: boolean) {
  const [lateAttempt, setLateAttempt] = useState<number>();
  const [attempt, setAttempt] = useState(0);
  useEffect(() => {
    if (!isLoading) return undefined;
    const timer = setTimeout(() => setLateAttempt(attempt), CONNECT_TIMEOUT_MS);
    return () => clearTimeout(timer);
  }, [isLoading, attempt]);
  return { isLate: isLoading && lateAttempt === attempt, startOver: () => setAttempt(attempt + 1) };
}
