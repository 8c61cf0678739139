import { StyleSheet, View } from 'react-native';

import { Figure } from '../base/Figure';
import { colors, radius } from '../tokens';
import { IconButton } from './IconButton';

interface Props {
  /** What is counted, for those who hear the screen. */
  label: string;
  value: number;
  least?: number;
  /** Without it there is no end. */
  greatest?: number;
  onChange: (value: number) => void;
}

/** How many, by ones. */
export function Stepper({ label, value, least = 1, greatest = Infinity, onChange }: Props) {
  return (
    <View role="group" aria-label={label} style={styles.stepper}>
      <IconButton name="minus" label={`减少${label}`} disabled={value <= least} onPress={() => onChange(value - 1)} />
      <Figure aria-live="polite" style={styles.value}>
        {value}
      </Figure>
      <IconButton name="plus" label={`增加${label}`} disabled={value >= greatest} onPress={() => onChange(value + 1)} />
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
