/*
 * Draws the required choice of subject type as a wrapping row of chips, one for each entry of
 * SUBJECT_TYPES. It keeps no state: the chosen key comes in as value and a press hands the new key
 * to onChange, so a chip looks selected once the parent passes that key back.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../../components/base/AppText';
import { Chip } from '../../../../components/controls/Chip';
import { FieldLabel } from '../../../../components/controls/FieldLabel';
import { space } from '../../../../components/tokens';
import { SUBJECT_TYPES } from './subjectTypes';

interface Props {
  /**
   * A key such as SUBJECT_TYPE_ENTERPRISE, not its label. An empty or unknown string leaves all
   * chips unselected.
   */
  value: string;
  onChange: (type: string) => void;
  /** Above the choices, and below them. */
  hint?: string;
  note?: string;
}

export const SubjectTypeField = ({ value, onChange, hint, note }: Props) => (
  <View style={styles.field}>
    <FieldLabel required label="主体类型" />
    {hint && (
      <AppText kind="small" color="textSoft">
        {hint}
      </AppText>
    )}
    <View style={styles.chips}>
      {SUBJECT_TYPES.map(({ key, label }) => (
        <Chip key={key} label={label} selected={key === value} onPress={() => onChange(key)} />
      ))}
    </View>
    {note && (
      <AppText kind="small" color="textSoft">
        {note}
      </AppText>
    )}
  </View>
);

const styles = StyleSheet.create({
  field: { gap: space.s },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
});
