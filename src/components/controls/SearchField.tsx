import { useRef, useState } from 'react';
import { StyleSheet, View, type TextInputInstance, type TextInputProps } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useScreenSize } from '../../hooks/useScreenSize';
import { keepFocusProps, refocusForKeyboardUser } from '../../platform/view/keepFocus';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { PLACEHOLDER_FONT_SIZE } from '../base/Input';
import { SingleLineInput } from '../base/SingleLineInput';
import { Icon } from '../icons/Icon';
import { colors, MIN_TOUCH_SIZE, radius, space, type Color } from '../tokens';
import { Button, type ButtonProps } from './Button';
import { IconButton } from './IconButton';

interface Props extends Pick<TextInputProps, 'placeholder' | 'numberOfLines' | 'autoFocus' | 'inputMode'> {
  value: string;
  onChangeText: (text: string) => void;
  /** Called when the user presses the search key of the keyboard. */
  onSubmit?: () => void;
  /** Called after the user has emptied the field with the cross. Use it to remove the search results, too. */
  onClear?: () => void;
  /** Focuses the field after the user has emptied it with the cross. Set it if the page is then empty, too. */
  focusesAfterClear?: boolean;
  /** Whether the cross is shown. By default, it appears as soon as there is text. */
  clearable?: boolean;
  /** Leaves out the magnifying glass, for instance if there is a search button beside the field. */
  hidesIcon?: boolean;
  /** Use `card` (white) on the page's background, and `background` (grey) on a white card. */
  background?: Color;
}

export function SearchField({
  value,
  onChangeText,
  onSubmit,
  onClear,
  focusesAfterClear,
  clearable = value !== '',
  placeholder,
  hidesIcon,
  background = 'background',
  ...props
}: Props) {
  const { isNarrow } = useScreenSize();
  const [focused, setFocused] = useState(false);
  const input = useRef<TextInputInstance>(null);
  const clear = () => {
    onChangeText('');
    onClear?.();
    if (focusesAfterClear) input.current?.focus();
    else refocusForKeyboardUser(input);
  };
  return (
    <View style={[styles.box, { backgroundColor: colors[background] }, focused && styles.focused]}>
      {!hidesIcon && !isNarrow && <Icon name="xsousuo" size={20} color="textFaint" />}
      <SingleLineInput
        ref={input}
        role="searchbox"
        accessibilityLabel={placeholder}
        placeholder={placeholder}
        returnKeyType="search"
        autoCapitalize="none"
        autoCorrect={false}
        value={value}
        containerStyle={styles.line}
        style={!value && !focused && styles.waiting}
        onChangeText={onChangeText}
        onSubmitEditing={onSubmit}
        onFocus={() => setFocused(true)}
        onBlur={() => setFocused(false)}
        {...props}
      />
      {clearable && (
        <View style={styles.clear} {...keepFocusProps}>
          <IconButton name="clear" size={20} color="textFaint" label="清空" onPress={clear} />
        </View>
      )}
    </View>
  );
}

/** Text button "搜索" (search) beside a search field. Negative margins align its text with the edge of the content. */
export const SearchButton = ({ style, ...props }: Omit<ButtonProps, 'label' | 'kind' | 'size'>) => (
  <Button label="搜索" kind="quiet" size="medium" style={[styles.submit, style]} {...props} />
);

/** Page header with a back button and a search field, for pages that only search. */
export function SearchHeader({ onSubmit, ...field }: Props & { onSubmit: () => void }) {
  const { top } = useSafeAreaInsets();
  const { goBack } = useAppNavigation();
  const { isVeryNarrow } = useScreenSize();
  return (
    <View style={[styles.header, isVeryNarrow && styles.wraps, { paddingTop: top + space.xs }]}>
      <IconButton name="xfanhui" size={26} label="返回" onPress={goBack} />
      <SearchField background="card" onSubmit={onSubmit} {...field} />
      <SearchButton onPress={onSubmit} />
    </View>
  );
}

/** The border is always drawn, so that the layout doesn't shift when it gets a colour. */
const BORDER_WIDTH = 2;

const styles = StyleSheet.create({
  wraps: { flexWrap: 'wrap', justifyContent: 'flex-end' },
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingLeft: space.xs,
    paddingRight: space.l,
    paddingBottom: space.s,
  },
  box: {
    flex: 1,
    minWidth: 112,
    minHeight: MIN_TOUCH_SIZE,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    paddingLeft: space.l - BORDER_WIDTH,
    borderRadius: radius.full,
    borderWidth: BORDER_WIDTH,
    borderColor: colors.transparent,
  },
  focused: { borderColor: colors.accent },
  /** Smaller font for the placeholder, which often has little room. See `PLACEHOLDER_FONT_SIZE`. */
  waiting: { fontSize: PLACEHOLDER_FONT_SIZE },
  line: { marginRight: space.s },
  // The button reaches over the border, so that the field doesn't grow when the button appears.
  clear: { marginVertical: -BORDER_WIDTH },
  submit: { marginRight: -space.m, paddingHorizontal: space.m },
});
