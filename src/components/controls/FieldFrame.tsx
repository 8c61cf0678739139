import { StyleSheet, View } from 'react-native';

import { useRegisterForm, type FormHandle } from '../../hooks/formContainer';
import type { FieldErrorProps } from '../../hooks/useFieldErrors';
import { AppText } from '../base/AppText';
import { space } from '../tokens';
import { FieldLabel } from './FieldLabel';
import { FieldMessage } from './FieldMessage';

export interface FieldFrameProps extends React.ComponentProps<typeof FieldLabel>, Partial<FieldErrorProps> {
  /** Shown between the label and the field. */
  hint?: string;
  /** Shown below the field, unless there is an error. */
  hintBelow?: string;
  form?: FormHandle;
}

/** Draws label, hints and error around a field that isn't typed into, such as a photo upload. */
export function FieldFrame({
  hint,
  hintBelow,
  formError,
  ref,
  form,
  children,
  ...label
}: FieldFrameProps & { children: React.ReactNode }) {
  useRegisterForm(form);
  return (
    <View ref={ref} style={styles.field}>
      <FieldLabel {...label} />
      {hint && (
        <AppText kind="small" color="textSoft">
          {hint}
        </AppText>
      )}
      {children}
      <FieldMessage formError={formError} hint={hintBelow} />
    </View>
  );
}

const styles = StyleSheet.create({ field: { gap: space.s } });
