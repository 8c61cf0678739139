import { StyleSheet, View } from 'react-native';

import { useScreenSize } from '../../hooks/useScreenSize';
import { AppText } from '../base/AppText';
import { Touchable, type TouchableProps } from '../base/Touchable';
import { Badge, RedDot, Tag } from '../controls/Badge';
import { Skeleton, SkeletonBlock } from '../page/Skeleton';
import { colors, space } from '../tokens';
import { Avatar, initialLetter } from './Avatar';

interface Props extends Omit<TouchableProps, 'children' | 'style' | 'pressEffect' | 'visibleSize'> {
  name: string;
  /** The latest message, in one line. */
  text: string;
  /** Shown in red before the message, for example if it wasn't sent. */
  statusText?: string;
  /** When the latest message was sent, such as 刚刚 (just now). */
  time: string;
  picture?: string | null;
  /** Shown instead of `picture`, for conversations with the app itself. */
  avatar?: React.ReactNode;
  unread?: number;
  pinned?: boolean;
  /** Whether the user has muted the conversation. New messages are then marked with a dot instead of their number. */
  muted?: boolean;
  /** Whether the other side is a shop. */
  merchant?: boolean;
  /** The last row of a list has no line below it. */
  isLast?: boolean;
}

/** One conversation in the list of chats. Place it in a `SwipeableRow` to offer actions such as 删除 (delete). */
export function ConversationRow({
  name,
  text,
  statusText,
  time,
  picture,
  avatar,
  unread = 0,
  pinned,
  muted,
  merchant,
  isLast,
  ...props
}: Props) {
  const { isVeryNarrow } = useScreenSize();
  const isNew = unread > 0;
  const spokenParts = [
    name,
    merchant && '商家',
    pinned && '置顶',
    muted && '免打扰',
    isNew && `${unread}条未读`,
    statusText,
    text,
    time,
  ];
  const timeText = (
    <AppText kind="caption" color="textFaint" numberOfLines={1} style={styles.time}>
      {time}
    </AppText>
  );
  return (
    <Touchable
      accessibilityLabel={spokenParts.filter(Boolean).join('，')}
      pressEffect="background"
      style={[styles.row, pinned && styles.pinned]}
      {...props}
    >
      {avatar ?? <Avatar uri={picture} letter={initialLetter(name)} size={AVATAR_SIZE} />}
      <View style={[styles.words, isVeryNarrow && styles.manyLines]}>
        <View style={[styles.header, isVeryNarrow && styles.wraps]}>
          <AppText kind="lead" strong={isNew} numberOfLines={2} style={styles.name}>
            {name}
          </AppText>
          {merchant && <CenteredTag label="商家" tone="accent" />}
          {isNew && (muted ? <RedDot /> : <Badge count={unread} />)}
          {pinned && <CenteredTag label="置顶" />}
          {muted && <CenteredTag label="免打扰" />}
          {!isVeryNarrow && timeText}
        </View>
        <View style={styles.newest}>
          <AppText kind="small" color={isNew ? 'textSoft' : 'textFaint'} numberOfLines={1} style={styles.text}>
            {statusText && (
              <AppText kind="small" color="danger">
                {statusText}{' '}
              </AppText>
            )}
            {text}
          </AppText>
          {isVeryNarrow && timeText}
        </View>
        {!isLast && <View style={styles.line} />}
      </View>
    </Touchable>
  );
}

/** Shown until the other user's name has loaded. */
export const ConversationRowSkeleton = () => (
  <Skeleton>
    <View style={styles.row}>
      <SkeletonBlock width={AVATAR_SIZE} height={AVATAR_SIZE} borderRadius={AVATAR_SIZE / 2} />
      <View style={[styles.words, styles.skeleton]}>
        <SkeletonBlock width={112} height={16} />
        <SkeletonBlock width={184} height={12} />
      </View>
    </View>
  </Skeleton>
);

/** The wrapper keeps the tag vertically centred. */
const CenteredTag = (props: React.ComponentProps<typeof Tag>) => (
  <View>
    <Tag {...props} />
  </View>
);

export const AVATAR_SIZE = 52;

const styles = StyleSheet.create({
  row: {
    minHeight: 80,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    paddingHorizontal: space.l,
    backgroundColor: colors.card,
  },
  pinned: { backgroundColor: colors.pinned },
  words: { flex: 1, alignSelf: 'stretch', justifyContent: 'center', gap: space.xxs, paddingVertical: space.xs },
  manyLines: { paddingVertical: space.s },
  skeleton: { gap: space.s },
  header: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  wraps: { flexWrap: 'wrap', rowGap: 0 },
  // Lets a long name without spaces shrink in browsers, but never disappear.
  name: { flexShrink: 1, minWidth: 16 },
  newest: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  text: { flexShrink: 1 },
  // The time keeps its width: a long message or name is shortened instead.
  time: { flexGrow: 1, flexShrink: 0, textAlign: 'right' },
  line: { position: 'absolute', left: 0, right: 0, bottom: 0, height: 1, backgroundColor: colors.line },
});
