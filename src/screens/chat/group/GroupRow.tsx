/*
 * Turns an entry into a row of a group conversation, with the speaker's face and name above the
 * bubble where a run of messages begins. goesOn is asked twice: with the entry before, to decide
 * whether the name is needed, and with the entry after, to decide the space below. Notices and
 * revoked entries skip all this and become a Remark.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Avatar, initialLetter } from '../../../components/lists/Avatar';
import { space } from '../../../components/tokens';
import { MessageBubble, type BubbleProps } from '../../../domains/chat/MessageBubble';
import { FailureLink, Remark } from '../../../domains/chat/MessageRow';
import { goesOn } from '../../../domains/chat/runs';
import { TimeLabel } from '../../../domains/chat/TimeLabel';
import type { Entry } from '../../../services/chat/store/entries';

/** What one of many says; their name stands over the first of several messages. */
export function GroupRow({
  before,
  after,
  ...bubble
}: Omit<BubbleProps, 'speaker'> & { before?: Entry; after?: Entry }) {
  // The rest props still include entry and actions, so both are used here and also handed to
  // MessageBubble by the spread.
  const { entry, actions } = bubble;
  // A missing name becomes an empty string, so that initialLetter and the speaker label get a
  // string in any case.
  const { isMe, senderName = '', senderAvatar, timestamp, sending } = entry;
  // Nothing below applies to these entries, not even the link for a failed message.
  if (entry.notice || entry.isRevoked) return <Remark entry={entry} />;
  return (
    <View style={[styles.row, isMe && styles.own, goesOn(entry, after) && styles.goesOn]}>
      {!isMe && !goesOn(before, entry) && (
        <View style={styles.sender}>
          <Avatar uri={senderAvatar} letter={initialLetter(senderName)} size={FACE} />
          <AppText kind="small" color="textSoft" numberOfLines={1} style={styles.name}>
            {senderName}
          </AppText>
        </View>
      )}
      <View style={isMe ? styles.ownBubble : styles.bubble}>
        <MessageBubble
          speaker={isMe ? '我' : senderName}
          withOrders
          foot={<TimeLabel timestamp={timestamp} sending={sending} />}
          {...bubble}
        />
      </View>
      {sending === 'failed' && <FailureLink entry={entry} onPress={() => actions.onResend(entry)} />}
    </View>
  );
}

/**
 * Used for the avatar and for the bubble's indent, which adds the gap of the sender line to it.
 * The two must stay equal for bubble and name to line up.
 */
const FACE = 28;

/**
 * In a run of three messages, the first two get space.s below them from goesOn, and the last keeps
 * the 20 of row.
 */
const styles = StyleSheet.create({
  row: { alignItems: 'flex-start', gap: space.xs, paddingHorizontal: space.l, paddingBottom: 20 },
  goesOn: { paddingBottom: space.s },
  own: { alignItems: 'flex-end' },
  sender: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  name: { flexShrink: 1 },
  // As wide as it may be, so that what is said shrinks to it.
  bubble: { alignSelf: 'stretch', alignItems: 'flex-start', maxWidth: 338, paddingLeft: FACE + space.s },
  ownBubble: { maxWidth: 302 },
});
