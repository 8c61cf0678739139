import { StyleSheet } from 'react-native';

import { AppText } from '../base/AppText';
import { Touchable } from '../base/Touchable';
import { Icon } from '../icons/Icon';
import { colors, radius, space } from '../tokens';
import { FieldFrame, type FrameProps } from './FieldFrame';

interface BoxProps {
  label: string;
  value: string;
  placeholder: string;
  /** A photograph has filled it in, which stays to be seen until it is changed. */
  isRead?: boolean;
  /** Beside another one, where every letter counts: without a sign. */
  narrow?: boolean;
  /** Something is wrong with it, which is said below. */
  isWrong?: boolean;
  onPress: () => void;
}

interface Props extends Omit<BoxProps, 'isWrong' | 'narrow'>, Omit<FrameProps, 'below'> {}

/** Looks like the field beside it, but is filled in elsewhere: in a sheet, or on another page. */
export const PickField = ({ value, placeholder, isRead, onPress, hint, ...frame }: Props) => (
  <FieldFrame {...frame} below={hint}>
    <PickBox {...{ value, placeholder, isRead, onPress }} label={frame.label} isWrong={Boolean(frame.mark)} />
  </FieldFrame>
);

/** The same without its label, where several stand under one. */
export const PickBox = ({ label, value, placeholder, isRead, narrow, isWrong, onPress }: BoxProps) => (
  <Touchable
    accessibilityLabel={`${label}：${value || placeholder}`}
    feel="sunken"
    style={[styles.box, narrow && styles.narrow, isRead && styles.read, isWrong && styles.wrong]}
    onPress={onPress}
  >
    <AppText kind={value ? 'lead' : 'body'} color={value ? 'text' : 'textFaint'} numberOfLines={2} style={styles.value}>
      {value || placeholder}
    </AppText>
    {!narrow &&
      (isRead ? (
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
