import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { NumberText } from '../../components/base/NumberText';
import { Spinner } from '../../components/base/Spinner';
import { colors, space } from '../../components/tokens';
import { useNow } from '../../hooks/useNow';

/** How long somebody has been speaking, while they do. */
export function RecordingBar({ since, cancelling }: { since: number; cancelling: boolean }) {
  const seconds = Math.max(0, Math.floor((useNow() - since) / 1000));
  return (
    <View accessibilityRole="timer" style={styles.bar}>
      <Spinner color="ember" />
      <AppText color="onInk">
        <NumberText size="xs" color="onInk">
          {seconds}
        </NumberText>
        秒 - {cancelling ? '松手取消发送' : '松开发送，上滑取消'}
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
