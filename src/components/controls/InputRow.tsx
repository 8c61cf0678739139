import { StyleSheet, View, type ViewInstance } from 'react-native';

import type { FormHandle } from '../../hooks/formContainer';
import { useScreenSize } from '../../hooks/useScreenSize';
import { AppText } from '../base/AppText';
import type { InputProps } from '../base/Input';
import { LineInput } from '../base/LineInput';
import { Touchable } from '../base/Touchable';
import { Icon } from '../icons/Icon';
import { colors, space } from '../tokens';

interface RowProps {
  label: string;
  /** A second line below what is typed or chosen. */
  note?: string;
  /** What is wrong with it, which takes the note's place: see `useMarks`. */
  mark?: string;
  /** At the right, such as a `Tag`. */
  end?: React.ReactNode;
}

interface Props extends Omit<InputProps, 'style'>, RowProps {
  form: FormHandle | undefined;
}

/** One line of a form in a `Section`: what it is at the left, what was typed beside it. Alone, use `TextField`. */
export const InputRow = ({ label, note, mark, end, ...props }: Props) => (
  <FormRow label={label} note={note} mark={mark} end={end}>
    <LineInput
      accessibilityLabel={label}
      accessibilityHint={mark}
      place={styles.input}
      style={props.editable === false && styles.fixed}
      {...props}
    />
  </FormRow>
);

interface ChoiceProps extends RowProps {
  value?: string;
  placeholder: string;
  ref?: React.Ref<ViewInstance>;
  /** Opens what it is chosen from. */
  onPress: () => void;
}

/** The same for what is chosen elsewhere. */
export const ChoiceRow = ({ value, placeholder, ref, onPress, ...row }: ChoiceProps) => (
  <Touchable ref={ref} accessibilityLabel={`${row.label}，${value || placeholder}`} feel="background" onPress={onPress}>
    <FormRow end={<Icon name="xyoujiantou" size={18} color="textFaint" />} {...row}>
      <AppText kind="lead" color={value ? 'text' : 'textFaint'} style={styles.choice}>
        {value || placeholder}
      </AppText>
    </FormRow>
  </Touchable>
);

/** The same for anything else, such as `Options`. */
export function FormRow({ label, note, mark, end, children }: RowProps & { children: React.ReactNode }) {
  const { isTight } = useScreenSize();
  return (
    <View>
      <View style={[styles.row, isTight && styles.stacked]}>
        <AppText color="textSoft" style={[styles.label, isTight && styles.ownLine]}>
          {label}
        </AppText>
        {children}
        {end}
      </View>
      {(mark || note) && (
        <AppText kind="small" color={mark ? 'danger' : 'textSoft'} style={[styles.note, isTight && styles.below]}>
          {mark || note}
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
