import {
  StyleSheet,
  useWindowDimensions,
  View,
  type TextInputInstance,
  type TextInputProps,
  type TextStyle,
} from 'react-native';

import { AppText } from '../../components/base/AppText';
import { GrowingInput } from '../../components/base/GrowingInput';
import { colors, MAX_LONG_TEXT_SCALE, MIN_TOUCH_SIZE, space, typography } from '../../components/tokens';
import { getSubmitOnEnterProps } from '../../platform/view/enterKey';

interface Props extends Pick<
  TextInputProps,
  'value' | 'onChangeText' | 'onFocus' | 'maxLength' | 'placeholder' | 'editable'
> {
  onSend: () => void;
  ref?: React.Ref<TextInputInstance>;
}

/** From this share of `maxLength` on, the field shows how many characters were typed. */
const COUNTER_FROM = 0.9;

/** Text field for a chat message. It grows with the text up to five lines, and scrolls after that. */
export function MessageField({ onSend, ref, placeholder = '输入消息...', ...props }: Props) {
  const { value = '', maxLength = Infinity } = props;
  const { fontScale } = useWindowDimensions();
  const oneLine = LINE_HEIGHT * Math.min(fontScale, MAX_LONG_TEXT_SCALE) + 2 * INNER_PADDING;
  return (
    <View style={styles.box}>
      <GrowingInput
        ref={ref}
        accessibilityLabel="输入消息"
        placeholder={placeholder}
        maxFontSizeMultiplier={MAX_LONG_TEXT_SCALE}
        style={[styles.field, !value && [styles.empty, { maxHeight: oneLine }]]}
        {...props}
        {...getSubmitOnEnterProps(onSend)}
      />
      {value.length >= maxLength * COUNTER_FROM && (
        <AppText kind="caption" color="textSoft" style={styles.count}>
          {value.length}/{maxLength}
        </AppText>
      )}
    </View>
  );
}

const MAX_LINES = 5;
const LINE_HEIGHT = typography.lead.lineHeight;
const OUTER_PADDING = 6;
const INNER_PADDING = (MIN_TOUCH_SIZE - LINE_HEIGHT) / 2 - OUTER_PADDING;

const styles = StyleSheet.create({
  box: {
    flex: 1,
    minWidth: 0,
    paddingVertical: OUTER_PADDING,
    marginRight: space.xs,
    borderRadius: MIN_TOUCH_SIZE / 2,
    backgroundColor: colors.background,
  },
  field: {
    minHeight: LINE_HEIGHT + 2 * INNER_PADDING,
    maxHeight: MAX_LINES * LINE_HEIGHT + 2 * INNER_PADDING,
    paddingVertical: INNER_PADDING,
    paddingHorizontal: space.l,
    lineHeight: LINE_HEIGHT,
    backgroundColor: colors.transparent,
  },
  /** Keeps a long placeholder on one line, so that the field doesn't shrink with the first letter. */
  empty: { overflow: 'hidden', whiteSpace: 'nowrap' } as TextStyle,
  count: { alignSelf: 'flex-end', paddingRight: space.l, fontVariant: ['tabular-nums'] },
});
