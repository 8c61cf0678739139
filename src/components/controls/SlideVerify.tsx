import { useContext, useImperativeHandle, useRef, useState } from 'react';
import { Animated, Easing, StyleSheet, View, type GestureResponderEvent, type ViewInstance } from 'react-native';

import { useScreenSize } from '../../hooks/useScreenSize';
import { vibrate } from '../../platform/device/vibrate';
import { useArrowKeys } from '../../platform/view/useArrowKeys';
import { Icon } from '../icons/Icon';
import { IsLayerClosingContext } from '../layers/layerSlot';
import { colors, ignoreForcedColors, radius, space, typography } from '../tokens';

interface SlideVerifyHandle {
  /** Moves the thumb back to the start. Call it if the step after the check has failed: the user can then try again. */
  reset: () => void;
}

interface Props {
  /** Called when the thumb has reached the right end. */
  onVerifySuccess: () => void;
  /** Called when the user has released the thumb too early. */
  onVerifyFail?: () => void;
  text?: string;
  successText?: string;
  backgroundColor?: string;
  trackColor?: string;
  thumbColor?: string;
  textColor?: string;
  disabled?: boolean;
  ref?: React.Ref<SlideVerifyHandle>;
}

const THUMB_SIZE = 40;
/** Releasing the thumb this close to the end counts as success. */
const END_TOLERANCE = 8;
/** Arrow keys and screen readers can't drag the thumb: they move it in this number of steps. */
const STEPS = 10;
/** Duration of the animation if the End key moves the thumb all the way. */
const FULL_GLIDE_MS = 800;
const SPRING = { tension: 300, friction: 20, useNativeDriver: false };

/**
 * Slider that the user must drag to the right end, for instance before an SMS code is sent. The check sends nothing to
 * the server.
 */
export function SlideVerify({ disabled: isDisabledByCaller = false, ...props }: Props) {
  // Disable the slider as soon as its dialog is closing: the user has cancelled the check.
  const disabled = useContext(IsLayerClosingContext) || isDisabledByCaller;
  const [verified, setVerified] = useState(false);
  const [resetCount, setResetCount] = useState(0);
  const [wasDisabled, setWasDisabled] = useState(disabled);
  if (disabled !== wasDisabled) {
    setWasDisabled(disabled);
    // Reset the slider. After a success, wait until it is enabled again: the success must stay visible while the dialog
    // closes.
    if (!disabled || !verified) {
      setResetCount(resetCount + 1);
      setVerified(false);
    }
  }
  return <Slider key={resetCount} disabled={disabled} verified={verified} setVerified={setVerified} {...props} />;
}

