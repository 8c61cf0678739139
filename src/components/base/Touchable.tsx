import {
  Pressable,
  StyleSheet,
  type PressableProps,
  type StyleProp,
  type ViewInstance,
  type ViewStyle,
} from 'react-native';

import { useReducedMotion } from '../../hooks/useReducedMotion';
import { colors, MIN_TOUCH_SIZE, type Color } from '../tokens';
import { AriaDisabled } from './AriaDisabled';
import { ExtraTouchArea } from './ExtraTouchArea';

export interface TouchableProps extends Omit<PressableProps, 'style' | 'children'> {
  style?: StyleProp<ViewStyle>;
  children?: React.ReactNode;
  /** Height of the visible button, if it is less than 44 points. The touch area is then enlarged to 44 points. */
  visibleSize?: number;
  /** What the button does while it is pressed: it fades, shrinks a little, or takes this background colour. */
  pressEffect?: 'fade' | 'shrink' | Color;
  /** Added to the accessibility label, such as the name of the product, if several buttons have the same text. */
  labelSuffix?: string;
  /** Whether a button that can stay selected, such as a filter, is selected. Leave it undefined for other buttons. */
  selected?: boolean;
  ref?: React.Ref<ViewInstance>;
}

/**
 * The base of all buttons and other elements that can be pressed. With `aria-busy`, it ignores presses but keeps the
 * focus.
 */
export function Touchable({
  style,
  children,
  visibleSize = MIN_TOUCH_SIZE,
  pressEffect = 'fade',
  selected,
  labelSuffix,
  ...props
}: TouchableProps) {
  const reducesMotion = useReducedMotion();
  const isBusy = props['aria-busy'] === true;
  const touchMargin = Math.max(0, (MIN_TOUCH_SIZE - visibleSize) / 2);
  const pressedStyle =
    pressEffect === 'shrink'
      ? !reducesMotion && styles.shrink
      : pressEffect === 'fade'
        ? styles.fade
        : { backgroundColor: colors[pressEffect] };
  return (
    <Pressable
      accessibilityRole="button"
      hitSlop={touchMargin}
      style={({ pressed }) => [styles.touchable, style, pressed && !isBusy && pressedStyle]}
      {...(selected !== undefined && {
        'aria-pressed': selected,
        accessibilityState: { selected, disabled: props.disabled ?? undefined },
      })}
      {...props}
      {...(labelSuffix && { accessibilityLabel: `${props.accessibilityLabel}，${labelSuffix}` })}
      {...(isBusy && { disabled: false, onPress: undefined, onLongPress: undefined })}
    >
      <ExtraTouchArea margin={touchMargin} />
      {isBusy && <AriaDisabled />}
      {children}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  // Without `userSelect: 'none'`, browsers cancel a press that selects text. Phones ignore the transition and change
  // the style at once.
  touchable: {
    userSelect: 'none',
    transitionProperty: 'background-color, opacity, transform',
    transitionDuration: '80ms',
  } as ViewStyle,
  fade: { opacity: 0.6 },
  shrink: { transform: [{ scale: 0.98 }] },
});
