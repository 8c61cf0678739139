import { StyleSheet, View } from 'react-native';

import { Touchable } from '../base/Touchable';
import { Icon } from '../icons/Icon';
import { colors, radius } from '../tokens';

interface Props {
  checked: boolean;
  onChange: (checked: boolean) => void;
  /** What is agreed to, for those who hear the screen. */
  label: string;
  /** Words beside the box that tick it too. */
  children?: React.ReactNode;
}

export function Checkbox({ checked, onChange, label, children }: Props) {
  return (
    <Touchable
      accessibilityRole="checkbox"
      accessibilityLabel={label}
      aria-checked={checked}
      drawnSize={20}
      style={styles.row}
      onPress={() => onChange(!checked)}
    >
      <View style={[styles.box, checked && styles.checked]}>
        {checked && <Icon name="check" size={14} color="onAccent" strokeWidth={3} />}
      </View>
      {children}
    </Touchable>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  box: {
    width: 20,
    height: 20,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.full,
    borderWidth: 1.5,
    borderColor: colors.textFaint,
  },
  checked: { borderColor: colors.accent, backgroundColor: colors.accent },
});
