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
import { useFollowing } from '../../../services/videos/useFollowing';
import { useOwnUuid } from '../useOwnUuid';
import { RelationRow } from './RelationRow';
import { useFriends } from './useFriends';

const PAGE_SIZE = 20;

const FILTERS = [
  { key: 'all', label: '全部', fits: () => true },
  { key: 'mutual', label: '互关', fits: (person: AuthorRelationItem) => readFlag(person.is_mutual_follow) },
  { key: 'following', label: '我关注', fits: (person: AuthorRelationItem) => readFlag(person.is_following) },
  { key: 'followers', label: '关注我', fits: (person: AuthorRelationItem) => readFlag(person.is_following_me) },
] as const;

const keyOf = ({ user_uuid }: AuthorRelationItem) => readText(user_uuid);

/** Who follows an author, or whom they follow, and how each of them stands to the user. */
export function VideoAuthorRelations() {
  const { authorUuid, tab, title, total } = useParams('VideoAuthorRelations');
  const uuid = readText(authorUuid);
  const isFollowing = tab === 'following';
  const [typed, setTyped] = useState('');
  const [keyword, setKeyword] = useState('');
  const [filter, setFilter] = useState<(typeof FILTERS)[number]>(FILTERS[0]);
  const friends = useFriends();
  const people = useRelations(uuid, isFollowing, keyword);

  const following = useFollowing(({ authorUuid: changed, isFollowing: now }) =>
    people.updateRows((person) => (keyOf(person) === changed ? withFollow(person, now) : person)),
  );
  const follow = (person: AuthorRelationItem) =>
    following.follow(keyOf(person), !readFlag(person.is_following), (now) =>
      people.updateRows((each) => (keyOf(each) === keyOf(person) ? withFollow(each, now) : each)),
    );

  const search = () => setKeyword(typed.trim());
  const shown = people.items.filter(filter.fits);
  const isWhole = people.phase === 'ready' && !people.hasNextPage;
  /** Until the end of the list has come, the author's page knows better, as long as nothing is left out. */
  const count = isWhole ? shown.length : filter === FILTERS[0] && !keyword ? readNumber(total) : null;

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
        list={{ ...people, items: shown }}
        keyOf={keyOf}
        gap="line"
        contentContainerStyle={styles.rows}
        // With a filter on, further pages may hold somebody.
        empty={people.hasNextPage && !people.incomplete ? <ListSkeleton /> : <EmptyState title="暂无数据" />}
        renderItem={({ item }) => (
          // On phones the list gives its rows to other people, who must not find them busy.
          <RelationRow
            key={keyOf(item)}
            person={item}
            isFriend={friends.has(keyOf(item))}
            isAsking={following.isBusy(keyOf(item))}
            onFollow={() => void follow(item)}
            onFriend={() => void friends.reload()}
          />
        )}
      />
    </Screen>
  );
}

const withFollow = (person: AuthorRelationItem, isFollowing: boolean): AuthorRelationItem => ({
  ...person,
  is_following: isFollowing,
  is_mutual_follow: isFollowing && readFlag(person.is_following_me),
});

function useRelations(uuid: string, isFollowing: boolean, keyword: string) {
  const isOwn = useOwnUuid() === uuid && isFollowing;
  /** Unfollowed since the list came: the platform lists whoever comes after them that much sooner. */
  const unfollowed = useRef(0);
  useEffect(
    () =>
      appEvents.listen('life:videoAuthorFollowChanged', ({ isFollowing: now }) => {
        if (isOwn && !now) unfollowed.current += 1;
      }),
    [isOwn],
  );

  const fetchPage = (page: number) => {
    const query = { page, page_size: PAGE_SIZE, keyword };
    return isFollowing
      ? apiService.getVideoAuthorFollowing(uuid, query)
      : apiService.getVideoAuthorFollowers(uuid, query);
  };
  const load = async (_question: object, page: number) => {
    if (page === 1) unfollowed.current = 0;
    const rows: AuthorRelationItem[] = [];
    for (let each = Math.max(1, page - Math.ceil(unfollowed.current / PAGE_SIZE)); each < page; each += 1) {
      const earlier = await fetchPage(each);
      if (!earlier.success) return earlier;
      rows.push(...readRows(earlier.data));
    }
    const answer = await fetchPage(page);
    return { ...answer, data: answer.data && [...rows, ...readRows(answer.data)] };
  };
  return usePagedList({ uuid, isFollowing, keyword }, load, { keyOf, pageSize: PAGE_SIZE, loadWhenSignedOut: true });
}

const styles = StyleSheet.create({
  head: { gap: space.m, paddingTop: space.xs, paddingHorizontal: space.l, paddingBottom: space.s },
  line: { flexDirection: 'row', justifyContent: 'space-between', alignItems: 'center' },
  filter: { marginLeft: 'auto' },
  search: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
  rows: { paddingTop: 0 },
});
