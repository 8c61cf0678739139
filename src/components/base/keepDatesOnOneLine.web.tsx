/*
 * Wraps each date found in a string, or in the direct children of a fragment, in a `Text` that
 * does not wrap.
 */
import { Children, Fragment, isValidElement } from 'react';
import { StyleSheet, Text, type TextStyle } from 'react-native';

/**
 * The capturing group makes `split` keep the dates, at odd indexes: "a 2026-12-21 b" gives "a ",
 * "2026-12-21" and " b".
 */
const DATE = /(\d{4}-\d\d-\d\d)/;

const hasDate = (text: React.ReactNode) => typeof text === 'string' && DATE.test(text);

/** Keeps a date such as 2026-12-21 on one line, since browsers may break a line after its hyphens. */
export function keepDatesOnOneLine(text: React.ReactNode): React.ReactNode {
  const isGroup = isValidElement<React.PropsWithChildren>(text) && text.type === Fragment;
  const parts = isGroup ? text.props.children : text;
  // Text without a date is returned as it came. Dates inside nested elements are not searched.
  if (!(Array.isArray(parts) ? parts.some(hasDate) : hasDate(parts))) return text;
  return Children.map(parts, (part) =>
    typeof part === 'string' && DATE.test(part)
      ? part.split(DATE).map((piece, index) =>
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
