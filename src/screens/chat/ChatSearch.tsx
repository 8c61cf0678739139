import { useState } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { SearchHeader } from '../../components/controls/SearchField';
import { Illustration } from '../../components/drawings/Illustration';
import { HeaderDividerOnScroll } from '../../components/page/HeaderDivider';
import { EmptyState, ErrorState, LoadingState, SignedOutState } from '../../components/page/PageState';
import { Screen } from '../../components/page/Screen';
import { colors, space } from '../../components/tokens';
import { useLatestResult } from '../../hooks/useLatestResult';
import { useResultCountAnnouncement } from '../../hooks/useResultCountAnnouncement';
import { imService } from '../../services/chat';
import { getMessageAbstract } from '../../services/chat/messageAbstract';
import { checkAndLoginIM } from '../../services/chat/startUp';
import { monthAndDay, timeOfDay } from '../../services/formats/clock';
import { useParams } from '../../services/navigation/useParams';
import { useAuth } from '../../services/session/AuthContext';

/** So far back the search goes. */
const MOST_MESSAGES = 200;

/** Finds words again in what was said with one partner. */
export function ChatSearch() {
  const { userId = '', nickname = '好友' } = useParams('ChatSearch');
  const { isLoggedIn, isLoading } = useAuth();
  const [words, setWords] = useState('');
  const [search, setSearch] = useState<{ userId: string; words: string; number: number }>();

  const { latest: found, loading } = useLatestResult(search, async (asked) => {
    const wanted = asked.words.trim().toLowerCase();
    if (!wanted || !asked.userId) return { messages: [], failed: false };
    if (!(await checkAndLoginIM())) return { messages: [], failed: true };
    const { messages, failed } = await imService.getC2CHistoryPage(asked.userId, MOST_MESSAGES);
    const matching = messages.filter((message) => getMessageAbstract(message).toLowerCase().includes(wanted));
    return { messages: matching, failed: failed && matching.length === 0 };
  });
  const start = () => setSearch({ userId, words, number: (search?.number ?? 0) + 1 });
  useResultCountAnnouncement(search?.number ?? 0, loading ? undefined : found?.messages.length);

  const body = () => {
    if (!isLoggedIn && !isLoading) return <SignedOutState />;
    if (!search) {
      return (
        <View style={styles.before}>
          <Illustration name="talks" />
          <AppText color="textSoft" center>
            输入关键词搜索与对方的聊天记录
          </AppText>
        </View>
      );
    }
    if (loading || !found) return <LoadingState label="正在搜索..." />;
    if (found.failed) return <ErrorState message="聊天记录没有读到" onRetry={start} />;
    if (found.messages.length === 0) return <EmptyState drawing="noTalks" title="未找到相关聊天记录" />;
    return (
      <HeaderDividerOnScroll>
        <FlatList
          data={found.messages}
          keyExtractor={({ id, timestamp }) => id || String(timestamp)}
          keyboardShouldPersistTaps="handled"
          contentContainerStyle={styles.content}
          ItemSeparatorComponent={Line}
          renderItem={({ item }) => (
            <View style={styles.row}>
              <AppText kind="small" color="textFaint" style={styles.time}>
                {timeOf(item.timestamp)}
              </AppText>
              <AppText kind="lead" numberOfLines={3}>
                {marked(getMessageAbstract(item), search.words.trim())}
              </AppText>
            </View>
          )}
        />
      </HeaderDividerOnScroll>
    );
  };

  return (
    <Screen
      scroll={false}
      background="card"
      header={
        <SearchHeader
          autoFocus
          background="background"
          placeholder={`在「${nickname}」的聊天中搜索`}
          value={words}
          onChangeText={setWords}
          onSubmit={start}
        />
      }
    >
      {body()}
    </Screen>
  );
}

/** So much stands before the first find: it must not fall to the end of the lines. */
const LEAD = 20;

/** The words that were looked for stand out. */
function marked(text: string, wanted: string): React.ReactNode {
  const first = text.toLowerCase().indexOf(wanted.toLowerCase());
  const near = first > 2 * LEAD ? `…${text.slice(first - LEAD)}` : text;
  // A pattern in brackets keeps what it splits by, at every second place.
  const parts = near.split(new RegExp(`(${wanted.replace(/[.*+?^${}()|[\]\\]/g, '\\$&')})`, 'gi'));
  return parts.map((part, index) =>
    index % 2 === 1 ? (
      <AppText key={index} kind="lead" strong color="accentText">
        {part}
      </AppText>
    ) : (
      part
    ),
  );
}

const Line = () => <View style={styles.line} />;

function timeOf(seconds: number): string {
  if (!seconds) return '';
  const date = new Date(seconds * 1000);
  return `${monthAndDay(date)} ${timeOfDay(date)}`;
}

const styles = StyleSheet.create({
  before: { alignItems: 'center', gap: space.xl, paddingTop: 60, paddingHorizontal: space.xxxl },
  content: { paddingHorizontal: space.l, paddingVertical: space.xs },
  row: { minHeight: 72, justifyContent: 'center', gap: space.xxs, paddingVertical: space.m },
  time: { fontVariant: ['tabular-nums'] },
  line: { height: 1, backgroundColor: colors.line },
});
