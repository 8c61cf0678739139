import { StyleSheet } from 'react-native';

import { AppText } from '../base/AppText';
import { Touchable } from '../base/Touchable';
import { Icon } from '../icons/Icon';
import { colors, radius, space } from '../tokens';
import { FieldFrame, type FieldFrameProps } from './FieldFrame';

interface BoxProps {
  label: string;
  value: string;
  placeholder: string;
  /** The value was recognised in a photo: the field stays green until the user changes it. */
  isFromPhoto?: boolean;
  /** Leaves out the icon, so that two boxes fit side by side. */
  narrow?: boolean;
  /** Draws the box in red. The error message must be shown elsewhere. */
  isInvalid?: boolean;
  onPress: () => void;
}

interface Props extends Omit<BoxProps, 'isInvalid' | 'narrow'>, Omit<FieldFrameProps, 'hintBelow'> {}

/** Looks like a text field, but a press opens a sheet or another page to choose the value. */
export const PickerField = ({ value, placeholder, isFromPhoto, onPress, hint, ...frame }: Props) => (
  <FieldFrame {...frame} hintBelow={hint}>
    <PickerBox
      {...{ value, placeholder, isFromPhoto, onPress }}
      label={frame.label}
      isInvalid={Boolean(frame.formError)}
    />
  </FieldFrame>
);

/** The box of a `PickerField` without its label. Use it if several boxes share one label. */
export const PickerBox = ({ label, value, placeholder, isFromPhoto, narrow, isInvalid, onPress }: BoxProps) => (
  <Touchable
    accessibilityLabel={`${label}：${value || placeholder}`}
    pressEffect="sunken"
    style={[styles.box, narrow && styles.narrow, isFromPhoto && styles.read, isInvalid && styles.wrong]}
    onPress={onPress}
  >
    <AppText kind={value ? 'lead' : 'body'} color={value ? 'text' : 'textFaint'} numberOfLines={2} style={styles.value}>
      {value || placeholder}
    </AppText>
    {!narrow &&
      (isFromPhoto ? (
        <Icon name="read" size={18} color="success" strokeWidth={2} />
      ) : (
        <Icon name="xyoujiantou" size={18} color="textFaint" />
      ))}
  </Touchable>
);

const styles = StyleSheet.create({
  box: {
    minHeight: 52,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    paddingVertical: space.s,
    paddingHorizontal: space.l,
    borderRadius: radius.m,
    backgroundColor: colors.background,
  },
  narrow: { paddingHorizontal: space.m },
  read: { backgroundColor: colors.successSoft },
  wrong: { borderWidth: 2, borderColor: colors.danger, backgroundColor: colors.dangerSoft },
  value: { flex: 1, fontVariant: ['tabular-nums'] },
});
