/*
 * Filters people by the search words and shows them in an alphabetical list that can be pulled to
 * refresh. The search, the order and the row all take the name from `rowOf`, so they can't
 * disagree about it.
 */
import { AlphabeticalList } from '../../../components/lists/AlphabeticalList';
import { PersonRow } from '../../../components/lists/PersonRow';
import { LoadedContent } from '../../../components/page/LoadedContent';
import { PullToRefresh } from '../../../components/page/PullToRefresh';
import { ListSkeleton } from '../../../components/page/Skeleton';
import type { ScreenData } from '../../../hooks/useScreenData';
import type { Friend } from '../../../services/people/chatContacts';
import { usePull } from './usePull';

interface Props {
  people: ScreenData<Friend[]>;
  /** What is searched for, in the name that is shown or the id. */
  words: string;
  /**
   * Called several times for a person, in the filter, for the order and for the row, so it should
   * be cheap and have no side effects.
   */
  rowOf: (person: Friend) => React.ComponentProps<typeof PersonRow>;
  empty: React.ReactElement;
  /** In its place, when the search found nobody. */
  nobodyFound: React.ReactElement;
}

/** People by the first letter of their names. */
export function People({ people, words, rowOf, empty, nobodyFound }: Props) {
  const pull = usePull(people.reload);
  const wanted = words.toLowerCase();
  // Upper and lower case are treated alike, so 'LI' finds the name 'Lin' as well as an id that
  // contains 'li'. Spaces alone match everybody.
  const isWanted = (person: Friend) =>
    words.trim() === '' || [rowOf(person).name, person.userId].some((text) => text.toLowerCase().includes(wanted));
  return (
    <LoadedContent screenData={people} skeleton={<ListSkeleton />}>
      {(all) => (
        <AlphabeticalList
          items={all.filter(isWanted)}
          searchText={words}
          keyOf={({ userId }) => userId}
          nameOf={(person) => rowOf(person).name}
          renderItem={(person, { isLast }) => <PersonRow isLast={isLast} {...rowOf(person)} />}
          refreshControl={<PullToRefresh {...pull} />}
          empty={words === '' ? empty : nobodyFound}
        />
      )}
    </LoadedContent>
  );
}
