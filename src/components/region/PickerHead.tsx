/*
 * Draws a row with a cancel button, a title and a confirm button. It holds no state: the parent
 * keeps the choice, says through `isComplete` whether it can be confirmed, and acts on the two
 * callbacks.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../base/AppText';
import { Touchable, type TouchableProps } from '../base/Touchable';
import { space, TOUCH_SIZE, type Color } from '../tokens';

interface Props {
  title: string;
  /** Something is chosen that can be taken over. */
  isComplete: boolean;
  onCancel: () => void;
  onConfirm: () => void;
}

/** Over columns in which people choose: nothing is taken over before "确定". */
export const PickerHead = ({ title, isComplete, onCancel, onConfirm }: Props) => (
  <View style={styles.head}>
    <HeadButton label="取消" color="textSoft" onPress={onCancel} />
    <AppText kind="title" center accessibilityRole="header" style={styles.title}>
      {title}
    </AppText>
    <HeadButton strong label="确定" color="accentText" disabled={!isComplete} onPress={onConfirm} />
  </View>
);

/**
 * Leaves out `children` because `label` is both the visible text and the accessibility label.
 */
interface HeadButtonProps extends Omit<TouchableProps, 'children'> {
  label: string;
  color: Color;
  strong?: boolean;
}

/**
 * `disabled` is taken out of `props` because it also sets the text colour: while `isComplete` is
 * false, "确定" is `idle`, not `accentText`. Since `props` is spread last, a passed `style` would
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
  head: { height: 56, flexDirection: 'row', alignItems: 'center', paddingHorizontal: space.xs },
  headButton: { height: TOUCH_SIZE, justifyContent: 'center', paddingHorizontal: space.l },
  title: { flex: 1 },
});
