/*
 * Renders the messages of one conversation from the state of its store, and keeps that store
 * loaded and marked as read. Entries with nothing to show are dropped first, and the list, the
 * quotes and the media viewer all work on the remaining rows. Tapping a quote scrolls to the
 * quoted row and lights it up for a moment. The first load, a failure and an empty conversation
 * each have their own display, while rows that are already there stay visible during loading.
 */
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
import { MessageList, type MessageListHandle } from './MessageList';
import { NewsButton } from './NewsButton';
import { PaleTalk } from './PaleTalk';
import { TalkMedia } from './TalkMedia';
import { useNews } from './useNews';

/**
 * What `renderRow` learns about the surroundings of a message. `before` is undefined for the first
 * row and `after` for the last. Neighbours are taken from the filtered rows, so a hidden entry
 * never appears here.
 */
export interface RowContext {
  /** The ones above and below it. */
  before?: Entry;
  after?: Entry;
  /** The message that it answers, when it is held. */
  quoted?: Entry;
  /** A quote has led here. */
  lit: boolean;
  onOpenMedium: (entry: Entry) => void;
  /**
   * Expects the id of the quoted message. Does nothing if that message isn't among the rows.
   */
  onShowQuoted: (id: string) => void;
}

interface Props {
  store: ConversationStore;
  /** Who speaks in a talk between two. */
  partner?: string;
  renderRow: (entry: Entry, context: RowContext) => React.ReactElement;
  /** A touch anywhere on it. */
  onTouch?: () => void;
  ref?: React.Ref<Pick<MessageListHandle, 'scrollToEnd'>>;
}

const LIT_MS = 1600;

/** What was said, from the newest back to the beginning; it loads, follows and marks it read by itself. */
export function Conversation({ store, partner, renderRow, onTouch, ref }: Props) {
  const { phase, entries, olderStatus } = useConversationState(store);
  // Marking as read waits for the phase "ready", so a conversation that failed to load isn't
  // marked.
  useLife(store, phase === 'ready');
  const list = useRef<MessageListHandle>(null);
  useImperativeHandle(ref, () => ({ scrollToEnd: () => list.current?.scrollToEnd() }));
  // Holds the key of the lit row, not its id, because `renderItem` compares it with `entry.key`.
  const [lit, setLit] = useState<string>();
  const [viewing, setViewing] = useState<string>();
  const rows = entries.filter(hasSomethingToShow);
  const newest = rows.at(-1);
  // Joins speaker and abstract, such as "小明：你好". Without a name of the sender, `partner` is used,
  // and if that is missing too, the abstract stands alone without the colon.
  const heard = newest && [newest.senderName ?? partner, getReplyAbstract(newest)].filter(Boolean).join('：');
  // Has to stay above the early returns below, as hooks must run in the same order on every
  // render. `heard` is certain to be set here, because the object is built only if there is a
  // newest row.
  const news = useNews(newest && { ...newest, heard: heard! }, () => list.current?.scrollToEnd());

  // Lighting another row cancels the running timer, so the new row gets its full time: with taps
  // at 0 and 1000 ms, the second row goes dark at 2600 ms. Tapping the same quote again doesn't
  // restart the time, since `lit` stays the same.
  useEffect(() => {
    const timer = lit && setTimeout(() => setLit(undefined), LIT_MS);
    return () => clearTimeout(timer);
  }, [lit]);

  // Both early returns require that there are no rows. Otherwise the messages stay on screen, and
  // `Head` shows the spinner or the link to try again.
  if (phase === 'loading' && rows.length === 0) return <PaleTalk />;
  if (phase === 'failed' && rows.length === 0)
    return <ErrorState message="加载消息失败" onRetry={() => void store.loadNewest()} />;

  // Finds a row by its id or its key, as quotes refer to ids and the list works with keys. The row
  // at index 2 is entered twice, both times with the value 2. The indexes count `rows`, not
  // `entries`.
  const places = new Map(rows.flatMap((entry, index) => [[entry.id, index] as const, [entry.key, index] as const]));
  const showQuoted = (id: string) => {
    const index = places.get(id);
    if (index === undefined) return;
    list.current?.show(index);
    setLit(rows[index]!.key);
  };

  // The list's `kindOf` puts a notice before a revocation, and that before the type, and then adds
  // whose message it is: the user's own text gives "texttrue", and a revoked message of someone
  // else "revokedfalse".
  return (
    <View
      style={styles.room}
      // Only takes note of the touch; what lies under it has it.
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
            const index = places.get(entry.key)!;
            // May be undefined, an empty string (if `replyToMessageId` is empty) or an index.
            // Index 0 is a valid answer, so the check below compares with the first two instead of
            // testing for truthiness.
            const answered = entry.replyToMessageId && places.get(entry.replyToMessageId);
            return renderRow(entry, {
              before: rows[index - 1],
              after: rows[index + 1],
              quoted: answered === undefined || answered === '' ? undefined : rows[answered],
              lit: entry.key === lit,
              onOpenMedium: ({ key }) => setViewing(key),
              onShowQuoted: showQuoted,
            });
          }}
          head={<Head store={store} />}
          onNearStart={() => olderStatus !== 'failed' && void store.loadOlder()}
          onAtEnd={news.onAtEnd}
        />
      )}
      {news.isWaiting && <NewsButton onPress={news.show} />}
      <TalkMedia entries={rows} viewing={viewing} onClose={() => setViewing(undefined)} />
    </View>
  );
}

/**
 * Hides a text message that is blank, unless it carries a notice or was revoked. Other types pass
 * even with empty content.
 */
const hasSomethingToShow = ({ type, content, notice, isRevoked }: Entry) =>
  type !== 'text' || content.trim() !== '' || Boolean(notice) || Boolean(isRevoked);

/** Loads, forgets what was cleared elsewhere, marks read, and is silent once the screen is left. */
function useLife(store: ConversationStore, isReady: boolean): void {
  const isScreenVisible = useIsScreenVisible();
  useMarkReadWhileVisible(isReady ? store.id : undefined);
  // Runs whenever the screen becomes visible, which is when a request to clear the conversation is
  // picked up. The cleanup silences a playing voice message if the screen is hidden or closed, or
  // the store changes. On opening, this effect runs before the one that loads, so clearing comes
  // first.
  useEffect(() => {
    if (!isScreenVisible) return undefined;
    if (imService.consumeClearRequest(store.id)) store.clear();
    return stopVoice;
  }, [isScreenVisible, store]);
  // Depends on the store alone, so returning to a screen that is still mounted doesn't load again.
  useEffect(() => {
    void store.loadNewest();
    void loadPlayedVoices(store.id);
  }, [store]);
}

/** Above the oldest message. */
function Head({ store }: { store: ConversationStore }) {
  const { phase, hasOlder, olderStatus } = useConversationState(store);
  if (phase === 'loading' || olderStatus === 'loading') return <Spinner style={styles.head} />;
  if (phase === 'failed' || olderStatus === 'failed') {
    // A failed load of the newest messages is repeated first, even if loading older ones failed
    // too. After a failure of the latter, `onNearStart` no longer loads by itself, so this link is
    // the way to continue.
    const again = () => void (phase === 'failed' ? store.loadNewest() : store.loadOlder());
    return (
      <View style={styles.head}>
        <TextLink label="加载失败，点击重试" onPress={again} />
      </View>
    );
  }
  // Groups get no note at their beginning: for an id such as "group_12", nothing is shown even if
  // `hasOlder` is false.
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
