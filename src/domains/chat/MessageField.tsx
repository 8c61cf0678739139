import { StyleSheet, View, type TextInputInstance, type TextInputProps } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { GrowingInput } from '../../components/base/GrowingInput';
import { colors, MAX_LONG_TEXT_SCALE, MIN_TOUCH_SIZE, space, typography } from '../../components/tokens';
import { submitOnEnter } from '../../platform/view/enterKey';

interface Props extends Pick<
  TextInputProps,
  'value' | 'onChangeText' | 'onFocus' | 'maxLength' | 'placeholder' | 'editable'
> {
  onSend: () => void;
  ref?: React.Ref<TextInputInstance>;
}

/** From this part of the most characters on, the field counts them. */
const NEARLY_FULL = 0.9;

/** Where a message is written. It grows with the words, up to some lines; more of them scroll inside its edge. */
export function MessageField({ onSend, ref, placeholder = '输入消息...', ...props }: Props) {
  const { value = '', maxLength = Infinity } = props;
  return (
    <View style={styles.box}>
      <GrowingInput
        ref={ref}
        accessibilityLabel="输入消息"
        placeholder={placeholder}
        maxFontSizeMultiplier={MAX_LONG_TEXT_SCALE}
        style={styles.field}
        {...props}
        {...submitOnEnter(onSend)}
      />
      {value.length >= maxLength * NEARLY_FULL && (
        <AppText kind="caption" color="textSoft" style={styles.count}>
          {value.length}/{maxLength}
        </AppText>
      )}
    </View>
  );
}

const MOST_LINES = 5;
const LINE = typography.lead.lineHeight;
const EDGE = 6;
const REST = (MIN_TOUCH_SIZE - LINE) / 2 - EDGE;

const styles = StyleSheet.create({
  box: {
    flex: 1,
    minWidth: 0,
    paddingVertical: EDGE,
    marginRight: space.xs,
    borderRadius: MIN_TOUCH_SIZE / 2,
    backgroundColor: colors.background,
  },
  field: {
    minHeight: LINE + 2 * REST,
    maxHeight: MOST_LINES * LINE + 2 * REST,
    paddingVertical: REST,
    paddingHorizontal: space.l,
    lineHeight: LINE,
    backgroundColor: colors.transparent,
  },
  count: { alignSelf: 'flex-end', paddingRight: space.l, fontVariant: ['tabular-nums'] },
});
