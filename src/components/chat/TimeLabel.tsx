import { useTimeText } from '../../hooks/useNow';
import { formatTime } from '../../services/chat/formatTime';
import { AppText } from '../base/AppText';

/** When something was said, in words that stay true. */
export function TimeLabel({ timestamp }: { timestamp: number }) {
  const time = useTimeText(() => formatTime(timestamp));
  return (
    <AppText kind="caption" color="textFaint">
      {time}
    </AppText>
  );
}
