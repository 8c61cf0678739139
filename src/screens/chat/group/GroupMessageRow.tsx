/*
 * Draws one message of a group as a row: the sender's avatar and name, the bubble with its time,
 * and a link to send it again if it failed. The entries before and after only decide how the row
 * joins its neighbours; the other props go on to MessageBubble. Notices and revoked messages leave
 * early and are drawn as a ConversationNotice.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Avatar, initialLetter } from '../../../components/lists/Avatar';
import { space } from '../../../components/tokens';
import { MessageBubble, type BubbleProps } from '../../../domains/chat/MessageBubble';
import { areMessagesGrouped } from '../../../domains/chat/messageGroups';
import { ConversationNotice, ResendLink } from '../../../domains/chat/MessageRow';
import { MessageTime } from '../../../domains/chat/MessageTime';
import type { Entry } from '../../../services/chat/store/entries';

/** Shows a message in a group. The sender's name is only shown above the first of several consecutive messages. */
export function GroupMessageRow({
  before,
  after,
  ...bubble
}: Omit<BubbleProps, 'senderLabel'> & { before?: Entry; after?: Entry }) {
  // The neighbours are no longer part of bubble, so they don't reach MessageBubble. Because bubble
  // is spread last below, a prop in it replaces one of the same name that is set here.
  const { entry, actions } = bubble;
  const { isMe, senderName = '', senderAvatar, timestamp, sending } = entry;
  // This comes before all other drawing, so a revoked message loses its sender, its bubble and its
  // resend link together.
  if (entry.notice || entry.isRevoked) return <ConversationNotice entry={entry} />;
  return (
    <View style={[styles.row, isMe && styles.own, areMessagesGrouped(entry, after) && styles.goesOn]}>
      {!isMe && !areMessagesGrouped(before, entry) && (
        <View style={styles.sender}>
          <Avatar uri={senderAvatar} letter={initialLetter(senderName)} size={AVATAR_SIZE} />
          <AppText kind="small" color="textSoft" numberOfLines={1} style={styles.name}>
            {senderName}
          </AppText>
        </View>
      )}
      <View style={isMe ? styles.ownBubble : styles.bubble}>
        <MessageBubble
          senderLabel={isMe ? '我' : senderName}
          showsOrderDetails
          footer={<MessageTime timestamp={timestamp} sending={sending} />}
          {...bubble}
        />
      </View>
      {sending === 'failed' && <ResendLink entry={entry} onPress={() => actions.onResend(entry)} />}
    </View>
  );
}

/**
 * The bubble's left padding is this size plus the gap between avatar and name, so other people's
 * bubbles line up with the name. A change here moves both.
 */
const AVATAR_SIZE = 28;

/**
 * goesOn is applied after row and replaces its bottom padding of 20 with space.s, which sets the
 * distance between messages of the same group.
 */
const styles = StyleSheet.create({
  row: { alignItems: 'flex-start', gap: space.xs, paddingHorizontal: space.l, paddingBottom: 20 },
  goesOn: { paddingBottom: space.s },
  own: { alignItems: 'flex-end' },
  sender: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  name: { flexShrink: 1 },
  // The row takes the full width, so that the bubble inside can shrink to its text.
  bubble: { alignSelf: 'stretch', alignItems: 'flex-start', maxWidth: 338, paddingLeft: AVATAR_SIZE + space.s },
  ownBubble: { maxWidth: 302 },
});
