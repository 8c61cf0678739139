/*
 * Filters loaded users by a search text and hands the matches to an alphabetical list. The
 * caller's rowOf supplies the name for searching and sorting as well as the props of the drawn
 * row, so all three agree on what a person is called.
 */
import { AlphabeticalList } from '../../../components/lists/AlphabeticalList';
import { PersonRow } from '../../../components/lists/PersonRow';
import { LoadableContent } from '../../../components/page/LoadableContent';
import { PullToRefresh } from '../../../components/page/PullToRefresh';
import { ListSkeleton } from '../../../components/page/Skeleton';
import type { ScreenData } from '../../../hooks/useScreenData';
import type { Friend } from '../../../services/people/chatContacts';
import { usePullToRefresh } from './usePullToRefresh';

interface Props {
  users: ScreenData<Friend[]>;
  /** Shows only users whose displayed name, remark or id contains this text. */
  searchText: string;
  /**
   * Called several times for one person, so it should be cheap and give the same name each time.
   * Its props are spread after isLast and would override it.
   */
  rowOf: (person: Friend) => React.ComponentProps<typeof PersonRow>;
  empty: React.ReactElement;
  /** Shown instead of `empty` if the search has found nobody. */
  emptySearch: React.ReactElement;
}

/** Lists users by the first letter of their names. */
export function UserList({ users, searchText, rowOf, empty, emptySearch }: Props) {
  const pull = usePullToRefresh(users.reload);
  const wanted = searchText.toLowerCase();
  // Text made only of blanks keeps everybody. Otherwise case is ignored on both sides: "AN" finds
  // the name "Anna" and also an id that contains "an".
  const isWanted = (person: Friend) =>
    searchText.trim() === '' ||
    [rowOf(person).name, person.remark, person.userId].some((text) => text.toLowerCase().includes(wanted));
  return (
    <LoadableContent screenData={users} skeleton={<ListSkeleton />}>
      {(all) => (
        <AlphabeticalList
          items={all.filter(isWanted)}
          searchText={searchText}
          keyOf={({ userId }) => userId}
          nameOf={(person) => rowOf(person).name}
          renderItem={(person, { isLast }) => <PersonRow isLast={isLast} {...rowOf(person)} />}
          refreshControl={<PullToRefresh {...pull} />}
          empty={searchText === '' ? empty : emptySearch}
        />
      )}
    </LoadableContent>
  );
}
