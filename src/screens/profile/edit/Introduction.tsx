/*
 * Lets the user write up to 200 characters about themselves, with the count shown below. It keeps
 * no state of its own, so text and lock follow from the props at each render. Given the words in
 * force, it turns read-only, fades the pending text and adds the words in force in a line beneath.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Input, type InputProps } from '../../../components/base/Input';
import { NumberText } from '../../../components/base/NumberText';
import { colors, space, typography } from '../../../components/tokens';

interface Props extends Pick<InputProps, 'form' | 'onChangeText'> {
  value: string;
  /** What others read while staff are looking at the new words, which stand fast until then. */
  inForce?: string;
}

const LONGEST = 200;

export const Introduction = ({ value, inForce, form, onChangeText }: Props) => {
  // An empty string is a value here: for someone who had no introduction before, '' still brings
  // the lock, with （无） as the text in force. Only undefined leaves the input editable.
  const isHeld = inForce !== undefined;
  return (
    <View style={styles.area}>
      <Input
        multiline
        form={form}
        accessibilityLabel="个人简介"
        placeholder="介绍一下自己吧..."
        maxLength={LONGEST}
        editable={!isHeld}
        value={value}
        style={[styles.input, isHeld && styles.held]}
        onChangeText={onChangeText}
      />
      <AppText kind="small" color="textFaint" style={styles.count}>
        <NumberText size="xs" color="textFaint">
          {value.length}
        </NumberText>
        /{LONGEST}
      </AppText>
      {isHeld && (
        <AppText kind="small" color="textSoft">
          当前简介：{inForce || '（无）'}
        </AppText>
      )}
    </View>
  );
};

const styles = StyleSheet.create({
  area: { gap: space.s, paddingVertical: space.m, paddingHorizontal: space.l },
  input: {
    minHeight: 3 * typography.lead.lineHeight,
    lineHeight: typography.lead.lineHeight,
    textAlignVertical: 'top',
  },
  held: { color: colors.textFaint },
  count: { textAlign: 'right' },
});
