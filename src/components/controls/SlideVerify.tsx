import { useContext, useImperativeHandle, useRef, useState } from 'react';
import { Animated, Easing, StyleSheet, View, type GestureResponderEvent, type ViewInstance } from 'react-native';

import { useScreenSize } from '../../hooks/useScreenSize';
import { vibrate } from '../../platform/device/vibrate';
import { useArrowKeys } from '../../platform/view/useArrowKeys';
import { Icon } from '../icons/Icon';
import { LeavingContext } from '../layers/place';
import { colors, ownColors, radius, space, typography } from '../tokens';

interface SlideVerifyHandle {
  /** Back to the start, for when the step after the check has failed. */
  reset: () => void;
}

interface Props {
  /** The thumb was drawn to the right end. */
  onVerifySuccess: () => void;
  /** It was let go before. */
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
/** Letting go this close to the end counts. */
const TOLERANCE = 8;
/** By keyboard and screen reader the thumb moves so far at a time. */
const STEPS = 10;
/** The glide that End starts. */
const WHOLE_WAY_MS = 800;
const SPRING = { tension: 300, friction: 20, useNativeDriver: false };

/** The slider that stands before an SMS code. It is a check of the hand alone: nothing is sent anywhere. */
export function SlideVerify({ disabled: isOff = false, ...props }: Props) {
  // Whoever closed the layer around it has changed their mind.
  const disabled = useContext(LeavingContext) || isOff;
  const [verified, setVerified] = useState(false);
  const [round, setRound] = useState(0);
  const [wasDisabled, setWasDisabled] = useState(disabled);
  if (disabled !== wasDisabled) {
    setWasDisabled(disabled);
    // Once disabled, it starts anew. A success stays in sight while the dialog around it closes.
    if (!disabled || !verified) {
      setRound(round + 1);
      setVerified(false);
    }
  }
  return <Slider key={round} disabled={disabled} verified={verified} setVerified={setVerified} {...props} />;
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
  const { width: screenWidth } = useScreenSize();
  const [trackWidth, setTrackWidth] = useState(screenWidth - 80);
  const [position] = useState(() => new Animated.Value(0));
  const [scale] = useState(() => new Animated.Value(1));
  const [promptOpacity] = useState(() => new Animated.Value(1));
  /** Set from the moment of success on, so that the glide to the end can't be caught and run twice. */
  const done = useRef(false);
  const grabbed = useRef({ pageX: 0, base: 0 });
  /** How far it was moved without a finger. */
  const [steps, setSteps] = useState(0);
  const travel = trackWidth - THUMB_SIZE;

  const reset = () => {
    done.current = false;
    setVerified(false);
    setSteps(0);
    position.setValue(0);
    scale.setValue(1);
    promptOpacity.setValue(1);
  };
  useImperativeHandle(ref, () => ({ reset }));

  /** Whoever closes the slider on its last glide has changed their mind: a glide that is cut short reports nothing. */
  const glide = (toValue: number, duration: number, onEnd?: () => void) =>
    Animated.timing(position, { toValue, duration, easing: Easing.out(Easing.cubic), useNativeDriver: false }).start(
      ({ finished }) => finished && onEnd?.(),
    );

  const arrive = (duration: number, end = travel) =>
    glide(end, duration, () => {
      setVerified(true);
      onVerifySuccess();
    });

  const finish = (duration: number) => {
    done.current = true;
    vibrate({ ios: [10, 50, 10], android: 50 });
    arrive(duration);
  };

  /** A key may come before the slider knows how long its way is. */
  const fit = (width: number) => {
    if (width <= 0 || width === trackWidth) return;
    setTrackWidth(width);
    const end = width - THUMB_SIZE;
    if (done.current && !verified) arrive(WHOLE_WAY_MS, end);
    else position.setValue(verified ? end : (end * steps) / STEPS);
  };

  const step = (by: number) => {
    if (disabled || done.current) return;
    const next = Math.min(Math.max(steps + by, 0), STEPS);
    setSteps(next);
    if (next === STEPS) finish(by > 1 ? WHOLE_WAY_MS : 300);
    else glide((travel * next) / STEPS, 150);
  };

  const thumb = useRef<ViewInstance>(null);
  useArrowKeys(thumb, { onStep: step, onEnd: () => step(STEPS) });

  const letGo = () => {
    Animated.spring(scale, { toValue: 1, ...SPRING }).start();
    Animated.timing(promptOpacity, {
      toValue: 1,
      duration: 200,
      easing: Easing.out(Easing.ease),
      useNativeDriver: false,
    }).start();
  };

  const displacement = ({ nativeEvent }: GestureResponderEvent) => nativeEvent.pageX - grabbed.current.pageX;

  const grab = ({ nativeEvent }: GestureResponderEvent) => {
    position.stopAnimation((base) => {
      grabbed.current = { pageX: nativeEvent.pageX, base };
    });
    Animated.spring(scale, { toValue: 0.95, ...SPRING }).start();
    Animated.timing(promptOpacity, { toValue: 0.7, duration: 150, useNativeDriver: false }).start();
    vibrate({ ios: 10 });
    // Keeps the finger from a scrolling page around the slider.
    return true;
  };

  const move = (event: GestureResponderEvent) => {
    const shift = Math.min(Math.max(displacement(event), 0), travel);
    position.setValue(Math.min(grabbed.current.base + shift, travel));
    promptOpacity.setValue(travel > 0 ? 1 - shift / travel / 2 : 1);
  };

  const release = (event: GestureResponderEvent) => {
    letGo();
    if (grabbed.current.base + displacement(event) < travel - TOLERANCE) {
      vibrate({ ios: 100, android: 100 });
      setSteps(0);
      return glide(0, 400, onVerifyFail);
    }
    finish(300);
  };

  const filled = position.interpolate({
    inputRange: [0, 1, Math.max(travel, 2)],
    outputRange: [0, DISC + GAP, Math.max(travel, 2) + DISC + GAP],
  });
  return (
    <View style={[styles.track, { backgroundColor: verified ? colors.successSoft : backgroundColor }]}>
      {!verified && <Animated.View style={[styles.done, { width: filled, backgroundColor: trackColor }]} />}
      <Animated.Text
        accessibilityLiveRegion="polite"
        maxFontSizeMultiplier={1.4}
        numberOfLines={1}
        style={[styles.prompt, { color: textColor, opacity: promptOpacity }, verified && styles.success]}
      >
        {verified ? successText : text}
      </Animated.Text>
      <View style={styles.way} onLayout={({ nativeEvent }) => fit(nativeEvent.layout.width)}>
        <Animated.View
          accessible
          accessibilityRole="adjustable"
          accessibilityLabel={text}
          aria-valuemin={0}
          aria-valuemax={STEPS}
          aria-valuenow={verified ? STEPS : steps}
          accessibilityActions={[{ name: 'increment' }, { name: 'decrement' }]}
          onAccessibilityAction={({ nativeEvent }) => step(nativeEvent.actionName === 'increment' ? 1 : -1)}
          ref={thumb}
          tabIndex={0}
          style={[
            styles.thumb,
            { backgroundColor: verified ? colors.success : thumbColor },
            { transform: [{ translateX: position }, { scale }] },
          ]}
          onStartShouldSetResponder={() => !disabled && !done.current}
          onResponderTerminationRequest={() => false}
          onResponderGrant={grab}
          onResponderMove={move}
          onResponderRelease={release}
          onResponderTerminate={() => {
            letGo();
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
/** The thumb is drawn a little larger than the room it takes on its way, and keeps a gap to the edge. */
const DISC = 44;
const GAP = (HEIGHT - DISC) / 2;
const OVERLAP = (DISC - THUMB_SIZE) / 2;

const styles = StyleSheet.create({
  track: { ...ownColors, height: HEIGHT, justifyContent: 'center', overflow: 'hidden', borderRadius: radius.full },
  done: { position: 'absolute', top: 0, bottom: 0, left: 0, borderRadius: radius.full },
  prompt: { ...typography.body, paddingLeft: DISC, paddingRight: space.m, textAlign: 'center', userSelect: 'none' },
  success: { paddingRight: DISC, fontWeight: '600', color: colors.success },
  way: { position: 'absolute', top: GAP, bottom: GAP, left: GAP + OVERLAP, right: GAP + OVERLAP },
  thumb: {
    position: 'absolute',
    left: -OVERLAP,
    width: DISC,
    height: DISC,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.full,
    cursor: 'pointer',
    userSelect: 'none',
  },
});
