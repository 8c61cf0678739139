import { StyleSheet } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { useTimeDependentText } from '../../hooks/useNow';
import type { Entry } from '../../services/chat/store/entries';
import { formatTime } from '../../services/formats/formatTime';

/** Most messages arrive sooner, and need no words about it. */
const SLOW_S = 2;

interface Props extends Pick<Entry, 'timestamp' | 'sending'> {
  /** Since when it has been on its way by the phone's clock, where the time is that of another. */
  since?: number;
  write?: (timestamp: number) => string;
}

/** When something was said, in words that stay true; of what is slow to go out, that it has yet to arrive. */
export function TimeLabel({ timestamp, sending, since = timestamp, write = formatTime }: Props) {
  const time = useTimeDependentText(() =>
    sending === 'underWay' && Date.now() / 1000 - since > SLOW_S ? '发送中...' : write(timestamp),
  );
  return (
    <AppText kind="caption" color="textFaint" style={styles.time}>
      {time}
    </AppText>
  );
}

const styles = StyleSheet.create({ time: { flexShrink: 0, fontVariant: ['tabular-nums'] } });
