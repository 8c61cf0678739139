import { Children } from 'react';
import { StyleSheet, Text, type TextStyle } from 'react-native';

const DAY = /(\d{4}-\d\d-\d\d)/;

const hasDay = (words: React.ReactNode) => typeof words === 'string' && DAY.test(words);

/** Browsers may end a line after the "-" of a day. */
export function wholeDays(words: React.ReactNode): React.ReactNode {
  if (!(Array.isArray(words) ? words.some(hasDay) : hasDay(words))) return words;
  return Children.map(words, (part) =>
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
