import { useEffect, useEffectEvent, useImperativeHandle, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Spinner } from '../../components/base/Spinner';
import { Touchable } from '../../components/base/Touchable';
import { TextLink } from '../../components/controls/TextLink';
import { Icon } from '../../components/icons/Icon';
import { Empty, Failed, Loading } from '../../components/page/PageState';
import { colors, radius, shadow, space } from '../../components/tokens';
import { stopVoice } from '../../platform/media/sound';
import { announce } from '../../platform/view/announce';
import { imService } from '../../services/chat/IMService';
import { getReplyAbstract } from '../../services/chat/replyData';
import type { ConversationStore } from '../../services/chat/store/ConversationStore';
import type { Entry } from '../../services/chat/store/entries';
import { useShown } from '../../services/chat/store/useConversation';
import { useReadWhileSeen } from '../../services/chat/useReadWhileSeen';
import { loadPlayedVoices } from '../../services/chat/voices';
import { useInFront } from '../../services/navigation/useInFront';
import { MessageList, type MessageListHandle } from './MessageList';
import { TalkMedia } from './TalkMedia';

export interface RowContext {
  /** The ones above and below it. */
  before?: Entry;
  after?: Entry;
  /** The message that it answers, when it is held. */
  quoted?: Entry;
  /** A quote has led here. */
  lit: boolean;
  onOpenMedium: (entry: Entry) => void;
  onShowQuoted: (id: string) => void;
}

interface Props {
  store: ConversationStore;
  renderRow: (entry: Entry, context: RowContext) => React.ReactElement;
  /** A touch anywhere on it. */
  onTouch?: () => void;
  ref?: React.Ref<Pick<MessageListHandle, 'scrollToEnd'>>;
}

const LIT_MS = 1600;

/** What was said, from the newest back to the beginning; it loads, follows and marks it read by itself. */
export function Conversation({ store, renderRow, onTouch, ref }: Props) {
  const { phase, entries, older } = useShown(store);
  useLife(store, phase === 'ready');
  const list = useRef<MessageListHandle>(null);
  useImperativeHandle(ref, () => ({ scrollToEnd: () => list.current?.scrollToEnd() }));
  const [lit, setLit] = useState<string>();
  const [viewing, setViewing] = useState<string>();
  const rows = entries.filter(hasSomethingToShow);
  const news = useNews(rows.at(-1), () => list.current?.scrollToEnd());

  useEffect(() => {
    const timer = lit && setTimeout(() => setLit(undefined), LIT_MS);
    return () => clearTimeout(timer);
  }, [lit]);

  if (phase === 'loading' && rows.length === 0) return <Loading label="加载消息中..." />;
  if (phase === 'failed' && rows.length === 0)
    return <Failed message="加载消息失败" onRetry={() => void store.open()} />;

  const places = new Map(rows.flatMap((entry, index) => [[entry.id, index] as const, [entry.key, index] as const]));
  const showQuoted = (id: string) => {
    const index = places.get(id);
    if (index === undefined) return;
    list.current?.show(index);
    setLit(rows[index]!.key);
  };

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
        <Empty drawing="tea" title="暂无消息" />
      ) : (
        <MessageList
          ref={list}
          items={rows}
          keyOf={({ key }) => key}
          kindOf={({ type, isMe, notice, isRevoked }) => `${notice ?? (isRevoked ? 'revoked' : type)}${isMe}`}
          renderItem={(entry) => {
            const index = places.get(entry.key)!;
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
          onNearStart={() => older !== 'failed' && void store.loadOlder()}
          onAtEnd={news.onAtEnd}
        />
      )}
      {news.isWaiting && (
        <Touchable accessibilityLabel="有新消息" drawnSize={36} style={styles.news} onPress={news.show}>
          <Icon name="down" size={18} color="accentText" />
          <AppText kind="small" strong color="accentText">
            有新消息
          </AppText>
        </Touchable>
      )}
      <TalkMedia entries={rows} viewing={viewing} onClose={() => setViewing(undefined)} />
    </View>
  );
}

const hasSomethingToShow = ({ type, content, notice, isRevoked }: Entry) =>
  type !== 'text' || content.trim() !== '' || Boolean(notice) || Boolean(isRevoked);

/** Loads, forgets what was cleared elsewhere, marks read, and is silent once the screen is left. */
function useLife(store: ConversationStore, isReady: boolean): void {
  const inFront = useInFront();
  useReadWhileSeen(isReady ? store.id : undefined);
  useEffect(() => {
    void store.open();
    void loadPlayedVoices(store.id);
  }, [store]);
  useEffect(() => {
    if (!inFront) return undefined;
    if (imService.consumeClearRequest(store.id)) store.clear();
    return stopVoice;
  }, [inFront, store]);
}

/** Own messages are always followed; those of others only by whoever is at the end, the rest are told of them. */
function useNews(newest: Entry | undefined, scrollToEnd: () => void) {
  const atEnd = useRef(true);
  const [isWaiting, setWaiting] = useState(false);
  const last = useRef(newest?.key);
  const inFront = useInFront();
  const greet = useEffectEvent((key: string | undefined) => {
    if (!newest || key === last.current) return;
    last.current = key;
    if (newest.isMe) return scrollToEnd();
    if (inFront) announce([newest.senderName, getReplyAbstract(newest)].filter(Boolean).join('：'));
    if (!atEnd.current) setWaiting(true);
  });
  const key = newest?.key;
  useEffect(() => greet(key), [key]);
  return {
    isWaiting,
    show: () => {
      setWaiting(false);
      scrollToEnd();
    },
    onAtEnd: (isAtEnd: boolean) => {
      atEnd.current = isAtEnd;
      if (isAtEnd) setWaiting(false);
    },
  };
}

/** Above the oldest message. */
function Head({ store }: { store: ConversationStore }) {
  const { phase, more, older } = useShown(store);
  if (phase === 'loading' || older === 'loading') return <Spinner style={styles.head} />;
  if (phase === 'failed' || older === 'failed') {
    const again = () => void (phase === 'failed' ? store.open() : store.loadOlder());
    return (
      <View style={styles.head}>
        <TextLink label="加载失败，点击重试" onPress={again} />
      </View>
    );
  }
  if (more || store.id.startsWith('group_')) return null;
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
  news: {
    position: 'absolute',
    right: space.l,
    bottom: space.m,
    height: 36,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.xs,
    paddingHorizontal: space.m,
    borderRadius: radius.full,
    backgroundColor: colors.card,
    ...shadow.float,
  },
});