function Slider({
  onVerifySuccess,
  onVerifyFail,
  text = '请按住滑块，拖动到最右边',
  successText = '验证成功',
  backgroundColor = colors.sunken,
  trackColor = colors.lit,
  thumbColor = colors.card,
  textColor = colors.textSoft,
  disabled,
  verified,
  setVerified,
  ref,
}: Props & { verified: boolean; setVerified: (verified: boolean) => void }) {
  const { width: screenWidth, textScale } = useScreenSize();
  const [trackWidth, setTrackWidth] = useState(screenWidth - 80);
  const [position] = useState(() => new Animated.Value(0));
  const [scale] = useState(() => new Animated.Value(1));
  const [promptOpacity] = useState(() => new Animated.Value(1));
  /**
   * True as soon as the user has succeeded: dragging the thumb again during its last animation would report the success
   * twice.
   */
  const hasSucceeded = useRef(false);
  const grabStart = useRef({ pageX: 0, base: 0 });
  /** Number of steps by which arrow keys or a screen reader have moved the thumb. */
  const [steps, setSteps] = useState(0);
  const maxOffset = trackWidth - THUMB_SIZE;
  /** With a large font size on the phone, the text would be cut off: make it only as large as fits beside the thumb. */
  const fontSize = Math.min(typography.body.fontSize, (maxOffset - space.l) / text.length / textScale);

  const reset = () => {
    hasSucceeded.current = false;
    setVerified(false);
    setSteps(0);
    position.setValue(0);
    scale.setValue(1);
    promptOpacity.setValue(1);
  };
  useImperativeHandle(ref, () => ({ reset }));

  /**
   * Moves the thumb. `onEnd` isn't called if the animation is interrupted, for instance because the user has closed the
   * dialog.
   */
  const glide = (toValue: number, duration: number, onEnd?: () => void) =>
    Animated.timing(position, { toValue, duration, easing: Easing.out(Easing.cubic), useNativeDriver: false }).start(
      ({ finished }) => finished && onEnd?.(),
    );

  const glideToEnd = (duration: number, end = maxOffset) =>
    glide(end, duration, () => {
      setVerified(true);
      onVerifySuccess();
    });

  const succeed = (duration: number) => {
    hasSucceeded.current = true;
    vibrate({ ios: [10, 50, 10], android: 50 });
    glideToEnd(duration);
  };

  /**
   * Adapts the thumb's position to the measured width. A key press may have moved the thumb before the width was known.
   */
  const applyTrackWidth = (width: number) => {
    if (width <= 0 || width === trackWidth) return;
    setTrackWidth(width);
    const end = width - THUMB_SIZE;
    if (hasSucceeded.current && !verified) glideToEnd(FULL_GLIDE_MS, end);
    else position.setValue(verified ? end : (end * steps) / STEPS);
  };

  const moveBySteps = (by: number) => {
    if (disabled || hasSucceeded.current) return;
    const next = Math.min(Math.max(steps + by, 0), STEPS);
    setSteps(next);
    if (next === STEPS) succeed(by > 1 ? FULL_GLIDE_MS : 300);
    else glide((maxOffset * next) / STEPS, 150);
  };

  const thumb = useRef<ViewInstance>(null);
  useArrowKeys(thumb, { onStep: moveBySteps, onEnd: () => moveBySteps(STEPS) });

  const animateToIdle = () => {
    Animated.spring(scale, { toValue: 1, ...SPRING }).start();
    Animated.timing(promptOpacity, {
      toValue: 1,
      duration: 200,
      easing: Easing.out(Easing.ease),
      useNativeDriver: false,
    }).start();
  };

  const displacement = ({ nativeEvent }: GestureResponderEvent) => nativeEvent.pageX - grabStart.current.pageX;

  const grab = ({ nativeEvent }: GestureResponderEvent) => {
    position.stopAnimation((base) => {
      grabStart.current = { pageX: nativeEvent.pageX, base };
    });
    Animated.spring(scale, { toValue: 0.95, ...SPRING }).start();
    Animated.timing(promptOpacity, { toValue: 0.7, duration: 150, useNativeDriver: false }).start();
    vibrate({ ios: 10 });
    // `true` keeps the page around the slider from scrolling.
    return true;
  };

  const move = (event: GestureResponderEvent) => {
    const shift = Math.min(Math.max(displacement(event), 0), maxOffset);
    position.setValue(Math.min(grabStart.current.base + shift, maxOffset));
    promptOpacity.setValue(maxOffset > 0 ? 1 - shift / maxOffset / 2 : 1);
  };

  const release = (event: GestureResponderEvent) => {
    animateToIdle();
    if (grabStart.current.base + displacement(event) < maxOffset - END_TOLERANCE) {
      vibrate({ ios: 100, android: 100 });
      setSteps(0);
      return glide(0, 400, onVerifyFail);
    }
    succeed(300);
  };

  const filled = position.interpolate({
    inputRange: [0, 1, Math.max(maxOffset, 2)],
    outputRange: [0, DISC_SIZE + GAP, Math.max(maxOffset, 2) + DISC_SIZE + GAP],
  });
  return (
    <View style={[styles.track, { backgroundColor: verified ? colors.successSoft : backgroundColor }]}>
      {!verified && <Animated.View style={[styles.done, { width: filled, backgroundColor: trackColor }]} />}
      <Animated.Text
        accessibilityLiveRegion="polite"
        maxFontSizeMultiplier={1.4}
        numberOfLines={1}
        style={[styles.prompt, { fontSize, color: textColor, opacity: promptOpacity }, verified && styles.success]}
      >
        {verified ? successText : text}
      </Animated.Text>
      <View style={styles.way} onLayout={({ nativeEvent }) => applyTrackWidth(nativeEvent.layout.width)}>
        <Animated.View
          accessible
          accessibilityRole="adjustable"
          accessibilityLabel={text}
          aria-valuemin={0}
          aria-valuemax={STEPS}
          aria-valuenow={verified ? STEPS : steps}
          accessibilityActions={[{ name: 'increment' }, { name: 'decrement' }]}
          onAccessibilityAction={({ nativeEvent }) => moveBySteps(nativeEvent.actionName === 'increment' ? 1 : -1)}
          ref={thumb}
          tabIndex={0}
          style={[
            styles.thumb,
            { backgroundColor: verified ? colors.success : thumbColor },
            { transform: [{ translateX: position }, { scale }] },
          ]}
          onStartShouldSetResponder={() => !disabled && !hasSucceeded.current}
          onResponderTerminationRequest={() => false}
          onResponderGrant={grab}
          onResponderMove={move}
          onResponderRelease={release}
          onResponderTerminate={() => {
            animateToIdle();
            glide(0, 300);
          }}
        >
          <Icon
            name={verified ? 'check' : 'slide'}
            size={22}
            color={verified ? 'onAccent' : 'ink'}
            strokeWidth={2.25}
          />
        </Animated.View>
      </View>
    </View>
  );
}

const HEIGHT = 52;
/** The thumb is drawn slightly larger than `THUMB_SIZE`, the size with which its movement is calculated. */
const DISC_SIZE = 44;
const GAP = (HEIGHT - DISC_SIZE) / 2;
const OVERLAP = (DISC_SIZE - THUMB_SIZE) / 2;

const styles = StyleSheet.create({
  track: {
    ...ignoreForcedColors,
    height: HEIGHT,
    justifyContent: 'center',
    overflow: 'hidden',
    borderRadius: radius.full,
  },
  done: { position: 'absolute', top: 0, bottom: 0, left: 0, borderRadius: radius.full },
  prompt: {
    ...typography.body,
    paddingLeft: DISC_SIZE,
    paddingRight: space.m,
    textAlign: 'center',
    userSelect: 'none',
  },
  success: { paddingRight: DISC_SIZE, fontWeight: '600', color: colors.success },
  way: { position: 'absolute', top: GAP, bottom: GAP, left: GAP + OVERLAP, right: GAP + OVERLAP },
  thumb: {
    position: 'absolute',
    left: -OVERLAP,
    width: DISC_SIZE,
    height: DISC_SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.full,
    cursor: 'pointer',
    userSelect: 'none',
  },
});
