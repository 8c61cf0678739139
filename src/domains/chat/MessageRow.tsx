/*
 * Turns an entry into either a centred notice or a row with avatar, bubble and foot. The
 * neighbours decide the layout: `areMessagesGrouped` is asked about the entry before to place the
 * avatar, and about the one after to set the spacing and the time. `ResendLink` and
 * `ConversationNotice` are exported too and work without a row. Callbacks come from the parent,
 * and nothing here keeps state.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Touchable } from '../../components/base/Touchable';
import { TextLink } from '../../components/controls/TextLink';
import { Avatar, initialLetter } from '../../components/lists/Avatar';
import { space } from '../../components/tokens';
import type { Entry } from '../../services/chat/store/entries';
import { MessageBubble, type BubbleProps } from './MessageBubble';
import { areMessagesGrouped } from './messageGroups';
import { MessageTime } from './MessageTime';

export interface ChatParticipant {
  name: string;
  picture?: string | null;
}

interface Props extends Omit<BubbleProps, 'senderLabel'> {
  partner: ChatParticipant;
  me: ChatParticipant;
  /** The messages directly above and below. */
  before?: Entry;
  /**
   * Must be the neighbour as displayed. If it is missing, the message counts as the last of its
   * group and shows its time.
   */
  after?: Entry;
  onOpenPartner: () => void;
  /** Set this for the message that the user has recalled last: a link then lets them edit its text again. */
  onEditAgain?: () => void;
}

/** Shows a message in a chat of two, with the sender's avatar and the time. */
export function MessageRow({ partner, me, before, after, onOpenPartner, onEditAgain, ...bubble }: Props) {
  const { entry, actions } = bubble;
  const { isMe, timestamp, sending, notice, isRevoked } = entry;
  // Notices and recalled messages leave here, before any bubble is built. The link for adding a
  // friend opens the partner, just as a press on the avatar does.
  if (notice || isRevoked)
    return <ConversationNotice entry={entry} onAddFriend={onOpenPartner} onEditAgain={onEditAgain} />;
  const isLast = !areMessagesGrouped(entry, after);
  // The order matters: a missing `after` makes `isLast` true, so `after!` is read only if there is
  // a next message. Within a group, a pause of 70 seconds shows the time and one of 20 hides it. A
  // failed message needs the foot in any case, because the link to resend it is there.
  const hasTime = isLast || after!.timestamp - timestamp >= MINUTE_S || sending === 'failed';
  return (
    <View style={[styles.row, isMe && styles.reversed, !isLast && styles.goesOn]}>
      {areMessagesGrouped(before, entry) ? (
        <View style={styles.noFace} />
      ) : isMe ? (
        <ParticipantAvatar {...me} />
      ) : (
        <Touchable accessibilityLabel={`${partner.name}的资料`} visibleSize={AVATAR_SIZE} onPress={onOpenPartner}>
          <ParticipantAvatar {...partner} />
        </Touchable>
      )}
      <View style={[styles.column, isMe && styles.atEnd]}>
        <MessageBubble senderLabel={isMe ? '我' : partner.name} {...bubble} />
        {hasTime && (
          <View style={styles.foot}>
            <MessageTime timestamp={timestamp} sending={sending} />
            {sending === 'failed' && <ResendLink entry={entry} onPress={() => actions.onResend(entry)} />}
          </View>
        )}
      </View>
    </View>
  );
}

/**
 * In seconds, like the timestamps of the entries.
 */
const MINUTE_S = 60;
/**
 * Also the width of the empty space in rows without an avatar, which keeps the bubbles of a group
 * aligned.
 */
const AVATAR_SIZE = 36;
/**
 * Space below the last message of a group. Within a group, `goesOn` comes later in the style array
 * and replaces it with a smaller one.
 */
const GAP_BETWEEN_SENDERS = 20;

/**
 * A name of only spaces is trimmed to an empty string, so the letter is taken from "U" instead.
 */
const ParticipantAvatar = ({ name, picture }: ChatParticipant) => (
  <Avatar uri={picture} letter={initialLetter(name.trim() || 'U')} size={AVATAR_SIZE} />
);

interface ResendLinkProps {
  entry: Entry;
  /** Text of the link. Not used if the other user has blocked the sender: then a fixed text says so. */
  text?: string;
  onPress: () => void;
}

/** Link below a message that couldn't be sent. A press sends it again. */
export const ResendLink = ({ entry: { failCode }, text = '发送失败，点击重发', onPress }: ResendLinkProps) => (
  <Touchable accessibilityRole="link" visibleSize={16} style={styles.failure} onPress={onPress}>
    <AppText kind="caption" strong color="danger">
      {failCode === 20007 ? '对方已将你加入黑名单，消息发送失败，点击重发' : text}
    </AppText>
  </Touchable>
);

interface NoticeProps {
  entry: Entry;
  onAddFriend?: () => void;
  /**
   * The link appears whenever this is set, whatever the entry is, so the parent must pass it for
   * the right message only.
   */
  onEditAgain?: () => void;
}

/**
 * The keys are the values of `notice` in an entry; a new kind of notice needs its text here.
 */
const NOTICES = { stranger: '对方不是你的好友，无法发送消息', blocked: '对方已将你加入黑名单' };

/** Shows a notice between the messages, for example that a message was recalled. */
export function ConversationNotice({ entry: { notice, isMe, timestamp }, onAddFriend, onEditAgain }: NoticeProps) {
  // A notice takes precedence over the recall texts, so an entry that has both shows the notice.
  // Without one, the entry is taken to be recalled, and `isMe` tells by whom.
  const text = notice ? NOTICES[notice] : isMe ? '你已撤回该条消息' : '对方已撤回一条消息';
  return (
    <View style={styles.remark}>
      <View style={styles.line}>
        <AppText kind="small" color="textFaint">
          {text}
        </AppText>
        {notice === 'stranger' && <TextLink label="添加好友" onPress={onAddFriend} />}
        {onEditAgain && <TextLink label="重新编辑" onPress={onEditAgain} />}
      </View>
      {isMe && !notice && <MessageTime timestamp={timestamp} />}
    </View>
  );
}

/**
 * `reversed` mirrors the row for the user's own messages, so the avatar comes first in the code
 * for both sides.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'flex-start',
    gap: space.s,
    paddingHorizontal: space.l,
    paddingBottom: GAP_BETWEEN_SENDERS,
  },
  goesOn: { paddingBottom: space.s },
  noFace: { width: AVATAR_SIZE },
  reversed: { flexDirection: 'row-reverse' },
  column: { flexShrink: 1, maxWidth: 264, alignItems: 'flex-start', gap: space.xs },
  atEnd: { alignItems: 'flex-end' },
  foot: { flexDirection: 'row', alignItems: 'center', gap: space.s, paddingHorizontal: space.xxs },
  failure: { flexShrink: 1 },
  remark: { alignItems: 'center', paddingHorizontal: space.l, paddingBottom: space.xl },
  line: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'center',
    columnGap: space.s,
  },
});
