/*
 * Sorts people into groups by letter and lays them out as one flat list, in which each group is a
 * heading followed by its people. The headings serve twice: their positions make them sticky, and
 * their letters fill the index at the side. A letter chosen there goes through goTo, which scrolls
 * to the heading's position. Everything is worked out again from items at each render, so
 * headings, positions and index agree.
 */
import { use, useEffect, useEffectEvent, useRef } from 'react';
import { StyleSheet, View } from 'react-native';

import { withoutRepeats } from '../../api/core/fields';
import { useResultAnnouncement } from '../../hooks/useResultAnnouncement';
import { VirtualList, type VirtualListProps, type VirtualListRef } from '../../platform/view/VirtualList';
import { compareNames, NO_LETTER, surnameInitialOf } from '../../services/formats/pinyin';
import { AppText } from '../base/AppText';
import { Figure } from '../base/Figure';
import { BelowHeader, IsUnderHeader } from '../page/BelowHeader';
import { colors, space, TOUCH_SIZE } from '../tokens';
import { LetterIndex } from './LetterIndex';

interface Props<T> extends Pick<VirtualListProps<T>, 'ListHeaderComponent' | 'refreshControl' | 'extraData'> {
  items: T[];
  keyOf: (item: T) => string;
  /** By which it is sorted and found. */
  nameOf: (item: T) => string;
  renderItem: (item: T, place: { last: boolean }) => React.ReactElement;
  empty?: React.ReactElement;
  /** What people look for: what is found begins at its top. */
  search?: string;
}

/**
 * A heading or a person. The two are told apart by whether the entry has a letter, so a person's
 * entry must not get a field of that name.
 */
type Entry<T> = { letter: string; count: number } | { item: T; last: boolean };

/** People by the first letter of their names, with an index beside them. */
export function LetteredList<T>({ items, keyOf, nameOf, renderItem, empty, search, ...props }: Props<T>) {
  const list = useRef<VirtualListRef<Entry<T>>>(null);
  // Reads the list when called, so the effect below depends on search alone: new items with the
  // same search leave the scroll position as it is.
  const startAtTop = useEffectEvent((_search?: string) => list.current?.scrollToOffset({ offset: 0 }));
  useEffect(() => startAtTop(search), [search]);
  const people = withoutRepeats(items, keyOf);
  useResultAnnouncement(search ?? '', people.length);
  const entries = byLetter(people, nameOf);
  const letters = entries.flatMap((entry) => ('letter' in entry ? entry.letter : []));
  // Positions count people as well as headings. With two people under A and one under B, the
  // entries are A, person, person, B, person, and the headings stand at 0 and 3.
  const letterPlaces = entries.flatMap((entry, index) => ('letter' in entry ? index : []));
  // The index offers just the letters of these entries, so a heading is found. The jump isn't
  // animated, which lets the list keep up with a finger sliding over several letters.
  const goTo = (letter: string) =>
    void list.current?.scrollToIndex({
      index: entries.findIndex((entry) => 'letter' in entry && entry.letter === letter),
      animated: false,
    });
  return (
    <View style={styles.place}>
      <BelowHeader>
        <VirtualList
          ref={list}
          data={entries}
          keyExtractor={(entry) => ('letter' in entry ? entry.letter : `${keyOf(entry.item)} of list`)}
          getItemType={(entry) => ('letter' in entry ? 'letter' : 'item')}
          renderItem={({ item: entry, target }) =>
            'letter' in entry ? (
              <Letter pinned={target === 'StickyHeader'} {...entry} />
            ) : (
              <View style={styles.item}>{renderItem(entry.item, { last: entry.last })}</View>
            )
          }
          stickyHeaderIndices={letterPlaces}
          showsVerticalScrollIndicator={false}
          keyboardShouldPersistTaps="handled"
          ListEmptyComponent={empty}
          {...props}
        />
      </BelowHeader>
      {letters.length > 0 && <LetterIndex letters={letters} onPress={goTo} />}
    </View>
  );
}

/**
 * Groups first, then sorts the letters, then the people within each letter. Letters are keys of a
 * map and so differ from each other, which is why their comparison needs no case for equal ones.
 */
function byLetter<T>(items: T[], nameOf: (item: T) => string): Entry<T>[] {
  const groups = new Map<string, T[]>();
  for (const item of items) {
    const letter = surnameInitialOf(nameOf(item));
    groups.set(letter, [...(groups.get(letter) ?? []), item]);
  }
  // What has no letter stands behind Z.
  const letters = [...groups.keys()].toSorted(
    (a, b) => Number(a === NO_LETTER) - Number(b === NO_LETTER) || (a < b ? -1 : 1),
  );
  // Here last means last under its letter, not last in the list: a group of three gives a heading
  // with count 3 and rows with last false, false, true. A letter alone in its group has its only
  // row marked last.
  return letters.flatMap((letter): Entry<T>[] => {
    const group = groups.get(letter)!.toSorted((a, b) => compareNames(nameOf(a), nameOf(b)));
    const rows = group.map((item, index) => ({ item, last: index === group.length - 1 }));
    return [{ letter, count: group.length }, ...rows];
  });
}

/**
 * The line appears only on the copy that sticks to the top, and only while the context reports
 * that content is under the header. Headings in their normal place have none.
 */
function Letter({ letter, count, pinned }: { letter: string; count: number; pinned: boolean }) {
  const isUnder = use(IsUnderHeader);
  return (
    <View accessibilityRole="header" style={styles.letter}>
      <Figure size="xs" color="accentText">
        {letter}
      </Figure>
      <AppText kind="caption" color="textFaint">
        ({count})
      </AppText>
      {pinned && isUnder && <View style={styles.line} />}
    </View>
  );
}

const styles = StyleSheet.create({
  place: { flex: 1 },
  item: { paddingLeft: space.l, paddingRight: TOUCH_SIZE },
  // It stays at the top while its people scroll away under it.
  letter: {
    height: 32,
    flexDirection: 'row',
    alignItems: 'baseline',
    gap: 6,
    paddingTop: space.xs,
    paddingLeft: space.l,
    backgroundColor: colors.card,
  },
  // Its people are cut there.
  line: { position: 'absolute', bottom: 0, left: 0, right: 0, height: 1, backgroundColor: colors.line },
});
