/*
 * Shows the conversation list with its search, its header buttons and the states that replace an
 * empty list. useConversationRows supplies the rows, and changes made here or by a swipe go back
 * to it through change, so the rows have one owner. Typing filters these rows at once, while a
 * search of the chat history starts only when its button is pressed. Both results end up in one
 * list, with the history first. If that list is empty, state() chooses what to show from the
 * sign-in state, the loading phase and the search words.
 */
import { useState } from 'react';
import { FlatList, StyleSheet, View, type ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { AppText } from '../../../components/base/AppText';
import { Spinner } from '../../../components/base/Spinner';
import { Touchable } from '../../../components/base/Touchable';
import { IconButton } from '../../../components/controls/IconButton';
import { SearchField } from '../../../components/controls/SearchField';
import { HeaderLink } from '../../../components/controls/TextLink';
import { Icon } from '../../../components/icons/Icon';
import { ActionSheet } from '../../../components/layers/ActionSheet';
import { PersonRow } from '../../../components/lists/PersonRow';
import { HeaderDividerOnScroll } from '../../../components/page/HeaderDivider';
import { EmptyState, ErrorState, SignedOutState } from '../../../components/page/PageState';
import { PullToRefresh } from '../../../components/page/PullToRefresh';
import { Screen } from '../../../components/page/Screen';
import { ListSkeleton } from '../../../components/page/Skeleton';
import { MIN_TOUCH_SIZE, space } from '../../../components/tokens';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import { useResultCountAnnouncement } from '../../../hooks/useResultCountAnnouncement';
import { presentAlert } from '../../../platform/alerts/alert';
import { createDialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showAlert } from '../../../platform/alerts/dialogs';
import { imService } from '../../../services/chat';
import type { RouteName } from '../../../services/navigation/routes';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { useOptionalAuth } from '../../../services/session/AuthContext';
import { SwipeableConversation } from './SwipeableConversation';
import { useConversationRows, type ConversationItem } from './useConversationRows';
import { useMessageSearch, type FoundMessage } from './useMessageSearch';
import { useOpenConversation } from './useOpenConversation';

/** Lists all conversations: with other users, shops and groups, and the app's notifications. */
export function MessageTab() {
  const navigation = useAppNavigation();
  const { top } = useSafeAreaInsets();
  // Without an auth context, the defaults make the tab behave as it does for a signed-out user.
  const { isLoggedIn = false, isLoading = false, userKey } = useOptionalAuth() ?? {};
  // The key is only turned into a string for a signed-in user. Otherwise a missing key would
  // become the text "undefined" and look like a real one.
  const { phase, rows, refreshing, refresh, retry, change } = useConversationRows(
    isLoggedIn ? String(userKey) : undefined,
  );
  const open = useOpenConversation();
  const [words, setWords] = useState('');
  // The history search works on all rows, not only on those that match the words by name or last
  // message.
  const history = useMessageSearch(rows);
  const [adding, setAdding] = useState(false);
  const { run } = useOneAtATime();

  // Used for comparing only. The words as typed stay in the field.
  const wanted = words.trim().toLowerCase();
  // The line break keeps a match from running from the name into the message: with "ab" and "cd",
  // a search for "bc" finds nothing. Empty words match every row, so the full list is shown
  // without a search.
  const matching = rows.filter(({ username, mess }) => `${username}\n${mess}`.toLowerCase().includes(wanted));
  // Filtering twice moves pinned rows to the top and keeps the order within both parts: A, B
  // (pinned), C, D (pinned) becomes B, D, A, C.
  const shown = [...matching.filter(({ pinned }) => pinned), ...matching.filter(({ pinned }) => !pinned)];
  // For a signed-out user the list is empty whatever the rows hold, which makes state() appear.
  // The two kinds of item are told apart by "snippet" when they are drawn.
  const lines: (ConversationItem | FoundMessage)[] = isLoggedIn ? [...history.found, ...shown] : [];
  useResultCountAnnouncement(wanted, lines.length);

  // A signed-out user is sent to Login whatever the route, which is why the plus button can pass
  // "Login" itself. The cast only satisfies the type of navigate; the given route is the one
  // opened.
  const openIfSignedIn = (route: RouteName) => navigation.navigate(isLoggedIn ? (route as 'Contacts') : 'Login');
  const markAllRead = async () => {
    // This list stays the same during the wait below, even if new messages change the rows, so the
    // results can be matched to it by index.
    const unread = rows.filter((row) => row.unread > 0);
    if (unread.length === 0) return presentAlert('提示', '没有未读消息');
    const origin = { ...createDialogOrigin(), actionName: '清空未读消息' };
    const done = await Promise.all(unread.map(({ id }) => imService.markConversationAsRead(id)));
    // Promise.all keeps the order of its input, so done[index] belongs to unread[index]. With the
    // results true and false, the first row loses its count, the second keeps it, and the alert
    // reports a failure.
    unread.forEach(({ id }, index) => done[index] && change(id, { unread: 0 }));
    const isAllDone = done.every(Boolean);
    showAlert(origin, '提示', isAllDone ? '已清空所有未读消息' : '清空未读消息失败，请稍后重试');
    // After a partial failure the rows are loaded again, so that they don't rest only on the
    // changes made here.
    if (!isAllDone) await refresh();
  };

  // The order of the checks matters. The sign-in state comes first, because there are no
  // conversations to speak of without a user. The phase comes before the search, so that words
  // typed while the list is loading aren't reported as having no match.
  const state = () => {
    if (!isLoggedIn) return isLoading ? <ListSkeleton /> : <SignedOutState title="请先登录" />;
    if (phase === 'loading') return <ListSkeleton label="正在连接消息服务..." />;
    if (phase === 'failed') return <ErrorState message="消息服务暂时连接不上" onRetry={retry} />;
    if (wanted) {
      // Shows the words in the user's own spelling, without the lower case used for comparing.
      const title = `未找到与「${words.trim()}」相关的会话`;
      return <EmptyState drawing="noTalks" title={title} action={{ label: '清空搜索', onPress: () => setWords('') }} />;
    }
    return <EmptyState drawing="tea" title="暂无消息" action={{ label: '去逛逛', onPress: navigation.openFirstTab }} />;
  };

  return (
    <Screen scroll={false} background="card">
      <View style={[styles.header, { paddingTop: top }]}>
        <AppText kind="display" accessibilityRole="header" style={styles.title}>
          消息
        </AppText>
        <View style={styles.actions}>
          <HeaderLink accessibilityRole="button" label="清空未读" onPress={() => void run(markAllRead)} />
          <IconButton name="xtongxunlu" label="通讯录" onPress={() => openIfSignedIn('Contacts')} />
          <IconButton
            name="plus"
            label="更多"
            onPress={() => (isLoggedIn ? setAdding(true) : openIfSignedIn('Login'))}
          />
        </View>
      </View>
      <HeaderDividerOnScroll>
        <FlatList
          data={lines}
          keyExtractor={({ id }) => id}
          keyboardShouldPersistTaps="handled"
          refreshControl={<PullToRefresh refreshing={refreshing} onRefresh={() => void refresh()} />}
          style={styles.list}
          contentContainerStyle={styles.content}
          ListHeaderComponent={
            <View style={styles.search}>
              <View style={styles.field}>
                <SearchField
                  placeholder="搜索商家、订单或消息"
                  value={words}
                  onChangeText={setWords}
                  onClear={history.clear}
                />
              </View>
              {wanted !== '' && isLoggedIn && (
                <Touchable
                  accessibilityLabel="搜索聊天记录"
                  aria-busy={history.searching}
                  disabled={history.searching}
                  style={styles.further}
                  onPress={() => void history.search(words)}
                >
                  {history.searching ? <Spinner /> : <Icon name="xsousuo" size={18} color="accentText" />}
                  <AppText color="accentText">{history.searching ? '正在搜索各会话聊天记录…' : '搜索聊天记录'}</AppText>
                </Touchable>
              )}
            </View>
          }
          ListEmptyComponent={state()}
          renderItem={({ item, index }) =>
            'snippet' in item ? (
              <View style={styles.found}>
                <PersonRow
                  name={item.row.username}
                  note={item.snippet}
                  noteLines={2}
                  picture={item.row.faceUrl}
                  onPress={() => void open(item.row)}
                />
              </View>
            ) : (
              <SwipeableConversation
                row={item}
                isLast={index === lines.length - 1}
                onOpen={() => {
                  // The count disappears at once, without waiting for the conversation to open.
                  change(item.id, { unread: 0 });
                  void open(item);
                }}
                onChange={(changes) => change(item.id, changes)}
              />
            )
          }
        />
      </HeaderDividerOnScroll>
      <ActionSheet
        visible={adding}
        onClose={() => setAdding(false)}
        actions={[
          { label: '扫一扫', onPress: () => openIfSignedIn('ScanCode') },
          { label: '添加好友', onPress: () => openIfSignedIn('AddFriend') },
        ]}
      />
    </Screen>
  );
}

/**
 * The header has a minimum height and may wrap, so it grows if title and buttons don't fit on one
 * line. The list's content grows to the full height, which gives the empty states room to fill.
 */
const styles = StyleSheet.create({
  header: {
    minHeight: 56,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignContent: 'center',
    alignItems: 'center',
    justifyContent: 'flex-end',
    paddingLeft: space.l,
    paddingRight: space.s,
  },
  title: { flexGrow: 1 },
  actions: { flexDirection: 'row', alignItems: 'center' },
  // Browsers would scroll to keep a conversation in place that a new message has moved to the top.
  list: { overflowAnchor: 'none' } as ViewStyle,
  content: { flexGrow: 1 },
  search: { paddingTop: space.xs, paddingHorizontal: space.l, paddingBottom: space.m },
  field: { flexDirection: 'row' },
  further: { height: MIN_TOUCH_SIZE, flexDirection: 'row', alignItems: 'center', gap: space.s },
  found: { paddingHorizontal: space.l },
});
