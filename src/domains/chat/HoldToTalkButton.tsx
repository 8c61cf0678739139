/*
 * Draws the hold button from what `useHoldToRecord` returns: `startedAt` and `isCancelling` decide
 * what it shows, and `buttonProps` go straight onto the animated view. No recording logic lives
 * here.
 */
import { useEffect, useState } from 'react';
import { Animated, StyleSheet, type ViewStyle } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { colors, MIN_TOUCH_SIZE, radius } from '../../components/tokens';
import { hasNativeDriver } from '../../platform/view/nativeDriver';
import { useHoldToRecord, type OnRecorded } from './useHoldToRecord';

/** Records a voice message while the user holds this button. Shown in the place of the text field. */
export function HoldToTalkButton({ onRecorded, onStart }: { onRecorded: OnRecorded; onStart: () => void }) {
  const { startedAt, isCancelling, buttonProps } = useHoldToRecord(onRecorded, { onStart });
  const isRecording = startedAt !== undefined;
  // The initializer runs only on the first render, so later renders animate the same value instead
  // of starting again at 1.
  const [scale] = useState(() => new Animated.Value(1));
  // Runs on mount and whenever recording starts or stops. The spring on mount goes from 1 to 1, so
  // nothing moves.
  useEffect(() => {
    Animated.spring(scale, {
      toValue: isRecording ? 1.05 : 1,
      tension: 300,
      friction: 10,
      useNativeDriver: hasNativeDriver,
    }).start();
  }, [isRecording, scale]);
  // Cancelling is tested first: while both flags are set, its words must win.
  const label = isCancelling ? '松手取消发送' : isRecording ? '松开发送 · 上滑取消' : '按住 说话';
  return (
    <Animated.View
      accessibilityRole="button"
      accessibilityLabel={label}
      style={[
        styles.button,
        isRecording && (isCancelling ? styles.cancelling : styles.recording),
        { transform: [{ scale }] },
      ]}
      {...buttonProps}
    >
      <AppText strong color={isRecording ? 'onAccent' : 'text'}>
        {label}
      </AppText>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  button: {
    flex: 1,
    height: MIN_TOUCH_SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.full,
    backgroundColor: colors.background,
    userSelect: 'none',
    touchAction: 'none',
  } as ViewStyle,
  recording: { backgroundColor: colors.danger },
  cancelling: { backgroundColor: colors.inkPressed },
});
