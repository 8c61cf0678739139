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
  /** Words beside the box that tick it too. */
  children?: React.ReactNode;
}

export function Checkbox({ checked, onChange, label, disabled, color, children }: Props) {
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
      <CheckMark checked={checked} disabled={disabled} color={color} />
      {children}
    </Touchable>
  );
}

/** Its drawing alone, for a row that is pressed as a whole. */
export const CheckMark = ({ checked, disabled, color = 'accent' }: Pick<Props, 'checked' | 'disabled' | 'color'>) => (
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

/** The same for one of several, of which exactly one is chosen. */
export const RadioMark = ({ chosen, color = 'accent' }: { chosen: boolean; color?: Color }) => (
  <View style={[styles.box, styles.round, chosen && { borderColor: colors[color], backgroundColor: colors[color] }]}>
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
  disabled: { borderColor: colors.lineStrong },
});
