import { useEffect, useImperativeHandle, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Spinner } from '../../components/base/Spinner';
import { TextLink } from '../../components/controls/TextLink';
import { EmptyState, ErrorState } from '../../components/page/PageState';
import { stopVoice } from '../../platform/media/sound';
import { imService } from '../../services/chat/IMService';
import { getReplyAbstract } from '../../services/chat/replyData';
import type { ConversationStore } from '../../services/chat/store/ConversationStore';
import type { Entry } from '../../services/chat/store/entries';
import { useConversationState } from '../../services/chat/store/useConversationStore';
import { useMarkReadWhileVisible } from '../../services/chat/useMarkReadWhileVisible';
import { loadPlayedVoices } from '../../services/chat/voices';
import { useIsScreenVisible } from '../../services/navigation/useIsScreenVisible';
import { ConversationMediaViewer } from './ConversationMediaViewer';
import { MessageList, type MessageListHandle } from './MessageList';
import { MessagesSkeleton } from './MessagesSkeleton';
import { NewMessagesButton } from './NewMessagesButton';
import { useNewMessageScrolling } from './useNewMessageScrolling';

export interface MessageRowContext {
  /** The messages directly above and below. */
  before?: Entry;
  after?: Entry;
  /** The message to which this one replies, if it is loaded. */
  quoted?: Entry;
  /** Whether the user has just tapped a reply that quotes this message. */
  isHighlighted: boolean;
  onOpenMedia: (entry: Entry) => void;
  onShowQuoted: (id: string) => void;
}

interface Props {
  store: ConversationStore;
  /** Name of the other person in a chat of two, for announcements by the screen reader. */
  partnerName?: string;
  renderRow: (entry: Entry, context: MessageRowContext) => React.ReactElement;
  /** Called for each touch on the messages, for example to close the emoji panel. */
  onTouch?: () => void;
  ref?: React.Ref<Pick<MessageListHandle, 'scrollToEnd'>>;
}

const HIGHLIGHT_MS = 1600;

/**
 * Shows the messages of a conversation. Loads them, marks them as read, and stays at the end when new messages arrive.
 */
export function ConversationView({ store, partnerName, renderRow, onTouch, ref }: Props) {
  const { phase, entries, olderStatus } = useConversationState(store);
  useConversationLifecycle(store, phase === 'ready');
  const list = useRef<MessageListHandle>(null);
  useImperativeHandle(ref, () => ({ scrollToEnd: () => list.current?.scrollToEnd() }));
  const [highlightedKey, setHighlightedKey] = useState<string>();
  const [openedMediaKey, setOpenedMediaKey] = useState<string>();
  const rows = entries.filter(isVisibleEntry);
  const newest = rows.at(-1);
  const announcement =
    newest && [newest.senderName ?? partnerName, getReplyAbstract(newest)].filter(Boolean).join('：');
  const newMessages = useNewMessageScrolling(newest && { ...newest, announcement: announcement! }, () =>
    list.current?.scrollToEnd(),
  );

  useEffect(() => {
    const timer = highlightedKey && setTimeout(() => setHighlightedKey(undefined), HIGHLIGHT_MS);
    return () => clearTimeout(timer);
  }, [highlightedKey]);

  if (phase === 'loading' && rows.length === 0) return <MessagesSkeleton />;
  if (phase === 'failed' && rows.length === 0)
    return <ErrorState message="加载消息失败" onRetry={() => void store.loadNewest()} />;

  const indexByIdOrKey = new Map(
    rows.flatMap((entry, index) => [[entry.id, index] as const, [entry.key, index] as const]),
  );
  const showQuoted = (id: string) => {
    const index = indexByIdOrKey.get(id);
    if (index === undefined) return;
    list.current?.scrollToIndex(index);
    setHighlightedKey(rows[index]!.key);
  };

  return (
    <View
      style={styles.room}
      // Return false, so that the touched message still handles the touch.
      onStartShouldSetResponderCapture={() => {
        onTouch?.();
        return false;
      }}
    >
      {rows.length === 0 ? (
        <EmptyState drawing="tea" title="暂无消息" />
      ) : (
        <MessageList
          ref={list}
          items={rows}
          keyOf={({ key }) => key}
          kindOf={({ type, isMe, notice, isRevoked }) => `${notice ?? (isRevoked ? 'revoked' : type)}${isMe}`}
          renderItem={(entry) => {
            const index = indexByIdOrKey.get(entry.key)!;
            const quotedIndex = entry.replyToMessageId && indexByIdOrKey.get(entry.replyToMessageId);
            return renderRow(entry, {
              before: rows[index - 1],
              after: rows[index + 1],
              quoted: quotedIndex === undefined || quotedIndex === '' ? undefined : rows[quotedIndex],
              isHighlighted: entry.key === highlightedKey,
              onOpenMedia: ({ key }) => setOpenedMediaKey(key),
              onShowQuoted: showQuoted,
            });
          }}
          header={<HistoryStart store={store} />}
          onNearStart={() => olderStatus !== 'failed' && void store.loadOlder()}
          onAtEndChange={newMessages.onAtEndChange}
        />
      )}
      {newMessages.hasNewMessages && <NewMessagesButton onPress={newMessages.scrollToNewest} />}
      <ConversationMediaViewer entries={rows} openedKey={openedMediaKey} onClose={() => setOpenedMediaKey(undefined)} />
    </View>
  );
}

const isVisibleEntry = ({ type, content, notice, isRevoked }: Entry) =>
  type !== 'text' || content.trim() !== '' || Boolean(notice) || Boolean(isRevoked);

/**
 * Loads the messages, and marks them as read while they are visible. Removes messages that were cleared on another
 * page, and stops voice messages when the user leaves.
 */
function useConversationLifecycle(store: ConversationStore, isReady: boolean): void {
  const isScreenVisible = useIsScreenVisible();
  useMarkReadWhileVisible(isReady ? store.id : undefined);
  useEffect(() => {
    if (!isScreenVisible) return undefined;
    if (imService.consumeClearRequest(store.id)) store.clear();
    return stopVoice;
  }, [isScreenVisible, store]);
  useEffect(() => {
    // Remove the notices that the other user is no friend or has blocked the user: this may have changed.
    store.setEntries(store.getEntries().filter(({ notice }) => !notice));
    void store.loadNewest();
    void loadPlayedVoices(store.id);
  }, [store]);
}

/** Shown above the oldest message: a spinner, a link to try again, or the note that there are no older messages. */
function HistoryStart({ store }: { store: ConversationStore }) {
  const { phase, hasOlder, olderStatus } = useConversationState(store);
  if (phase === 'loading' || olderStatus === 'loading') return <Spinner style={styles.head} />;
  if (phase === 'failed' || olderStatus === 'failed') {
    const retry = () => void (phase === 'failed' ? store.loadNewest() : store.loadOlder());
    return (
      <View style={styles.head}>
        <TextLink label="加载失败，点击重试" onPress={retry} />
      </View>
    );
  }
  if (hasOlder || store.id.startsWith('group_')) return null;
  return (
    <View style={styles.head}>
      <AppText kind="caption" color="textFaint">
        没有更早的消息了
      </AppText>
    </View>
  );
}

const styles = StyleSheet.create({
  room: { flex: 1 },
  head: { flex: 1, alignItems: 'center', justifyContent: 'center' },
});
