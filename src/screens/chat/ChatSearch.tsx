/*
 * Searches the newest messages of one chat and lists those that contain the words. Typing only
 * changes `words`; submitting copies them into `search`, which is the input of `useLatestResult`.
 * `body` then chooses what to show from the session, the search and its result. The highlighting
 * uses the words in `search` and not those in the field, so it still fits the listed messages
 * while the user types something new.
 */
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
import { formatMonthAndDay, formatTimeOfDay } from '../../services/formats/clock';
import { useParams } from '../../services/navigation/useParams';
import { useAuth } from '../../services/session/AuthContext';

/** The search only covers the newest messages of the chat. */
const MAX_MESSAGES = 200;

export function ChatSearch() {
  const { userId = '', nickname = '好友' } = useParams('ChatSearch');
  const { isLoggedIn, isLoading } = useAuth();
  const [words, setWords] = useState('');
  // `number` goes up with each submit, so that searching for the same words again counts as a new
  // search. It is 0 for the announcement until the first submit.
  const [search, setSearch] = useState<{ userId: string; words: string; number: number }>();

  const { data: found, isLoading: loading } = useLatestResult(search, async (query) => {
    const wanted = query.words.trim().toLowerCase();
    // Blank words or a missing user give an empty result without a login or a request. The user
    // then sees the empty state and not an error.
    if (!wanted || !query.userId) return { messages: [], failed: false };
    // The history is only read after the login to the chat service. If that doesn't succeed, the
    // result is marked as failed, so that the user can retry and isn't told that nothing matches.
    if (!(await checkAndLoginIM())) return { messages: [], failed: true };
    const { messages, failed } = await imService.getC2CHistoryPage(query.userId, MAX_MESSAGES);
    // The search looks at the same abstract that the list displays, so the match can be
    // highlighted in the row.
    const matching = messages.filter((message) => getMessageAbstract(message).toLowerCase().includes(wanted));
    // If reading failed but some messages still match, they are shown. The error only appears when
    // there is nothing to list.
    return { messages: matching, failed: failed && matching.length === 0 };
  });
  // This is also the retry of the error state. It takes the words that are in the field at that
  // moment, even if they were changed after the failed search.
  const start = () => setSearch({ userId, words, number: (search?.number ?? 0) + 1 });
  useResultCountAnnouncement(search?.number ?? 0, loading ? undefined : found?.messages.length);

  const body = () => {
    // While the session is still loading, the user isn't treated as signed out.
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
          ItemSeparatorComponent={Divider}
          renderItem={({ item }) => (
            <View style={styles.row}>
              <AppText kind="small" color="textFaint" style={styles.time}>
                {formatMessageTime(item.timestamp)}
              </AppText>
              <AppText kind="lead" numberOfLines={3}>
                {highlightMatches(getMessageAbstract(item), search.words.trim())}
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
          // A long name is cut off instead of making the field higher.
          numberOfLines={1}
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

/** Number of characters to show before the first match. Longer text is cut there, so that the match stays visible. */
const TEXT_BEFORE_MATCH = 20;

/**
 * `wanted` must not be empty, because an empty pattern would split the text into single
 * characters. The list keeps to this, since a blank search returns no messages.
 */
function highlightMatches(text: string, wanted: string): React.ReactNode {
  const first = text.toLowerCase().indexOf(wanted.toLowerCase());
  // A match at index 50 cuts off the first 30 characters, so it follows the ellipsis and 20
  // characters. A match at index 40 or less leaves the text whole, because cutting would save
  // little.
  const near = first > 2 * TEXT_BEFORE_MATCH ? `…${text.slice(first - TEXT_BEFORE_MATCH)}` : text;
  // With a pattern in brackets, `split` also returns the matches, at the odd indexes.
  const parts = near.split(new RegExp(`(${wanted.replace(/[.*+?^${}()|[\]\\]/g, '\\$&')})`, 'gi'));
  // "Say hi, Hi!" with "hi" gives "Say ", "hi", ", ", "Hi" and "!". A match at the very start has
  // an empty part before it, so matches stay at the odd indexes.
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

const Divider = () => <View style={styles.line} />;

/**
 * Takes seconds, while `Date` needs milliseconds. A timestamp of 0 gives an empty text instead of
 * a day in 1970.
 */
function formatMessageTime(seconds: number): string {
  if (!seconds) return '';
  const date = new Date(seconds * 1000);
  return `${formatMonthAndDay(date)} ${formatTimeOfDay(date)}`;
}

const styles = StyleSheet.create({
  before: { alignItems: 'center', gap: space.xl, paddingTop: 60, paddingHorizontal: space.xxxl },
  content: { paddingHorizontal: space.l, paddingVertical: space.xs },
  row: { minHeight: 72, justifyContent: 'center', gap: space.xxs, paddingVertical: space.m },
  time: { fontVariant: ['tabular-nums'] },
  line: { height: 1, backgroundColor: colors.line },
});
