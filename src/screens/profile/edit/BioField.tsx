/*
 * Edits the user's bio in a multiline input with a character counter below it. The parent owns the
 * text: an edit goes out through `onChangeText` and comes back as `value`, from which the counter
 * is worked out. While a new bio awaits approval, the input is locked and greyed, and the
 * published one is shown underneath.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Input, type InputProps } from '../../../components/base/Input';
import { NumberText } from '../../../components/base/NumberText';
import { colors, space, typography } from '../../../components/tokens';

interface Props extends Pick<InputProps, 'form' | 'onChangeText'> {
  value: string;
  /** The text that other users see while staff are reviewing a new one. If it is set, the field is locked. */
  publishedBio?: string;
}

const MAX_BIO_LENGTH = 200;

export const BioField = ({ value, publishedBio, form, onChangeText }: Props) => {
  // Compares with undefined because an empty published bio counts, too: '' still locks the field
  // and shows （无）, whereas a truthiness test would leave it editable.
  const isInReview = publishedBio !== undefined;
  return (
    <View style={styles.area}>
      <Input
        multiline
        form={form}
        accessibilityLabel="个人简介"
        placeholder="介绍一下自己吧..."
        maxLength={MAX_BIO_LENGTH}
        editable={!isInReview}
        value={value}
        style={[styles.input, isInReview && styles.inReview]}
        onChangeText={onChangeText}
      />
      <AppText kind="small" color="textFaint" style={styles.count}>
        <NumberText size="xs" color="textFaint">
          {value.length}
        </NumberText>
        /{MAX_BIO_LENGTH}
      </AppText>
      {isInReview && (
        <AppText kind="small" color="textSoft">
          当前简介：{publishedBio || '（无）'}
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
  inReview: { color: colors.textFaint },
  count: { textAlign: 'right' },
});
