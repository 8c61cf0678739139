import { StyleSheet, View } from 'react-native';

import { AppText } from '../base/AppText';
import { Touchable } from '../base/Touchable';
import { Icon } from '../icons/Icon';
import { colors, radius, space } from '../tokens';
import { FieldLabel } from './FieldLabel';
import { FieldNote } from './FieldNote';

interface Props {
  label: string;
  /** Marks the label with a star. */
  required?: boolean;
  /** Behind the label, such as "选填". */
  note?: string;
  value: string;
  placeholder: string;
  hint?: string;
  onPress: () => void;
}

/** Looks like the field beside it, but is filled in elsewhere: in a sheet, or on another page. */
export const PickField = ({ label, required, note, value, placeholder, hint, onPress }: Props) => (
  <View style={styles.field}>
    <FieldLabel label={label} required={required} note={note} />
    <Touchable
      accessibilityLabel={`${label}：${value || placeholder}`}
      feel="sunken"
      style={styles.box}
      onPress={onPress}
    >
      <AppText
        kind={value ? 'lead' : 'body'}
        color={value ? 'text' : 'textFaint'}
        numberOfLines={2}
        style={styles.value}
      >
        {value || placeholder}
      </AppText>
      <Icon name="xyoujiantou" size={18} color="textFaint" />
    </Touchable>
    <FieldNote hint={hint} />
  </View>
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
  value: { flex: 1 },
});
