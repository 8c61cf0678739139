import { StyleSheet, View } from 'react-native';

import { Touchable } from '../base/Touchable';
import { Icon } from '../icons/Icon';
import { colors, ignoreForcedColors, radius, space, type Color } from '../tokens';

interface Props {
  checked: boolean;
  onChange: (checked: boolean) => void;
  /** Read by screen readers. It isn't displayed: pass the visible text as `children`. */
  label: string;
  disabled?: boolean;
  /** Colour of the box when it is checked. */
  color?: Color;
  /** Text beside the box. Pressing the text toggles the checkbox, too. */
  children?: React.ReactNode;
}

export function Checkbox({ checked, onChange, label, disabled, color, children }: Props) {
  return (
    <Touchable
      accessibilityRole="checkbox"
      accessibilityLabel={label}
      aria-checked={checked}
      disabled={disabled}
      visibleSize={SIZE}
      style={styles.row}
      onPress={() => onChange(!checked)}
    >
      <CheckboxIndicator checked={checked} disabled={disabled} color={color} />
      {children}
    </Touchable>
  );
}

/** Draws a checkbox that doesn't react to presses, for a row that is pressable as a whole. */
export const CheckboxIndicator = ({
  checked,
  disabled,
  color = 'accent',
}: Pick<Props, 'checked' | 'disabled' | 'color'>) => (
  <View
    style={[
      styles.box,
      disabled && styles.disabled,
      checked && { borderColor: colors[color], backgroundColor: colors[color] },
    ]}
  >
    {checked && <Icon name="check" size={16} color="onAccent" strokeWidth={3} />}
  </View>
);

/** Draws a radio button that doesn't react to presses, for a row that is pressable as a whole. */
export const RadioIndicator = ({ selected, color = 'accent' }: { selected: boolean; color?: Color }) => (
  <View style={[styles.box, styles.round, selected && { borderColor: colors[color], backgroundColor: colors[color] }]}>
    {selected && <Icon name="check" size={14} color="onAccent" strokeWidth={3} />}
  </View>
);

const SIZE = 24;

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  box: {
    ...ignoreForcedColors,
    width: SIZE,
    height: SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.s,
    borderWidth: 2,
    borderColor: colors.textFaint,
  },
  round: { borderRadius: radius.full },
  disabled: { borderColor: colors.lineStrong },
});
