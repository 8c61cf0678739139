import { useRef } from 'react';
import { StyleSheet, Text, View, type GestureResponderEvent, type TextStyle, type ViewInstance } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { getContextMenuHandlers } from '../../components/base/getContextMenuHandlers';
import { Touchable } from '../../components/base/Touchable';
import { colors, space } from '../../components/tokens';
import type { Entry } from '../../services/chat/store/entries';
import { ImageContent, VideoContent, VoiceContent } from './MessageContent';
import { MessageQuote } from './MessageQuote';
import { SharedOrderCard } from './SharedOrderCard';

/** Position and size of a message in the window, in pixels. */
export interface ScreenRect {
  x: number;
  y: number;
  width: number;
  height: number;
}

/** What a screen does when the user presses a message. */
export interface MessageActions {
  /** Called on a long press or a right click, to open the message's menu. */
  onOpenMenu?: (entry: Entry, at: ScreenRect) => void;
  onOpenMedia: (entry: Entry) => void;
  onShowQuoted: (id: string) => void;
  onResend: (entry: Entry) => void;
}

export interface BubbleProps {
  entry: Entry;
  conversationID: string;
  /** Name of the sender for screen readers, such as "我" (me). */
  senderLabel: string;
  actions: MessageActions;
  /** The message to which this one replies, if it is loaded. */
  quoted?: Entry;
  getSenderName: (senderId: string | undefined) => string;
  /** Whether the message has another background, for example because its menu is open. */
  isHighlighted?: boolean;
  /** Shows the products of an order that was sent, instead of only "[订单信息]" (order information). */
  showsOrderDetails?: boolean;
  title?: string;
  /** Shown at the bottom of the bubble, such as the time. */
  footer?: React.ReactNode;
}

const HOLD_MS = 400;

/** Shows a message in a bubble. The corner next to the sender is less round. */
export function MessageBubble(props: BubbleProps) {
  const { entry, senderLabel, actions, quoted, getSenderName, isHighlighted, title, footer } = props;
  const { isMe, type, imageUri, replyToMessageId, replyToAbstract } = entry;
  const { onOpenMenu } = actions;
  const frame = useRef<ViewInstance>(null);
  const openMenu = () =>
    frame.current?.measureInWindow((x, y, width, height) => onOpenMenu?.(entry, { x, y, width, height }));
  const longPressProps = onOpenMenu && {
    delayLongPress: HOLD_MS,
    onLongPress: openMenu,
    accessibilityActions: [{ name: 'longpress', label: '更多操作' }],
    onAccessibilityAction: openMenu,
  };
  const isImageOrVideo = (type === 'image' && Boolean(imageUri)) || type === 'video';
  /** Images, videos and voice messages handle presses by themselves, and also have their own accessibility label. */
  const hasOwnPress = isImageOrVideo || type === 'voice';
  const isBare = isImageOrVideo && !footer && !replyToAbstract;
  return (
    <BubbleFrame ref={frame} onSecondaryClick={onOpenMenu && openMenu}>
      <Touchable
        accessibilityRole="none"
        accessible={!hasOwnPress}
        tabIndex={onOpenMenu && !hasOwnPress ? 0 : -1}
        onPress={(event) => isKeyboardEvent(event) && openMenu()}
        style={[
          !isBare && styles.bubble,
          !isBare && (isMe ? styles.own : styles.others),
          isHighlighted && (isMe ? styles.ownLit : styles.othersLit),
          isHighlighted && isBare && styles.ring,
          Boolean(footer) && styles.withFoot,
        ]}
        {...longPressProps}
      >
        {!hasOwnPress && <Text style={styles.unseen}>{senderLabel}：</Text>}
        {(replyToAbstract || replyToMessageId) && (
          <MessageQuote
            entry={entry}
            quoted={quoted}
            getSenderName={getSenderName}
            onPress={() => replyToMessageId && actions.onShowQuoted(replyToMessageId)}
          />
        )}
        {Boolean(title) && (
          <AppText kind="lead" strong>
            {title}
          </AppText>
        )}
        <Content {...props} hold={longPressProps} />
        {footer && <View style={styles.foot}>{footer}</View>}
      </Touchable>
    </BubbleFrame>
  );
}

interface FrameProps {
  ref: React.Ref<ViewInstance>;
  onSecondaryClick?: () => void;
  children: React.ReactNode;
}

const BubbleFrame = ({ ref, onSecondaryClick, children }: FrameProps) => (
  <View ref={ref} style={styles.room} {...(onSecondaryClick && getContextMenuHandlers(onSecondaryClick))}>
    {children}
  </View>
);

type Hold = React.ComponentProps<typeof VoiceContent>['longPressProps'];

function Content(props: BubbleProps & { hold: Hold }): React.JSX.Element {
  const { entry, senderLabel, conversationID, actions, showsOrderDetails: withOrders, hold } = props;
  const open = () => actions.onOpenMedia(entry);
  switch (entry.type) {
    case 'image':
      return entry.imageUri ? (
        <ImageContent entry={entry} senderLabel={senderLabel} longPressProps={hold} onOpen={open} />
      ) : (
        <MessageText>[图片]</MessageText>
      );
    case 'video':
      return <VideoContent entry={entry} senderLabel={senderLabel} longPressProps={hold} onOpen={open} />;
    case 'voice':
      return (
        <VoiceContent entry={entry} senderLabel={senderLabel} conversationID={conversationID} longPressProps={hold} />
      );
    case 'emoji':
      return <AppText style={styles.emoji}>{entry.content || '😊'}</AppText>;
    case 'order':
      return withOrders && entry.orderData ? (
        <SharedOrderCard {...entry.orderData} />
      ) : (
        <MessageText>[订单信息]</MessageText>
      );
    case 'custom':
      return <MessageText>[未知消息类型]</MessageText>;
    case 'text':
      return <MessageText>{entry.content}</MessageText>;
  }
}

const MessageText = ({ children }: { children: string }) => (
  <AppText isLongText kind="lead">
    {children}
  </AppText>
);

/**
 * Returns whether a press comes from the keyboard: only keyboard events have a `key`. The Enter key opens the message's
 * menu at once, while touch users need a long press.
 */
const isKeyboardEvent = (event: GestureResponderEvent) => 'key' in event;

const CORNER = 18;
const POINTED_CORNER = 6;
const RING_WIDTH = 4;

const styles = StyleSheet.create({
  // Limits the width, so that long words break instead of leaving the screen.
  room: { maxWidth: '100%' },
  bubble: { paddingVertical: space.m, paddingHorizontal: space.l, borderRadius: CORNER },
  own: { borderTopRightRadius: POINTED_CORNER, backgroundColor: colors.ownBubble },
  others: { borderTopLeftRadius: POINTED_CORNER, backgroundColor: colors.card },
  ownLit: { backgroundColor: colors.ownBubbleHighlighted },
  othersLit: { backgroundColor: colors.bubbleHighlighted },
  /** Frames a highlighted image or video with the background colour, without moving it. */
  ring: { margin: -RING_WIDTH, padding: RING_WIDTH, borderRadius: CORNER + RING_WIDTH },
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
