/*
 * Lists the users on one side of an author's follow relations, with a search by nickname and
 * filter chips. The keyword goes to the server and starts a new list, while the filters only pick
 * from the rows already loaded. Follow changes are written into the loaded rows, so the list
 * needn't be fetched again. As unfollowing shortens the user's own list on the server,
 * useRelations counts such changes and reads earlier pages again where users could otherwise be
 * skipped.
 */
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { apiService } from '../../../api/ApiService';
import type { AuthorRelationItem } from '../../../api/base/videoAuthors';
import { readFlag, readNumber, readRows, readText } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { NumberText } from '../../../components/base/NumberText';
import { Chip, ChipRow } from '../../../components/controls/Chip';
import { SearchButton, SearchField } from '../../../components/controls/SearchField';
import { PagedListView } from '../../../components/lists/PagedListView';
import { EmptyState } from '../../../components/page/PageState';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { ListSkeleton } from '../../../components/page/Skeleton';
import { space } from '../../../components/tokens';
import { usePagedList } from '../../../hooks/usePagedList';
import { appEvents } from '../../../services/appEvents';
import { useParams } from '../../../services/navigation/useParams';
import { useFollowActions } from '../../../services/videos/useFollowActions';
import { useOwnUuid } from '../useOwnUuid';
import { FollowRelationRow } from './FollowRelationRow';
import { useFriendLookup } from './useFriendLookup';

const PAGE_SIZE = 20;

/**
 * The server knows nothing of these filters. The entry without a condition must stay first: it is
 * the initial choice, and the count compares the current filter with FILTERS[0] to see whether the
 * author's total applies.
 */
const FILTERS = [
  { key: 'all', label: '全部', matches: () => true },
  { key: 'mutual', label: '互关', matches: (person: AuthorRelationItem) => readFlag(person.is_mutual_follow) },
  { key: 'following', label: '我关注', matches: (person: AuthorRelationItem) => readFlag(person.is_following) },
  { key: 'followers', label: '关注我', matches: (person: AuthorRelationItem) => readFlag(person.is_following_me) },
] as const;

/**
 * The user id identifies a person throughout this screen: in the list, in follow requests and in
 * the friend lookup.
 */
const keyOf = ({ user_uuid }: AuthorRelationItem) => readText(user_uuid);

/** Lists the followers of an author, or the users whom the author follows. */
export function VideoAuthorRelations() {
  const { authorUuid, tab, title, total } = useParams('VideoAuthorRelations');
  const uuid = readText(authorUuid);
  // Any tab other than 'following' shows the followers.
  const isFollowing = tab === 'following';
  // Holds the text while it is being typed. It becomes the keyword only through search(), so that
  // typing doesn't send a request for each letter.
  const [typed, setTyped] = useState('');
  const [keyword, setKeyword] = useState('');
  const [filter, setFilter] = useState<(typeof FILTERS)[number]>(FILTERS[0]);
  const friends = useFriendLookup();
  const relations = useRelations(uuid, isFollowing, keyword);

  // Finds the row by id and leaves the others as they are. An unfollowed user isn't removed from
  // the loaded rows, but disappears from view if the chosen filter requires following.
  const followActions = useFollowActions(({ authorUuid: changed, isFollowing: now }) =>
    relations.updateRows((person) => (keyOf(person) === changed ? withFollowState(person, now) : person)),
  );
  // Asks for the opposite of the row's present state. When the callback runs, the row may have
  // been replaced by a newer object, so it is looked up by its key and not by identity.
  const follow = (person: AuthorRelationItem) =>
    followActions.follow(keyOf(person), !readFlag(person.is_following), (now) =>
      relations.updateRows((each) => (keyOf(each) === keyOf(person) ? withFollowState(each, now) : each)),
    );

  // Input made only of spaces becomes an empty keyword, which lists everybody again.
  const search = () => setKeyword(typed.trim());
  const shown = relations.items.filter(filter.matches);
  // Having no next page isn't enough, since the list must also be in its ready phase before its
  // length can count as final.
  const isComplete = relations.phase === 'ready' && !relations.hasNextPage;
  /**
   * How many users there are, or null if unknown. Until the last page is loaded, this is the total from the author's
   * page, which is only right without a filter or keyword.
   */
  const count = isComplete ? shown.length : filter === FILTERS[0] && !keyword ? readNumber(total) : null;

  // While the count is unknown, the number of matches so far is shown with a plus. If 7 of the
  // first 20 users match the filter and more pages follow, it says "7+". If the last page brings 2
  // more, it says "9". With no count and no match yet, the text is left out.
  return (
    <Screen
      scroll={false}
      background="card"
      header={<ScreenHeader transparent title={readText(title) || (isFollowing ? '关注' : '粉丝')} />}
    >
      <View style={styles.head}>
        <View style={styles.line}>
          {(count !== null || shown.length > 0) && (
            <AppText kind="small" color="textSoft">
              共 <NumberText size="xs">{count ?? `${shown.length}+`}</NumberText> 人
            </AppText>
          )}
          <AppText kind="small" color="textSoft" style={styles.filter}>{`筛选：${filter.label}`}</AppText>
        </View>
        <View style={styles.search}>
          <SearchField
            placeholder="搜索昵称"
            value={typed}
            clearable={typed !== '' || keyword !== ''}
            onChangeText={setTyped}
            onSubmit={search}
            onClear={() => setKeyword('')}
          />
          <SearchButton onPress={search} />
        </View>
        <ChipRow>
          {FILTERS.map((each) => (
            <Chip key={each.key} onCard label={each.label} selected={each === filter} onPress={() => setFilter(each)} />
          ))}
        </ChipRow>
      </View>
      <PagedListView
        list={{ ...relations, items: shown }}
        keyOf={keyOf}
        gap="line"
        contentContainerStyle={styles.rows}
        // With a filter, the next pages may still contain matching users. Show a skeleton until all pages are loaded.
        empty={relations.hasNextPage && !relations.incomplete ? <ListSkeleton /> : <EmptyState title="暂无数据" />}
        renderItem={({ item }) => (
          // On phones, the list reuses its rows. The key resets a row when it shows another user.
          <FollowRelationRow
            key={keyOf(item)}
            person={item}
            isFriend={friends.isFriend(keyOf(item))}
            isFollowPending={followActions.isBusy(keyOf(item))}
            onFollow={() => void follow(item)}
            onFriendAdded={() => void friends.reload()}
          />
        )}
      />
    </Screen>
  );
}

