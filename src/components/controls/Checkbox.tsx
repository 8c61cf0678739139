import { StyleSheet, View } from 'react-native';

import { Touchable } from '../base/Touchable';
import { Icon } from '../icons/Icon';
import { colors, ownColors, radius, space, type Color } from '../tokens';

interface Props {
  checked: boolean;
  onChange: (checked: boolean) => void;
  /** What is agreed to, for those who hear the screen. */
  label: string;
  disabled?: boolean;
  /** Of the box when it is ticked. */
  color?: Color;
  /** It has to be ticked before going on. */
  error?: boolean;
  /** Words beside the box that tick it too. */
  children?: React.ReactNode;
}

export function Checkbox({ checked, onChange, label, disabled, error, color, children }: Props) {
  return (
    <Touchable
      accessibilityRole="checkbox"
      accessibilityLabel={label}
      aria-checked={checked}
      disabled={disabled}
      drawnSize={SIZE}
      style={styles.row}
      onPress={() => onChange(!checked)}
    >
      <CheckMark checked={checked} disabled={disabled} error={error} color={color} />
      {children}
    </Touchable>
  );
}

/** Its drawing alone, for a row that is pressed as a whole. */
export const CheckMark = ({
  checked,
  disabled,
  error,
  color = 'accent',
}: Pick<Props, 'checked' | 'disabled' | 'error' | 'color'>) => (
  <View
    style={[
      styles.box,
      error && styles.error,
      disabled && styles.disabled,
      checked && { borderColor: colors[color], backgroundColor: colors[color] },
    ]}
  >
    {checked && <Icon name="check" size={16} color="onAccent" strokeWidth={3} />}
  </View>
);

interface RadioProps extends Pick<Props, 'label' | 'disabled' | 'children'> {
  chosen: boolean;
  onChoose: () => void;
}

/** One of several, of which exactly one is chosen. */
export function Radio({ chosen, onChoose, label, disabled, children }: RadioProps) {
  return (
    <Touchable
      accessibilityRole="radio"
      accessibilityLabel={label}
      aria-checked={chosen}
      disabled={disabled}
      drawnSize={SIZE}
      style={styles.row}
      onPress={onChoose}
    >
      <RadioMark chosen={chosen} disabled={disabled} />
      {children}
    </Touchable>
  );
}

/** Its drawing alone, for a row that is pressed as a whole. */
export const RadioMark = ({ chosen, disabled }: { chosen: boolean; disabled?: boolean }) => (
  <View style={[styles.box, styles.round, disabled && styles.disabled, chosen && styles.checked]}>
    {chosen && <Icon name="check" size={14} color="onAccent" strokeWidth={3} />}
  </View>
);

const SIZE = 24;

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  box: {
    ...ownColors,
    width: SIZE,
    height: SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.s,
    borderWidth: 2,
    borderColor: colors.textFaint,
  },
  round: { borderRadius: radius.full },
  error: { borderColor: colors.danger },
  disabled: { borderColor: colors.lineStrong },
  checked: { borderColor: colors.accent, backgroundColor: colors.accent },
});
