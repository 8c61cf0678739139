import { StyleSheet, View } from 'react-native';

import { useFormHandle, type FormHandle } from '../../hooks/formContainer';
import type { FieldError } from '../../hooks/useFieldErrors';
import { AppText } from '../base/AppText';
import { space } from '../tokens';
import { FieldLabel } from './FieldLabel';
import { FieldNote } from './FieldNote';

export interface FrameProps extends React.ComponentProps<typeof FieldLabel>, Partial<FieldError> {
  /** Under the label. */
  hint?: string;
  /** Below the field, until something is wrong. */
  below?: string;
  form?: FormHandle;
}

/** A field that is not typed into: between its label and what is wrong with it stands whatever fills it in. */
export function FieldFrame({
  hint,
  below,
  mark,
  ref,
  form,
  children,
  ...label
}: FrameProps & { children: React.ReactNode }) {
  useFormHandle(form);
  return (
    <View ref={ref} style={styles.field}>
      <FieldLabel {...label} />
      {hint && (
        <AppText kind="small" color="textSoft">
          {hint}
        </AppText>
      )}
      {children}
      <FieldNote mark={mark} hint={below} />
    </View>
  );
}

const styles = StyleSheet.create({ field: { gap: space.s } });
