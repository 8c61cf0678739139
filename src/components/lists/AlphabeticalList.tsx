/*
 * Turns an unsorted array of people into one flat array of letter headers and rows, and shows it
 * in a virtual list with sticky headers. The header positions, the letters of the alphabet index
 * and the target of a jump are all derived from that same array, so they stay in step with each
 * other. Pressing a letter in the index looks up its header there and scrolls to it without
 * animation.
 */
import { use, useEffect, useEffectEvent, useRef } from 'react';
import { StyleSheet, View } from 'react-native';

import { uniqueBy } from '../../api/core/fields';
import { useResultCountAnnouncement } from '../../hooks/useResultCountAnnouncement';
import { VirtualList, type VirtualListProps, type VirtualListRef } from '../../platform/view/VirtualList';
import { compareNames, getSurnameInitial, NO_LETTER } from '../../services/formats/pinyin';
import { AppText } from '../base/AppText';
import { NumberText } from '../base/NumberText';
import { HeaderDividerOnScroll, IsScrolledContext } from '../page/HeaderDivider';
import { colors, MIN_TOUCH_SIZE, space } from '../tokens';
import { AlphabetIndex } from './AlphabetIndex';

interface Props<T> extends Pick<VirtualListProps<T>, 'ListHeaderComponent' | 'refreshControl' | 'extraData'> {
  items: T[];
  /**
   * Identifies a person: it is used to drop duplicates and to build the row's key in the list.
   */
  keyOf: (item: T) => string;
  /** Returns the name by which the item is sorted and grouped. */
  nameOf: (item: T) => string;
  /**
   * `isLast` refers to the last row of a letter group, not of the whole list.
   */
  renderItem: (item: T, place: { isLast: boolean }) => React.ReactElement;
  empty?: React.ReactElement;
  /**
   * The user's search. While there is one, the alphabet is hidden. When the search changes, the list scrolls back to the
   * top.
   */
  searchText?: string;
}

/**
 * A header or a row. The code tells them apart by checking for the property `letter`, so a row
 * must not get a property of that name at this level.
 */
type Entry<T> = { letter: string; count: number } | { item: T; isLast: boolean };

/** A list of people, grouped by the first letter of their names, with the alphabet on the right. */
export function AlphabeticalList<T>({ items, keyOf, nameOf, renderItem, empty, searchText, ...props }: Props<T>) {
  const list = useRef<VirtualListRef<Entry<T>>>(null);
  // The parameter isn't read. It lets the effect below use `searchText`, its only dependency, so
  // that a mere change of `items` doesn't move the list.
  const startAtTop = useEffectEvent((_search?: string) => list.current?.scrollToOffset({ offset: 0 }));
  useEffect(() => startAtTop(searchText), [searchText]);
  const people = uniqueBy(items, keyOf);
  // Counts people, not entries, which also contain the letter headers.
  useResultCountAnnouncement(searchText ?? '', people.length);
  const entries = groupByLetter(people, nameOf);
  const letters = entries.flatMap((entry) => ('letter' in entry ? entry.letter : []));
  // Positions of the headers within `entries`, as the list needs them to make the headers sticky.
  const letterIndexes = entries.flatMap((entry, index) => ('letter' in entry ? index : []));
  // The alphabet gets its letters from `entries`, so the search for a header finds one for each
  // letter that can be pressed.
  const scrollToLetter = (letter: string) =>
    void list.current?.scrollToIndex({
      index: entries.findIndex((entry) => 'letter' in entry && entry.letter === letter),
      animated: false,
    });
  return (
    <View style={styles.place}>
      <HeaderDividerOnScroll>
        <VirtualList
          ref={list}
          data={entries}
          keyExtractor={(entry) => ('letter' in entry ? entry.letter : `${keyOf(entry.item)} of list`)}
          getItemType={(entry) => ('letter' in entry ? 'letter' : 'item')}
          renderItem={({ item: entry, target }) =>
            'letter' in entry ? (
              <LetterHeader pinned={target === 'StickyHeader'} {...entry} />
            ) : (
              <View style={styles.item}>{renderItem(entry.item, { isLast: entry.isLast })}</View>
            )
          }
          stickyHeaderIndices={letterIndexes}
          showsVerticalScrollIndicator={false}
          keyboardShouldPersistTaps="handled"
          ListEmptyComponent={empty}
          {...props}
        />
      </HeaderDividerOnScroll>
      {!searchText && letters.length > 0 && <AlphabetIndex letters={letters} onPress={scrollToLetter} />}
    </View>
  );
}

/**
 * Returns each group as its header followed by its sorted rows. For people with the letters W, L
 * and L, the result is header L with count 2, two rows, header W with count 1, one row; the
 * headers are at indexes 0 and 3. An empty array gives no entries, so the list shows `empty`.
 */
function groupByLetter<T>(items: T[], nameOf: (item: T) => string): Entry<T>[] {
  const groups = new Map<string, T[]>();
  for (const item of items) {
    const letter = getSurnameInitial(nameOf(item));
    groups.set(letter, [...(groups.get(letter) ?? []), item]);
  }
  // Names without a letter come after Z.
  const letters = [...groups.keys()].toSorted(
    (a, b) => Number(a === NO_LETTER) - Number(b === NO_LETTER) || (a < b ? -1 : 1),
  );
  return letters.flatMap((letter): Entry<T>[] => {
    // The letter comes from the keys of `groups`, so its group exists and has at least one item.
    const group = groups.get(letter)!.toSorted((a, b) => compareNames(nameOf(a), nameOf(b)));
    const rows = group.map((item, index) => ({ item, isLast: index === group.length - 1 }));
    return [{ letter, count: group.length }, ...rows];
  });
}

/**
 * The list renders a separate copy of a header for the sticky position. Only that copy draws the
 * line, and only after scrolling, when rows can lie beneath it.
 */
function LetterHeader({ letter, count, pinned }: { letter: string; count: number; pinned: boolean }) {
  const isScrolled = use(IsScrolledContext);
  return (
    <View accessibilityRole="header" style={styles.letter}>
      <NumberText size="xs" color="accentText">
        {letter}
      </NumberText>
      <AppText kind="caption" color="textFaint">
        ({count})
      </AppText>
      {pinned && isScrolled && <View style={styles.line} />}
    </View>
  );
}

const styles = StyleSheet.create({
  place: { flex: 1 },
  item: { paddingLeft: space.l, paddingRight: MIN_TOUCH_SIZE },
  // The background hides the rows that scroll away below a sticky letter.
  letter: {
    height: 32,
    flexDirection: 'row',
    alignItems: 'baseline',
    gap: 6,
    paddingTop: space.xs,
    paddingLeft: space.l,
    backgroundColor: colors.card,
  },
  // Separates the sticky letter from the rows that scroll away below it.
  line: { position: 'absolute', bottom: 0, left: 0, right: 0, height: 1, backgroundColor: colors.line },
});
