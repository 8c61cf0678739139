import { StyleSheet, View } from 'react-native';

import { AppText } from '../base/AppText';
import { Touchable } from '../base/Touchable';
import { colors, MIN_TOUCH_SIZE, radius, space } from '../tokens';
import { FieldLabel } from './FieldLabel';
import type { Option } from './Tabs';

interface Props<Key extends string> {
  /** Shown above the options. With `inRow`, only screen readers read it. */
  label: string;
  /** Marks the label with a star. The form itself must check that something is selected. */
  required?: boolean;
  options: readonly Option<Key>[];
  selectedKey?: Key;
  onSelect: (key: Key) => void;
  /** For use in a form row, which already shows the label: the options are only as wide as their text. */
  inRow?: boolean;
}

/** Two or three options of a form, side by side. To switch between views, use `SegmentedControl`. */
export const RadioGroup = <Key extends string>({
  label,
  required,
  options,
  selectedKey,
  onSelect,
  inRow,
}: Props<Key>) => (
  <View style={styles.field}>
    {!inRow && <FieldLabel label={label} required={required} />}
    <View accessibilityRole="radiogroup" aria-label={label} style={styles.options}>
      {options.map((option) => {
        const isChosen = option.key === selectedKey;
        return (
          <Touchable
            key={option.key}
            accessibilityRole="radio"
            accessibilityLabel={option.label}
            aria-checked={isChosen}
            pressEffect={isChosen ? 'lit' : 'sunken'}
            style={[styles.option, inRow ? styles.pill : styles.box, isChosen && styles.chosen]}
            onPress={() => onSelect(option.key)}
          >
            <AppText strong={isChosen} color={isChosen || !inRow ? 'text' : 'textSoft'} numberOfLines={1}>
              {option.label}
            </AppText>
          </Touchable>
        );
      })}
    </View>
  </View>
);

const styles = StyleSheet.create({
  field: { gap: space.s },
  options: { flexDirection: 'row', gap: space.s },
  option: { alignItems: 'center', justifyContent: 'center', backgroundColor: colors.background },
  box: { flex: 1, height: 52, paddingHorizontal: space.s, borderRadius: radius.m },
  pill: { minWidth: 72, height: MIN_TOUCH_SIZE, paddingHorizontal: space.xl, borderRadius: radius.full },
  chosen: { backgroundColor: colors.lit },
});
