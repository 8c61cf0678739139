import { useRef } from 'react';
import { StyleSheet, Text, View, type GestureResponderEvent, type TextStyle, type ViewInstance } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { secondaryClickHandlers } from '../../components/base/secondaryClickHandlers';
import { Touchable } from '../../components/base/Touchable';
import { colors, space } from '../../components/tokens';
import type { Entry } from '../../services/chat/store/entries';
import { PictureContent, VideoContent, VoiceContent } from './MessageContent';
import { OrderPaper } from './OrderPaper';
import { Quote } from './Quote';

/** Where a message lies in the window. */
export interface Spot {
  x: number;
  y: number;
  width: number;
  height: number;
}

/** What can be done with a message, all of it the screen's. */
export interface MessageActions {
  /** Lists what else can be done with it. */
  onHold?: (entry: Entry, at: Spot) => void;
  onOpenMedium: (entry: Entry) => void;
  onShowQuoted: (id: string) => void;
  onResend: (entry: Entry) => void;
}

export interface BubbleProps {
  entry: Entry;
  conversationID: string;
  /** Whose it is, for those who listen. */
  speaker: string;
  actions: MessageActions;
  /** The message that it answers, when it is held. */
  quoted?: Entry;
  nameOf: (senderId: string | undefined) => string;
  /** A quote has led here. */
  lit?: boolean;
  /** Orders are shown whole, not only named. */
  withOrders?: boolean;
  /** Above its words. */
  title?: string;
  /** At its lower edge, such as the time. */
  foot?: React.ReactNode;
}

const HOLD_MS = 400;

/** What somebody said, in a bubble whose corner points to them. */
export function MessageBubble(props: BubbleProps) {
  const { entry, speaker, actions, quoted, nameOf, lit, title, foot } = props;
  const { isMe, type, imageUri, replyToMessageId, replyToAbstract } = entry;
  const { onHold } = actions;
  const room = useRef<ViewInstance>(null);
  const list = () => room.current?.measureInWindow((x, y, width, height) => onHold?.(entry, { x, y, width, height }));
  const hold = onHold && {
    delayLongPress: HOLD_MS,
    onLongPress: list,
    accessibilityActions: [{ name: 'longpress', label: '更多操作' }],
    onAccessibilityAction: list,
  };
  const isMedium = (type === 'image' && Boolean(imageUri)) || type === 'video';
  /** Something in it is pressed by itself, and stands for the whole. */
  const isPressedWithin = isMedium || type === 'voice';
  const isBare = isMedium && !foot && !replyToAbstract;
  return (
    <Room ref={room} onSecondaryClick={onHold && list}>
      <Touchable
        accessibilityRole="none"
        accessible={!isPressedWithin}
        tabIndex={onHold && !isPressedWithin ? 0 : -1}
        onPress={(event) => isByKey(event) && list()}
        style={[
          !isBare && styles.bubble,
          !isBare && (isMe ? styles.own : styles.others),
          lit && (isMe ? styles.ownLit : styles.othersLit),
          Boolean(foot) && styles.withFoot,
        ]}
        {...hold}
      >
        {!isPressedWithin && <Text style={styles.unseen}>{speaker}：</Text>}
        {(replyToAbstract || replyToMessageId) && (
          <Quote
            entry={entry}
            quoted={quoted}
            nameOf={nameOf}
            onPress={() => replyToMessageId && actions.onShowQuoted(replyToMessageId)}
          />
        )}
        {Boolean(title) && (
          <AppText kind="lead" strong>
            {title}
          </AppText>
        )}
        <Content {...props} hold={hold} />
        {foot && <View style={styles.foot}>{foot}</View>}
      </Touchable>
    </Room>
  );
}

interface RoomProps {
  ref: React.Ref<ViewInstance>;
  onSecondaryClick?: () => void;
  children: React.ReactNode;
}

const Room = ({ ref, onSecondaryClick, children }: RoomProps) => (
  <View ref={ref} style={styles.room} {...(onSecondaryClick && secondaryClickHandlers(onSecondaryClick))}>
    {children}
  </View>
);

type Hold = React.ComponentProps<typeof VoiceContent>['hold'];

function Content(props: BubbleProps & { hold: Hold }): React.JSX.Element {
  const { entry, speaker, conversationID, actions, withOrders, hold } = props;
  const open = () => actions.onOpenMedium(entry);
  switch (entry.type) {
    case 'image':
      return entry.imageUri ? (
        <PictureContent entry={entry} speaker={speaker} hold={hold} onOpen={open} />
      ) : (
        <Words>[图片]</Words>
      );
    case 'video':
      return <VideoContent entry={entry} speaker={speaker} hold={hold} onOpen={open} />;
    case 'voice':
      return <VoiceContent entry={entry} speaker={speaker} conversationID={conversationID} hold={hold} />;
    case 'emoji':
      return <AppText style={styles.emoji}>{entry.content || '😊'}</AppText>;
    case 'order':
      return withOrders && entry.orderData ? <OrderPaper {...entry.orderData} /> : <Words>[订单信息]</Words>;
    case 'custom':
      return <Words>[未知消息类型]</Words>;
    case 'text':
      return <Words>{entry.content}</Words>;
  }
}

const Words = ({ children }: { children: string }) => (
  <AppText isLongText kind="lead">
    {children}
  </AppText>
);

/** A touch has to hold; the Enter key, of which browsers hand on the event itself, does not. */
const isByKey = (event: GestureResponderEvent) => 'key' in event;

const CORNER = 18;
const POINT = 6;

const styles = StyleSheet.create({
  // Long words break rather than leave the screen.
  room: { maxWidth: '100%' },
  bubble: { paddingVertical: space.m, paddingHorizontal: space.l, borderRadius: CORNER },
  own: { borderTopRightRadius: POINT, backgroundColor: colors.ownBubble },
  others: { borderTopLeftRadius: POINT, backgroundColor: colors.card },
  ownLit: { backgroundColor: colors.ownBubbleHighlighted },
  othersLit: { backgroundColor: colors.bubbleHighlighted },
  withFoot: { paddingBottom: space.s },
  foot: { alignItems: 'flex-end', marginTop: space.xs },
  emoji: { fontSize: 48, lineHeight: 60 },
  unseen: {
    position: 'absolute',
    width: 1,
    height: 1,
    overflow: 'hidden',
    color: colors.transparent,
    userSelect: 'none',
  } as TextStyle,
});
