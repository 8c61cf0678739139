import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Touchable } from '../../components/base/Touchable';
import { TextLink } from '../../components/controls/TextLink';
import { Avatar, initialLetter } from '../../components/lists/Avatar';
import { space } from '../../components/tokens';
import type { Entry } from '../../services/chat/store/entries';
import { MessageBubble, type BubbleProps } from './MessageBubble';
import { goesOn } from './runs';
import { TimeLabel } from './TimeLabel';

export interface Speaker {
  name: string;
  picture?: string | null;
}

interface Props extends Omit<BubbleProps, 'speaker'> {
  partner: Speaker;
  me: Speaker;
  /** The ones above and below it. */
  before?: Entry;
  after?: Entry;
  onPartner: () => void;
  /** Given for the own words that were withdrawn last. */
  onEditAgain?: () => void;
}

/** One line of a talk between two. */
export function MessageRow({ partner, me, before, after, onPartner, onEditAgain, ...bubble }: Props) {
  const { entry, actions } = bubble;
  const { isMe, timestamp, sending, notice, isRevoked } = entry;
  if (notice || isRevoked) return <Remark entry={entry} onAddFriend={onPartner} onEditAgain={onEditAgain} />;
  const isLast = !goesOn(entry, after);
  const hasTime = isLast || after!.timestamp - timestamp >= MINUTE_S || sending === 'failed';
  return (
    <View style={[styles.row, isMe && styles.reversed, !isLast && styles.goesOn]}>
      {goesOn(before, entry) ? (
        <View style={styles.noFace} />
      ) : isMe ? (
        <Face {...me} />
      ) : (
        <Touchable accessibilityLabel={`${partner.name}的资料`} visibleSize={FACE} onPress={onPartner}>
          <Face {...partner} />
        </Touchable>
      )}
      <View style={[styles.column, isMe && styles.atEnd]}>
        <MessageBubble speaker={isMe ? '我' : partner.name} {...bubble} />
        {hasTime && (
          <View style={styles.foot}>
            <TimeLabel timestamp={timestamp} sending={sending} />
            {sending === 'failed' && <FailureLink entry={entry} onPress={() => actions.onResend(entry)} />}
          </View>
        )}
      </View>
    </View>
  );
}

const MINUTE_S = 60;
const FACE = 36;
const BETWEEN_SPEAKERS = 20;

const Face = ({ name, picture }: Speaker) => (
  <Avatar uri={picture} letter={initialLetter(name.trim() || 'U')} size={FACE} />
);

interface FailureProps {
  entry: Entry;
  /** Where nobody has refused it. */
  words?: string;
  onPress: () => void;
}

/** Under a message that did not go out: pressing it sends it again. */
export const FailureLink = ({ entry: { failCode }, words = '发送失败，点击重发', onPress }: FailureProps) => (
  <Touchable accessibilityRole="link" visibleSize={16} style={styles.failure} onPress={onPress}>
    <AppText kind="caption" strong color="danger">
      {failCode === 20007 ? '对方已将你加入黑名单，消息发送失败，点击重发' : words}
    </AppText>
  </Touchable>
);

interface RemarkProps {
  entry: Entry;
  onAddFriend?: () => void;
  onEditAgain?: () => void;
}

const NOTICES = { stranger: '对方不是你的好友，无法发送消息', blocked: '对方已将你加入黑名单' };

/** What the app has to say between the messages. */
export function Remark({ entry: { notice, isMe, timestamp }, onAddFriend, onEditAgain }: RemarkProps) {
  const words = notice ? NOTICES[notice] : isMe ? '你已撤回该条消息' : '对方已撤回一条消息';
  return (
    <View style={styles.remark}>
      <View style={styles.line}>
        <AppText kind="small" color="textFaint">
          {words}
        </AppText>
        {notice === 'stranger' && <TextLink label="添加好友" onPress={onAddFriend} />}
        {onEditAgain && <TextLink label="重新编辑" onPress={onEditAgain} />}
      </View>
      {isMe && !notice && <TimeLabel timestamp={timestamp} />}
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'flex-start',
    gap: space.s,
    paddingHorizontal: space.l,
    paddingBottom: BETWEEN_SPEAKERS,
  },
  goesOn: { paddingBottom: space.s },
  noFace: { width: FACE },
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
