/*
 * A required form field that offers the types of company as chips and passes the key of the
 * pressed one to the caller, which has to store it.
 */
import { StyleSheet, View } from 'react-native';

import { Chip } from '../../../../components/controls/Chip';
import { FieldFrame, type FieldFrameProps } from '../../../../components/controls/FieldFrame';
import { space } from '../../../../components/tokens';
import { SUBJECT_TYPES } from './subjectTypes';

interface Props extends Omit<FieldFrameProps, 'label'> {
  /**
   * Compared with the keys of the chips, not with their labels. No chip is selected if none has
   * this key.
   */
  value: string;
  onChange: (type: string) => void;
}

export const SubjectTypeField = ({ value, onChange, ...frame }: Props) => (
  <FieldFrame required label="主体类型" {...frame}>
    <View style={styles.chips}>
      {SUBJECT_TYPES.map(({ key, label }) => (
        <Chip key={key} label={label} selected={key === value} onPress={() => onChange(key)} />
      ))}
    </View>
  </FieldFrame>
);

const styles = StyleSheet.create({ chips: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s } });
