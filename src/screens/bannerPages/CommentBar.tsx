import { StyleSheet, View } from 'react-native';

import { GrowingInput } from '../../components/base/GrowingInput';
import { Button } from '../../components/controls/Button';
import { colors, MIN_TOUCH_SIZE, radius, space, typography } from '../../components/tokens';
import { useForm } from '../../hooks/useForm';

const EMPTY = { words: '' };

interface Props {
  /** Text of the post. An unsent comment is stored on the phone with this text as its key. */
  postText: string;
  onSend: (words: string) => void;
  onFocus: () => void;
}

/** Input for a comment on a post. A comment that only consists of spaces isn't sent. */
export function CommentBar({ postText, onSend, onFocus }: Props) {
  const { values, field, reset } = useForm({ kind: 'comment', recordId: postText }, EMPTY);
  const { value, onChangeText, form } = field('words');
  const send = () => {
    const words = values.words.trim();
    if (!words) return;
    onSend(words);
    reset();
  };
  return (
    <View style={styles.bar}>
      <GrowingInput
        accessibilityLabel="评论"
        placeholder="说点什么吧～"
        style={styles.field}
        form={form}
        value={value}
        onChangeText={onChangeText}
        onFocus={onFocus}
      />
      <Button kind="ink" size="medium" label="发送" onPress={send} />
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', alignItems: 'flex-end', gap: space.m },
  field: {
    flex: 1,
    minHeight: MIN_TOUCH_SIZE,
    maxHeight: 80,
    paddingVertical: 10,
    paddingHorizontal: space.l,
    borderRadius: radius.xl,
    lineHeight: typography.lead.lineHeight,
    backgroundColor: colors.background,
  },
});
