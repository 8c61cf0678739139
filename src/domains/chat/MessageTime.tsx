import { StyleSheet } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { useTimeDependentText } from '../../hooks/useNow';
import type { Entry } from '../../services/chat/store/entries';
import { formatTime } from '../../services/formats/formatTime';

/** Messages that take longer to send show "发送中..." (sending). Most messages are faster. */
const SHOW_SENDING_AFTER_S = 2;

interface Props extends Pick<Entry, 'timestamp' | 'sending'> {
  /** When sending began by the phone's clock, in seconds. Set this if `timestamp` comes from another clock. */
  sendingSince?: number;
  format?: (timestamp: number) => string;
}

/**
 * Shows when a message was sent, such as "5分钟前" (5 minutes ago), and updates this text. If sending takes long, shows
 * "发送中..." (sending) instead.
 */
export function MessageTime({ timestamp, sending, sendingSince = timestamp, format = formatTime }: Props) {
  const time = useTimeDependentText(() =>
    sending === 'underWay' && Date.now() / 1000 - sendingSince > SHOW_SENDING_AFTER_S ? '发送中...' : format(timestamp),
  );
  return (
    <AppText kind="caption" color="textFaint" style={styles.time}>
      {time}
    </AppText>
  );
}

const styles = StyleSheet.create({ time: { flexShrink: 0, fontVariant: ['tabular-nums'] } });
