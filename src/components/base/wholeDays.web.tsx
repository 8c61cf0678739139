/*
 * Looks for days in a string, or among the direct children of a fragment, and gives each its own
 * unbroken `Text`.
 */
import { Children, Fragment, isValidElement } from 'react';
import { StyleSheet, Text, type TextStyle } from 'react-native';

/**
 * Without the `g` flag, `test` remembers no position between calls, so the same pattern can be
 * reused for every string.
 */
const DAY = /(\d{4}-\d\d-\d\d)/;

const hasDay = (words: React.ReactNode) => typeof words === 'string' && DAY.test(words);

/** Browsers may end a line after the "-" of a day. */
export function wholeDays(words: React.ReactNode): React.ReactNode {
  const isGroup = isValidElement<React.PropsWithChildren>(words) && words.type === Fragment;
  const parts = isGroup ? words.props.children : words;
  if (!(Array.isArray(parts) ? parts.some(hasDay) : hasDay(parts))) return words;
  // Other children, such as elements, pass through. For "2026-12-21" alone, `split` gives an empty
  // string on either side, so the day still has index 1.
  return Children.map(parts, (part) =>
    typeof part === 'string' && DAY.test(part)
      ? part.split(DAY).map((piece, index) =>
          index % 2 === 1 ? (
            <Text key={index} style={styles.day}>
              {piece}
            </Text>
          ) : (
            piece
          ),
        )
      : part,
  );
}

const styles = StyleSheet.create({ day: { whiteSpace: 'nowrap' } as TextStyle });
