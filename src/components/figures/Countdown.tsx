import { Fragment, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useNow } from '../../hooks/useNow';
import { countdownParts, countdownText } from '../../services/formats/countdownText';
import { AppText } from '../base/AppText';
import { NumberText } from '../base/NumberText';
import { colors, radius } from '../tokens';

interface Props {
  /** The time at which the countdown ends, in milliseconds since 1970. */
  endMs: number;
  /** Shows hours, minutes and seconds in separate boxes, for pages on which the time is the main content. */
  large?: boolean;
  /** Text before the time. Ignored if `large` is set. */
  label?: string;
  endedText?: string;
}

export function Countdown({ endMs, large, label = '还剩', endedText = '已结束' }: Props) {
  const [endedMs, setEndedMs] = useState<number>();
  const remainingMs = endMs - useNow(endedMs !== endMs);
  // Stop the timer at the end of the countdown.
  if (remainingMs <= 0 && endedMs !== endMs) setEndedMs(endMs);
  if (!(remainingMs > 0)) return <AppText color="textFaint">{endedText}</AppText>;
  if (!large) {
    return (
      <AppText color="textSoft">
        {label && `${label} `}
        <NumberText size="xs" color="accentText">
          {countdownText(remainingMs)}
        </NumberText>
      </AppText>
    );
  }
  return (
    <View accessible accessibilityLabel={countdownText(remainingMs)} style={styles.row}>
      {countdownParts(remainingMs).map((part, index) => (
        // oxlint-disable-next-line react/no-array-index-key -- hours, minutes and seconds keep their places
        <Fragment key={index}>
          {index > 0 && (
            <NumberText size="m" style={styles.colon}>
              :
            </NumberText>
          )}
          <View style={styles.plate}>
            <NumberText size="m" color="onAccent">
              {part}
            </NumberText>
          </View>
        </Fragment>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center' },
  plate: {
    minWidth: 44,
    height: 48,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 5,
    borderRadius: radius.s,
    backgroundColor: colors.ink,
  },
  colon: { width: 12, marginTop: -4, textAlign: 'center' },
});
