import { StyleSheet, View } from 'react-native';

import { useScreenSize } from '../../hooks/useScreenSize';
import { AppText } from '../base/AppText';
import { Touchable, type TouchableProps } from '../base/Touchable';
import { Badge, Dot, Tag } from '../controls/Badge';
import { Skeleton, SkeletonBlock } from '../page/Skeleton';
import { colors, space } from '../tokens';
import { Avatar, initialLetter } from './Avatar';

interface Props extends Omit<TouchableProps, 'children' | 'style' | 'feel' | 'drawnSize'> {
  name: string;
  /** The newest message, as one line. */
  text: string;
  /** Before the text: that it has not gone out, for instance. */
  mark?: string;
  /** When it came, in words. */
  time: string;
  picture?: string | null;
  /** In place of a picture, for conversations with the app itself. */
  sign?: React.ReactNode;
  unread?: number;
  pinned?: boolean;
  /** New messages show a dot in place of their number. */
  muted?: boolean;
  /** The partner is a shop. */
  merchant?: boolean;
  /** The last one has no line below. */
  last?: boolean;
}

/** One conversation of the message list. Inside a `SwipeRow` it offers more. */
export function ConversationRow({
  name,
  text,
  mark,
  time,
  picture,
  sign,
  unread = 0,
  pinned,
  muted,
  merchant,
  last,
  ...props
}: Props) {
  const { isTight } = useScreenSize();
  const isNew = unread > 0;
  const heard = [
    name,
    merchant && '商家',
    pinned && '置顶',
    muted && '免打扰',
    isNew && `${unread}条未读`,
    mark,
    text,
    time,
  ];
  const when = (
    <AppText kind="caption" color="textFaint" numberOfLines={1} style={styles.time}>
      {time}
    </AppText>
  );
  return (
    <Touchable
      accessibilityLabel={heard.filter(Boolean).join('，')}
      feel="background"
      style={[styles.row, pinned && styles.pinned]}
      {...props}
    >
      {sign ?? <Avatar uri={picture} letter={initialLetter(name)} size={PICTURE_SIZE} />}
      <View style={styles.words}>
        <View style={[styles.head, isTight && styles.wraps]}>
          <AppText kind="lead" strong={isNew} numberOfLines={2} style={styles.name}>
            {name}
          </AppText>
          {merchant && <Mark label="商家" tone="accent" />}
          {isNew && (muted ? <Dot /> : <Badge count={unread} />)}
          {pinned && <Mark label="置顶" />}
          {muted && <Mark label="免打扰" />}
          {!isTight && when}
        </View>
        <View style={styles.newest}>
          <AppText kind="small" color={isNew ? 'textSoft' : 'textFaint'} numberOfLines={1} style={styles.text}>
            {mark && (
              <AppText kind="small" color="danger">
                {mark}{' '}
              </AppText>
            )}
            {text}
          </AppText>
          {isTight && when}
        </View>
        {!last && <View style={styles.line} />}
      </View>
    </Touchable>
  );
}

/** One whose partner is not known yet. */
export const PaleConversation = () => (
  <Skeleton>
    <View style={styles.row}>
      <SkeletonBlock width={PICTURE_SIZE} height={PICTURE_SIZE} corner={PICTURE_SIZE / 2} />
      <View style={[styles.words, styles.bones]}>
        <SkeletonBlock width={112} height={16} />
        <SkeletonBlock width={184} height={12} />
      </View>
    </View>
  </Skeleton>
);

/** A tag in the middle of its line. */
const Mark = (props: React.ComponentProps<typeof Tag>) => (
  <View>
    <Tag {...props} />
  </View>
);

export const PICTURE_SIZE = 52;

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
  words: { flex: 1, alignSelf: 'stretch', justifyContent: 'center', gap: space.xxs, paddingVertical: space.s },
  bones: { gap: space.s },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  wraps: { flexWrap: 'wrap', rowGap: 0 },
  name: { flexShrink: 1 },
  newest: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  text: { flexShrink: 1 },
  // Long words give way to it.
  time: { flexGrow: 1, flexShrink: 0, textAlign: 'right' },
  line: { position: 'absolute', left: 0, right: 0, bottom: 0, height: 1, backgroundColor: colors.line },
});
