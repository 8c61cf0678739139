import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Avatar } from '../../../components/lists/Avatar';
import { space } from '../../../components/tokens';
import { MessageBubble, type BubbleProps } from '../../../domains/chat/MessageBubble';
import { FailureLink, Remark } from '../../../domains/chat/MessageRow';
import { TimeLabel } from '../../../domains/chat/TimeLabel';
import type { Entry } from '../../../services/chat/store/entries';

/** What one of many says; their name stands over the first of several messages. */
export function GroupRow({ before, ...bubble }: BubbleProps & { before?: Entry }) {
  const { entry, actions } = bubble;
  const { isMe, senderId, senderName = '', senderAvatar, timestamp, sending } = entry;
  if (entry.notice || entry.isRevoked) return <Remark entry={entry} />;
  const isFirst = before?.senderId !== senderId || before.isMe !== isMe;
  return (
    <View style={[styles.row, isMe && styles.own]}>
      {!isMe && isFirst && (
        <View style={styles.sender}>
          <Avatar uri={senderAvatar} letter={(senderName.trim()[0] ?? '?').toUpperCase()} size={FACE} />
          <AppText kind="small" color="textSoft" numberOfLines={1}>
            {senderName}
          </AppText>
        </View>
      )}
      <View style={isMe ? styles.ownBubble : styles.bubble}>
        <MessageBubble withOrders foot={<TimeLabel timestamp={timestamp} sending={sending} />} {...bubble} />
      </View>
      {sending === 'failed' && <FailureLink entry={entry} onPress={() => actions.onResend(entry)} />}
    </View>
  );
}

const FACE = 28;

const styles = StyleSheet.create({
  row: { alignItems: 'flex-start', gap: space.xs, paddingHorizontal: space.l, paddingBottom: space.l },
  own: { alignItems: 'flex-end' },
  sender: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  bubble: { maxWidth: 338, paddingLeft: FACE + space.s },
  ownBubble: { maxWidth: 302 },
});
