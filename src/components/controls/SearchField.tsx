import { useRef, useState } from 'react';
import { StyleSheet, View, type TextInputInstance, type TextInputProps } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useScreenSize } from '../../hooks/useScreenSize';
import { backToField, keepFocus } from '../../platform/view/keepFocus';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { ASKING_SIZE } from '../base/Input';
import { LineInput } from '../base/LineInput';
import { Icon } from '../icons/Icon';
import { colors, radius, space, TOUCH_SIZE, type Color } from '../tokens';
import { Button, type ButtonProps } from './Button';
import { IconButton } from './IconButton';

interface Props extends Pick<TextInputProps, 'placeholder' | 'autoFocus' | 'inputMode'> {
  value: string;
  onChangeText: (text: string) => void;
  /** By the keyboard's search key. */
  onSubmit?: () => void;
  /** The cross also ends what was searched for. */
  onClear?: () => void;
  /** Whether there is something to clear: the text, unless told otherwise. */
  clearable?: boolean;
  /** Without the glass, where a button beside it says what it is for. */
  bare?: boolean;
  /** `card` on the paper of a page, `background` on white. */
  ground?: Color;
}

/** Where one types what to look for. */
export function SearchField({
  value,
  onChangeText,
  onSubmit,
  onClear,
  clearable = value !== '',
  placeholder,
  bare,
  ground = 'background',
  ...props
}: Props) {
  const { isNarrow } = useScreenSize();
  const [focused, setFocused] = useState(false);
  const input = useRef<TextInputInstance>(null);
  const clear = () => {
    onChangeText('');
    onClear?.();
    backToField(input);
  };
  return (
    <View style={[styles.box, { backgroundColor: colors[ground] }, focused && styles.focused]}>
      {!bare && !isNarrow && <Icon name="xsousuo" size={20} color="textFaint" />}
      <LineInput
        ref={input}
        role="searchbox"
        accessibilityLabel={placeholder}
        placeholder={placeholder}
        returnKeyType="search"
        autoCapitalize="none"
        autoCorrect={false}
        value={value}
        place={styles.line}
        style={!value && !focused && styles.waiting}
        onChangeText={onChangeText}
        onSubmitEditing={onSubmit}
        onFocus={() => setFocused(true)}
        onBlur={() => setFocused(false)}
        {...props}
      />
      {clearable && (
        <View {...keepFocus}>
          <IconButton name="clear" size={20} color="textFaint" label="清空" onPress={clear} />
        </View>
      )}
    </View>
  );
}

/** Looks for what stands in the field beside it. Its words end where the page's or the card's do. */
export const SearchButton = ({ style, ...props }: Omit<ButtonProps, 'label' | 'kind' | 'size'>) => (
  <Button label="搜索" kind="quiet" size="medium" style={[styles.submit, style]} {...props} />
);

/** The head of a page whose only matter is the search. */
export function SearchHeader({ onSubmit, ...field }: Props & { onSubmit: () => void }) {
  const { top } = useSafeAreaInsets();
  const { goBack } = useAppNavigation();
  const { isTight } = useScreenSize();
  return (
    <View style={[styles.header, isTight && styles.wraps, { paddingTop: top + space.xs }]}>
      <IconButton name="xfanhui" size={26} label="返回" onPress={goBack} />
      <SearchField ground="card" onSubmit={onSubmit} {...field} />
      <SearchButton onPress={onSubmit} />
    </View>
  );
}

/** Always there, so that nothing moves when it takes a colour. */
const LINE = 2;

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
    minHeight: TOUCH_SIZE,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    paddingLeft: space.l - LINE,
    borderRadius: radius.full,
    borderWidth: LINE,
    borderColor: colors.transparent,
  },
  focused: { borderColor: colors.accent },
  /** What is only asked for stands back, and finds room in half a line. See `ASKING_SIZE`. */
  waiting: { fontSize: ASKING_SIZE },
  line: { marginRight: space.s },
  submit: { marginRight: -space.m, paddingHorizontal: space.m },
});
