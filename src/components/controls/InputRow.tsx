import { StyleSheet, View, type ViewInstance } from 'react-native';

import type { FormHandle } from '../../hooks/formContainer';
import { useScreenSize } from '../../hooks/useScreenSize';
import { AppText } from '../base/AppText';
import type { InputProps } from '../base/Input';
import { SingleLineInput } from '../base/SingleLineInput';
import { Touchable } from '../base/Touchable';
import { Icon } from '../icons/Icon';
import { colors, space } from '../tokens';

interface RowProps {
  label: string;
  /** Shown below the row, unless there is an error. */
  note?: string;
  /** Error that the form has found in this field, see `useFieldErrors`. */
  formError?: string;
  /** Shown at the right end, such as a `Tag`. */
  endContent?: React.ReactNode;
}

interface Props extends Omit<InputProps, 'style'>, RowProps {
  form: FormHandle | undefined;
}

/** Text field in a row, with its label at the left, for forms in a `Section`. Elsewhere, use `TextField`. */
export const InputRow = ({ label, note, formError, endContent, ...props }: Props) => (
  <FormRow label={label} note={note} formError={formError} endContent={endContent}>
    <SingleLineInput
      accessibilityLabel={label}
      accessibilityHint={formError}
      containerStyle={styles.input}
      style={props.editable === false && styles.fixed}
      {...props}
    />
  </FormRow>
);

interface PickerRowProps extends RowProps {
  value?: string;
  placeholder: string;
  ref?: React.Ref<ViewInstance>;
  onPress: () => void;
}

/** Form row that shows a value. Pressing it opens the sheet or page in which the value is chosen. */
export const PickerRow = ({ value, placeholder, ref, onPress, ...row }: PickerRowProps) => (
  <Touchable
    ref={ref}
    accessibilityLabel={`${row.label}，${value || placeholder}`}
    pressEffect="background"
    onPress={onPress}
  >
    <FormRow endContent={<Icon name="xyoujiantou" size={18} color="textFaint" />} {...row}>
      <AppText kind="lead" color={value ? 'text' : 'textFaint'} style={styles.choice}>
        {value || placeholder}
      </AppText>
    </FormRow>
  </Touchable>
);

/** Form row with a label at the left and any field beside it, such as a `RadioGroup`. */
export function FormRow({ label, note, formError, endContent, children }: RowProps & { children: React.ReactNode }) {
  const { isVeryNarrow } = useScreenSize();
  return (
    <View>
      <View style={[styles.row, isVeryNarrow && styles.stacked]}>
        <AppText color="textSoft" style={[styles.label, isVeryNarrow && styles.ownLine]}>
          {label}
        </AppText>
        {children}
        {endContent}
      </View>
      {(formError || note) && (
        <AppText
          kind="small"
          color={formError ? 'danger' : 'textSoft'}
          style={[styles.note, isVeryNarrow && styles.below]}
        >
          {formError || note}
        </AppText>
      )}
    </View>
  );
}

const LABEL_WIDTH = 80;

const styles = StyleSheet.create({
  row: { minHeight: 60, flexDirection: 'row', alignItems: 'center', gap: space.m, paddingHorizontal: space.l },
  label: { width: LABEL_WIDTH },
  stacked: { flexWrap: 'wrap', rowGap: 0, paddingVertical: space.s },
  ownLine: { width: '100%' },
  below: { paddingLeft: space.l },
  input: { minHeight: 32 },
  fixed: { color: colors.textFaint },
  choice: { flex: 1, fontVariant: ['tabular-nums'] },
  note: {
    marginTop: -space.s,
    paddingLeft: space.l + LABEL_WIDTH + space.m,
    paddingRight: space.l,
    paddingBottom: space.m,
  },
});
