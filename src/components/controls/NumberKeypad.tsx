/*
 * Draws the digits 1 to 9 in three rows, and a last row with 0 and a delete key. It keeps no
 * digits itself: each press goes to the parent through `onDigit` or `onDelete`, and `disabled`
 * blocks all the keys at once.
 */
import { StyleSheet, View } from 'react-native';

import { NumberText } from '../base/NumberText';
import { Touchable } from '../base/Touchable';
import { Icon } from '../icons/Icon';
import { colors, radius, space } from '../tokens';

interface Props {
  onDigit: (digit: string) => void;
  onDelete: () => void;
  disabled?: boolean;
}

/**
 * The 0 is missing here because its row also holds the delete key. The first digit of each row
 * serves as its React key, so it must be unique.
 */
const ROWS = [
  ['1', '2', '3'],
  ['4', '5', '6'],
  ['7', '8', '9'],
];

/** Keypad for passwords. It replaces the phone's keyboard, which might remember what is typed. */
export function NumberKeypad({ onDigit, onDelete, disabled }: Props) {
  const renderDigit = (each: string) => (
    <Touchable
      key={each}
      accessibilityLabel={each}
      disabled={disabled}
      pressEffect="lit"
      style={[styles.key, styles.digit]}
      onPress={() => onDigit(each)}
    >
      <NumberText size="m">{each}</NumberText>
    </Touchable>
  );
  // The empty view in the last row takes a third of the width, which keeps 0 in the middle column,
  // below 8.
  return (
    <View style={styles.keys}>
      {ROWS.map((row) => (
        <View key={row[0]} style={styles.row}>
          {row.map(renderDigit)}
        </View>
      ))}
      <View style={styles.row}>
        <View style={styles.key} />
        {renderDigit('0')}
        <Touchable accessibilityLabel="删除" disabled={disabled} style={styles.key} onPress={onDelete}>
          <Icon name="delete" size={26} color="ink" />
        </Touchable>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  keys: { gap: space.s, padding: space.s, backgroundColor: colors.sunken },
  row: { flexDirection: 'row', gap: space.s },
  key: { flex: 1, height: 52, alignItems: 'center', justifyContent: 'center', borderRadius: radius.m },
  digit: { backgroundColor: colors.card },
});
