import {
  Pressable,
  StyleSheet,
  type PressableProps,
  type StyleProp,
  type ViewInstance,
  type ViewStyle,
} from 'react-native';

import { useReducedMotion } from '../../hooks/useReducedMotion';
import { colors, TOUCH_SIZE, type Color } from '../tokens';
import { Resting } from './Resting';
import { TouchRoom } from './TouchRoom';

export interface TouchableProps extends Omit<PressableProps, 'style' | 'children'> {
  style?: StyleProp<ViewStyle>;
  children?: React.ReactNode;
  /** The drawn size, when it is smaller than a finger: the touch area grows to 44 points around it. */
  drawnSize?: number;
  /** How it answers the finger: words fade, a card shrinks a little, a row or button takes another ground. */
  feel?: 'fade' | 'shrink' | Color;
  /** Of several with the same words, which this is: for those who hear the screen. */
  about?: string;
  /** For one of several that stays chosen, or not. Browsers know a button that stays pressed, phones a selected one. */
  chosen?: boolean;
  ref?: React.Ref<ViewInstance>;
}

/** Anything that is pressed: it answers the finger at once. While it is busy it takes no press, but keeps the focus. */
export function Touchable({
  style,
  children,
  drawnSize = TOUCH_SIZE,
  feel = 'fade',
  chosen,
  about,
  ...props
}: TouchableProps) {
  const still = useReducedMotion();
  const busy = props['aria-busy'] === true;
  const around = Math.max(0, (TOUCH_SIZE - drawnSize) / 2);
  const answer =
    feel === 'shrink' ? !still && styles.shrink : feel === 'fade' ? styles.fade : { backgroundColor: colors[feel] };
  return (
    <Pressable
      accessibilityRole="button"
      hitSlop={around}
      style={({ pressed }) => [styles.touchable, style, pressed && !busy && answer]}
      {...(chosen !== undefined && {
        'aria-pressed': chosen,
        accessibilityState: { selected: chosen, disabled: props.disabled ?? undefined },
      })}
      {...props}
      {...(about && { accessibilityLabel: `${props.accessibilityLabel}，${about}` })}
      {...(busy && { disabled: false, onPress: undefined, onLongPress: undefined })}
    >
      <TouchRoom around={around} />
      {busy && <Resting />}
      {children}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  // Browsers take a press for lost when it selects words. The transition is theirs, too: phones change at once.
  touchable: {
    userSelect: 'none',
    transitionProperty: 'background-color, opacity, transform',
    transitionDuration: '80ms',
  } as ViewStyle,
  fade: { opacity: 0.6 },
  shrink: { transform: [{ scale: 0.98 }] },
});