/**
 * The mutual state has to change together with the follow state. Following somebody who already
 * follows the user makes it true, and unfollowing makes it false in any case. The result is a
 * copy, so the old row stays untouched.
 */
const withFollowState = (person: AuthorRelationItem, isFollowing: boolean): AuthorRelationItem => ({
  ...person,
  is_following: isFollowing,
  is_mutual_follow: isFollowing && readFlag(person.is_following_me),
});

/**
 * Loads one of the two lists page by page. It also makes up for the shift that unfollowing causes
 * in the page numbers of the user's own list.
 */
function useRelations(uuid: string, isFollowing: boolean, keyword: string) {
  // True just for the list of users whom the signed-in user follows. That is the list that gets
  // shorter when they unfollow somebody. Followers and other authors' lists keep their length.
  const isOwn = useOwnUuid() === uuid && isFollowing;
  /**
   * How many users were unfollowed since the first page was loaded. The server's list is shorter by now, so some users
   * of the next page have moved to an earlier one.
   */
  const unfollowedCount = useRef(0);
  // The effect returns what listen returns, and React calls it as the cleanup before listening
  // again or when the screen closes.
  useEffect(
    () =>
      appEvents.listen('life:videoAuthorFollowChanged', ({ isFollowing: now }) => {
        // A ref is enough, as nothing on screen depends on the number. The next load reads its
        // current value, even if no render happened in between.
        if (isOwn && !now) unfollowedCount.current += 1;
      }),
    [isOwn],
  );

  const fetchPage = (page: number) => {
    const query = { page, page_size: PAGE_SIZE, keyword };
    return isFollowing
      ? apiService.getVideoAuthorFollowing(uuid, query)
      : apiService.getVideoAuthorFollowers(uuid, query);
  };
  const load = async (_query: object, page: number) => {
    // The first page starts the list afresh from the server's present state, so earlier unfollows
    // no longer shift anything.
    if (page === 1) unfollowedCount.current = 0;
    const rows: AuthorRelationItem[] = [];
    // After 5 unfollows on the first two pages, users 41 to 45 have moved up to places 36 to 40,
    // which is page 2. Loading page 3 then starts at 3 - ceil(5 / 20) = 2 and reads page 2 again
    // before page 3. With 25 unfollows it would start at page 1, and Math.max prevents going below
    // that. With none, the loop is skipped.
    for (let each = Math.max(1, page - Math.ceil(unfollowedCount.current / PAGE_SIZE)); each < page; each += 1) {
      const earlierPage = await fetchPage(each);
      // A failed earlier page fails the whole load. Going on would leave a gap in the list that
      // nobody notices.
      if (!earlierPage.success) return earlierPage;
      rows.push(...readRows(earlierPage.data));
    }
    const response = await fetchPage(page);
    // The status fields are those of the page that was asked for. If it has no data, that is kept,
    // so the earlier rows alone can't pass for a loaded page. The combined rows can repeat users
    // who are already listed, and they carry the same keys.
    return { ...response, data: response.data && [...rows, ...readRows(response.data)] };
  };
  return usePagedList({ uuid, isFollowing, keyword }, load, { keyOf, pageSize: PAGE_SIZE, loadWhenSignedOut: true });
}

/**
 * The automatic margin of "filter" keeps that text on the right when the count is hidden. With a
 * single child, space-between would put it on the left.
 */
const styles = StyleSheet.create({
  head: { gap: space.m, paddingTop: space.xs, paddingHorizontal: space.l, paddingBottom: space.s },
  line: { flexDirection: 'row', justifyContent: 'space-between', alignItems: 'center' },
  filter: { marginLeft: 'auto' },
  search: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
  rows: { paddingTop: 0 },
});
