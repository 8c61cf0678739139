import { Fragment, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useNow } from '../../hooks/useNow';
import { countdownParts, countdownText } from '../../services/formats/countdownText';
import { AppText } from '../base/AppText';
import { Figure } from '../base/Figure';
import { colors, radius } from '../tokens';

interface Props {
  /** The moment that it runs down to, in milliseconds. */
  end: number;
  /** On plates, where the time is what the page is about. */
  large?: boolean;
  /** Before the time, in a line. */
  label?: string;
  /** Stands there from the end on. */
  over?: string;
}

/** The time that is left, second by second. */
export function Countdown({ end, large, label = '还剩', over = '已结束' }: Props) {
  const [reached, setReached] = useState<number>();
  const left = end - useNow(reached !== end);
  // From then on no clock runs for it.
  if (left <= 0 && reached !== end) setReached(end);
  if (!(left > 0)) return <AppText color="textFaint">{over}</AppText>;
  if (!large) {
    return (
      <AppText color="textSoft">
        {label && `${label} `}
        <Figure size="xs" color="accentText">
          {countdownText(left)}
        </Figure>
      </AppText>
    );
  }
  return (
    <View accessible accessibilityLabel={countdownText(left)} style={styles.row}>
      {countdownParts(left).map((part, index) => (
        // oxlint-disable-next-line react/no-array-index-key -- hours, minutes and seconds keep their places
        <Fragment key={index}>
          {index > 0 && (
            <Figure size="m" style={styles.colon}>
              :
            </Figure>
          )}
          <View style={styles.plate}>
            <Figure size="m" color="onAccent">
              {part}
            </Figure>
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
