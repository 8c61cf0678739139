import { StyleSheet, View } from 'react-native';

import { AppText } from '../base/AppText';
import { Touchable } from '../base/Touchable';
import { colors, radius, space, TOUCH_SIZE } from '../tokens';
import { FieldLabel } from './FieldLabel';
import type { Choice } from './Tabs';

interface Props<Key extends string> {
  /** What is chosen, for a field of a form; in a row that says so already, it is only heard. */
  label: string;
  /** Marks the label with a star. */
  required?: boolean;
  options: readonly Choice<Key>[];
  chosen?: Key;
  onChoose: (key: Key) => void;
  /** In a row: no wider than the words, and without the label above. */
  inRow?: boolean;
}

/** Two or three answers of a form, all in sight. To switch between views, use `Segments`. */
export const Options = <Key extends string>({ label, required, options, chosen, onChoose, inRow }: Props<Key>) => (
  <View style={styles.field}>
    {!inRow && <FieldLabel label={label} required={required} />}
    <View accessibilityRole="radiogroup" aria-label={label} style={styles.options}>
      {options.map((option) => {
        const isChosen = option.key === chosen;
        return (
          <Touchable
            key={option.key}
            accessibilityRole="radio"
            accessibilityLabel={option.label}
            aria-checked={isChosen}
            feel={isChosen ? 'lit' : 'sunken'}
            style={[styles.option, inRow ? styles.pill : styles.box, isChosen && styles.chosen]}
            onPress={() => onChoose(option.key)}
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
  pill: { minWidth: 72, height: TOUCH_SIZE, paddingHorizontal: space.xl, borderRadius: radius.full },
  chosen: { backgroundColor: colors.lit },
});
