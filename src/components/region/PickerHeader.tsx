/*
 * Draws a row of fixed height with a cancel button, a centred title and a confirm button. It holds
 * no state: the caller owns the selection and tells through `isComplete` whether the confirm
 * button can be pressed. The title takes the width that the two buttons leave.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../base/AppText';
import { Touchable, type TouchableProps } from '../base/Touchable';
import { MIN_TOUCH_SIZE, space, type Color } from '../tokens';

interface Props {
  title: string;
  /** Whether the user has selected enough to confirm. */
  isComplete: boolean;
  onCancel: () => void;
  onConfirm: () => void;
}

/** The header of a picker, with buttons to cancel and to confirm. The selection only counts after 确定 (confirm). */
export const PickerHeader = ({ title, isComplete, onCancel, onConfirm }: Props) => (
  <View style={styles.header}>
    <HeadButton label="取消" color="textSoft" onPress={onCancel} />
    <AppText kind="title" center accessibilityRole="header" style={styles.title}>
      {title}
    </AppText>
    <HeadButton strong label="确定" color="accentText" disabled={!isComplete} onPress={onConfirm} />
  </View>
);

interface HeadButtonProps extends Omit<TouchableProps, 'children'> {
  label: string;
  color: Color;
  strong?: boolean;
}

/**
 * `disabled` is taken out of the props because it is needed twice: for `Touchable` and to replace
 * the given colour with `idle`. The other props are spread last, so a `style` passed in would
 * replace `headButton`.
 */
const HeadButton = ({ label, color, strong, disabled, ...props }: HeadButtonProps) => (
  <Touchable accessibilityLabel={label} disabled={disabled} style={styles.headButton} {...props}>
    <AppText strong={strong} color={disabled ? 'idle' : color}>
      {label}
    </AppText>
  </Touchable>
);

const styles = StyleSheet.create({
  header: { height: 56, flexDirection: 'row', alignItems: 'center', paddingHorizontal: space.xs },
  headButton: { height: MIN_TOUCH_SIZE, justifyContent: 'center', paddingHorizontal: space.l },
  title: { flex: 1 },
});
