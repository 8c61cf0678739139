import { StyleSheet, View } from 'react-native';

import { AppText } from '../base/AppText';
import { Touchable } from '../base/Touchable';
import { Icon } from '../icons/Icon';
import { colors, radius, space } from '../tokens';
import { FieldLabel } from './FieldLabel';
import { FieldNote } from './FieldNote';

interface BoxProps {
  label: string;
  value: string;
  placeholder: string;
  /** A photograph has filled it in, which stays to be seen until it is changed. */
  isRead?: boolean;
  /** Beside another one, where every letter counts. */
  narrow?: boolean;
  onPress: () => void;
}

interface Props extends BoxProps, Pick<React.ComponentProps<typeof FieldLabel>, 'required' | 'note' | 'end'> {
  hint?: string;
  error?: string;
}

/** Looks like the field beside it, but is filled in elsewhere: in a sheet, or on another page. */
export const PickField = ({ required, note, end, hint, error, ...box }: Props) => (
  <View style={styles.field}>
    <FieldLabel label={box.label} required={required} note={note} end={end} />
    <PickBox {...box} />
    <FieldNote hint={hint} error={error} />
  </View>
);

/** The same without its label, where several stand under one. */
export const PickBox = ({ label, value, placeholder, isRead, narrow, onPress }: BoxProps) => (
  <Touchable
    accessibilityLabel={`${label}：${value || placeholder}`}
    feel="sunken"
    style={[styles.box, narrow && styles.narrow, isRead && styles.read]}
    onPress={onPress}
  >
    <AppText kind={value ? 'lead' : 'body'} color={value ? 'text' : 'textFaint'} numberOfLines={2} style={styles.value}>
      {value || placeholder}
    </AppText>
    {isRead ? (
      <Icon name="read" size={18} color="success" strokeWidth={2} />
    ) : (
      !narrow && <Icon name="xyoujiantou" size={18} color="textFaint" />
    )}
  </Touchable>
);

const styles = StyleSheet.create({
  field: { gap: space.s },
  box: {
    minHeight: 52,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    paddingVertical: space.xs,
    paddingHorizontal: space.l,
    borderRadius: radius.m,
    backgroundColor: colors.background,
  },
  narrow: { flex: 1, gap: space.xs, paddingHorizontal: space.m },
  read: { backgroundColor: colors.successSoft },
  value: { flex: 1, fontVariant: ['tabular-nums'] },
});
