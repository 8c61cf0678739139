/*
 * Derives the elapsed seconds from the start time on each render, so it needs no counter of its
 * own. The parent decides when the bar is shown and whether the finger is in the cancelling
 * position.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { NumberText } from '../../components/base/NumberText';
import { Spinner } from '../../components/base/Spinner';
import { colors, space } from '../../components/tokens';
import { useNow } from '../../hooks/useNow';

/** Shows for how many seconds the user has been recording, and how to cancel. */
export function RecordingBar({ startedAt, isCancelling }: { startedAt: number; isCancelling: boolean }) {
  // `startedAt` is in milliseconds; 3900 ms after it, the bar shows 3. If the value of `useNow` is
  // slightly older than `startedAt`, rounding down would give -1, hence the lower limit of 0.
  const seconds = Math.max(0, Math.floor((useNow() - startedAt) / 1000));
  return (
    <View accessibilityRole="timer" style={styles.bar}>
      <Spinner color="ember" />
      <AppText color="onInk">
        <NumberText size="xs" color="onInk">
          {seconds}
        </NumberText>
        秒 - {isCancelling ? '松手取消发送' : '松开发送，上滑取消'}
      </AppText>
    </View>
  );
}

const styles = StyleSheet.create({
  bar: {
    height: 44,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.m,
    backgroundColor: colors.ink,
  },
});
