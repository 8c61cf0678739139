/*
 * Draws a controlled counter that keeps no state of its own: a press reports the value one step
 * away through `onChange`, and the number changes only once the parent passes it back as `value`.
 */
import { StyleSheet, View } from 'react-native';

import { NumberText } from '../base/NumberText';
import { colors, radius } from '../tokens';
import { IconButton } from './IconButton';

interface Props {
  /** Read by screen readers: what is counted, such as "数量" (quantity). */
  label: string;
  /**
   * Shown as given, without clamping: with `min` 1, a value of 0 disables minus, while plus
   * reports 1.
   */
  value: number;
  min?: number;
  /**
   * Without it, plus has no upper limit.
   */
  max?: number;
  onChange: (value: number) => void;
}

/** A number between a minus and a plus button. */
export function Stepper({ label, value, min = 1, max = Infinity, onChange }: Props) {
  return (
    <View role="group" aria-label={label} style={styles.stepper}>
      <IconButton name="minus" label={`减少${label}`} disabled={value <= min} onPress={() => onChange(value - 1)} />
      <NumberText aria-live="polite" style={styles.value}>
        {value}
      </NumberText>
      <IconButton name="plus" label={`增加${label}`} disabled={value >= max} onPress={() => onChange(value + 1)} />
    </View>
  );
}

const styles = StyleSheet.create({
  stepper: {
    alignSelf: 'flex-start',
    flexDirection: 'row',
    alignItems: 'center',
    borderRadius: radius.full,
    backgroundColor: colors.background,
  },
  value: { minWidth: 32, textAlign: 'center' },
});
