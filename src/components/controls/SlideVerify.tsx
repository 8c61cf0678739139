import { useImperativeHandle, useRef, useState } from 'react';
import { Animated, Easing, StyleSheet, View, type GestureResponderEvent } from 'react-native';

import { useScreenSize } from '../../hooks/useScreenSize';
import { vibrate } from '../../platform/vibrate';
import { Icon } from '../icons/Icon';
import { colors, radius, typography } from '../tokens';

export interface SlideVerifyHandle {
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
const SPRING = { tension: 300, friction: 20, useNativeDriver: false };

/** The slider that stands before an SMS code. It is a check of the hand alone: nothing is sent anywhere. */
export function SlideVerify(props: Props) {
  // Once disabled, it starts anew.
  return <Slider key={String(props.disabled)} {...props} />;
}

function Slider({
  onVerifySuccess,
  onVerifyFail,
  text = '请按住滑块，拖动到最右边',
  successText = '验证成功',
  backgroundColor = '#f5f5f5',
  trackColor = colors.accent,
  thumbColor = '#ffffff',
  textColor = '#666666',
  disabled = false,
  ref,
}: Props) {
  const { width: screenWidth } = useScreenSize();
  const [trackWidth, setTrackWidth] = useState(screenWidth - 80);
  const [verified, setVerified] = useState(false);
  const [position] = useState(() => new Animated.Value(0));
  const [scale] = useState(() => new Animated.Value(1));
  const [promptOpacity] = useState(() => new Animated.Value(1));
  /** Set from the moment of success on, so that the glide to the end can't be caught and run twice. */
  const done = useRef(false);
  const grabbed = useRef({ pageX: 0, base: 0 });
  const travel = trackWidth - THUMB_SIZE;

  const reset = () => {
    done.current = false;
    setVerified(false);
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
      return glide(0, 400, onVerifyFail);
    }
    done.current = true;
    vibrate({ ios: [10, 50, 10], android: 50 });
    glide(travel, 300, () => {
      setVerified(true);
      onVerifySuccess();
    });
  };

  return (
    <View
      style={{ backgroundColor }}
      onLayout={({ nativeEvent }) => {
        const { width } = nativeEvent.layout;
        if (width <= 0 || width === trackWidth) return;
        setTrackWidth(width);
        position.setValue(0);
      }}
    >
      <View style={styles.track}>
        <View style={[StyleSheet.absoluteFill, styles.ahead, { backgroundColor: trackColor }]} />
        <Animated.View style={[styles.done, { width: position, backgroundColor: trackColor }]} />
        <Animated.Text style={[styles.prompt, { color: textColor, opacity: promptOpacity }]} numberOfLines={1}>
          {verified ? successText : text}
        </Animated.Text>
      </View>
      <Animated.View
        accessible
        accessibilityRole="adjustable"
        accessibilityLabel={text}
        style={[styles.thumb, { backgroundColor: thumbColor, transform: [{ translateX: position }, { scale }] }]}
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
        <View style={styles.arrow}>
          <Icon name="forward" size={18} color="onAccent" strokeWidth={2.5} />
        </View>
      </Animated.View>
    </View>
  );
}

const styles = StyleSheet.create({
  track: { height: 44, justifyContent: 'center', overflow: 'hidden', borderRadius: radius.s },
  ahead: { opacity: 0.3 },
  done: { position: 'absolute', top: 0, bottom: 0, left: 0 },
  prompt: { textAlign: 'center', ...typography.small, userSelect: 'none' },
  thumb: {
    position: 'absolute',
    top: 2,
    left: 0,
    width: THUMB_SIZE,
    height: THUMB_SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.full,
    boxShadow: '0 2px 6px rgba(74, 50, 32, 0.24)',
    cursor: 'pointer',
    userSelect: 'none',
  },
  arrow: {
    width: 32,
    height: 32,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.full,
    backgroundColor: colors.accent,
  },
});
