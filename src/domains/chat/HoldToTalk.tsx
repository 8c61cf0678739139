/*
 * Shows a button that follows a voice recording run by `useRecorder`. The hook's `since` and
 * `cancelling` choose the words, colour and scale, and its `hold` props are spread over the view
 * last. The component itself keeps only the animated scale.
 */
import { useEffect, useState } from 'react';
import { Animated, StyleSheet, type ViewStyle } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { colors, MIN_TOUCH_SIZE, radius } from '../../components/tokens';
import { hasNativeDriver } from '../../platform/view/nativeDriver';
import { useRecorder, type OnRecorded } from './useRecorder';

/** Takes the field's place for those who would rather speak. */
export function HoldToTalk({ onRecorded, onBegin }: { onRecorded: OnRecorded; onBegin: () => void }) {
  const { since, cancelling, hold } = useRecorder(onRecorded, { onBegin });
  // Tests for undefined rather than truthiness, so a `since` of 0 would still count as recording.
  const isRecording = since !== undefined;
  const [scale] = useState(() => new Animated.Value(1));
  useEffect(() => {
    Animated.spring(scale, {
      toValue: isRecording ? 1.05 : 1,
      tension: 300,
      friction: 10,
      useNativeDriver: hasNativeDriver,
    }).start();
  }, [isRecording, scale]);
  const words = cancelling ? '松手取消发送' : isRecording ? '松开发送 · 上滑取消' : '按住 说话';
  return (
    <Animated.View
      accessibilityRole="button"
      accessibilityLabel={words}
      style={[
        styles.button,
        isRecording && (cancelling ? styles.cancelling : styles.recording),
        { transform: [{ scale }] },
      ]}
      {...hold}
    >
      <AppText strong color={isRecording ? 'onAccent' : 'text'}>
        {words}
      </AppText>
    </Animated.View>
  );
}

/**
 * `touchAction: 'none'` keeps a browser from taking the upward slide as scrolling, which would
 * cancel the touch, and `userSelect: 'none'` keeps a long hold from selecting the words.
 */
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
