/*
 * Renders the bar under a chat, in which the user types, speaks, picks an emoji or chooses another
 * action. The text and the quoted message come from the conversation's store, and edits go back
 * there, so `onSend` gets no arguments. Local state holds just the open panel, the choice between
 * typing and speaking, and the time of the last sending. At most one panel is open, and focusing
 * the field, sending, recording or switching modes closes it. The screen can control the bar
 * through a `ChatInputHandle`.
 */
import { useImperativeHandle, useRef, useState } from 'react';
import { Keyboard, StyleSheet, View, type TextInputInstance } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { AppText } from '../../components/base/AppText';
import { Touchable } from '../../components/base/Touchable';
import { Button } from '../../components/controls/Button';
import { IconButton } from '../../components/controls/IconButton';
import { TextLink } from '../../components/controls/TextLink';
import { Icon } from '../../components/icons/Icon';
import type { IconName } from '../../components/icons/iconShapes';
import { colors, pastelColors, radius, space } from '../../components/tokens';
import { useScreenSize } from '../../hooks/useScreenSize';
import { focusInput } from '../../platform/view/focusInput';
import { keepFocusProps } from '../../platform/view/keepFocus';
import { getReplyAbstract } from '../../services/chat/replyData';
import { MAX_TEXT_LENGTH, type ConversationStore } from '../../services/chat/store/ConversationStore';
import { useMessageDraft } from '../../services/chat/store/useConversationStore';
import { EmojiPanel } from './EmojiPanel';
import { HoldToTalkButton } from './HoldToTalkButton';
import { MessageField } from './MessageField';
import type { OnRecorded } from './useHoldToRecord';

export interface ChatInputHandle {
  /** Closes the panels with emojis and other actions. */
  closePanels: () => void;
  /** Moves the focus to the text field, so that the user can type. */
  focus: () => void;
}

/**
 * The label of an entry in `moreActions` serves as its React key, so two actions must not share
 * one. The code doesn't enforce the choice between `onRecorded` and `recordButton`: if both are
 * set, both are rendered.
 */
interface Props {
  store: ConversationStore;
  /**
   * Called without the text, which the receiver has to take from the draft in the store. Blank
   * text never gets here.
   */
  onSend: () => void;
  /**
   * Receives the picked emoji after the panel has been told to close. The bar doesn't put it into
   * the draft itself.
   */
  onEmoji: (emoji: string) => void;
  onFocus?: () => void;
  /** Buttons on the panel behind "更多" (more), such as taking a photo. */
  moreActions: { label: string; icon: IconName; pastelColor: keyof typeof pastelColors; onPress: () => void }[];
  /** Set this to offer voice messages: a button then switches between typing and speaking. */
  onRecorded?: OnRecorded;
  /** The screen's own button for voice messages, next to "更多" (more). Use it instead of `onRecorded`. */
  recordButton?: React.ReactNode;
  ref?: React.Ref<ChatInputHandle>;
}

/**
 * A single value stands for both panels, so they can't be open together. Undefined means that
 * neither is open.
 */
type Panel = 'emoji' | 'more';

/**
 * A tap on "更多" counts only if more than this time has passed since sending. After sending at 1000
 * ms, a tap at 1300 ms is ignored, and one at 1600 ms opens the panel.
 */
const DOUBLE_PRESS_MS = 500;

/**
 * Input bar of a chat for text, emojis, voice messages and files. The draft belongs to the conversation, and stays when
 * the screen is closed.
 */
export function ChatInput({ store, onSend, onEmoji, onFocus, moreActions, onRecorded, recordButton, ref }: Props) {
  const { text, replyTo } = useMessageDraft(store);
  const { bottom } = useSafeAreaInsets();
  const { isVeryNarrow } = useScreenSize();
  const [panel, setPanel] = useState<Panel>();
  const [showsHoldToTalk, setShowsHoldToTalk] = useState(false);
  const input = useRef<TextInputInstance>(null);
  // Starts at minus infinity, so that the difference to the current time is infinite and "更多"
  // works before anything has been sent. It is a ref because a change needs no new render.
  const sentAt = useRef(-Infinity);
  // `focus` also leaves the voice mode, since the text field isn't rendered there. That is why the
  // focusing waits for a timeout: `input.current` is read when the timeout fires, not when `focus`
  // is called.
  useImperativeHandle(ref, () => ({
    closePanels: () => setPanel(undefined),
    focus: () => {
      setPanel(undefined);
      setShowsHoldToTalk(false);
      // The text field may appear only with the next render.
      setTimeout(() => focusInput(input.current));
    },
  }));

  // Closes the wanted panel if it is open, and otherwise replaces whatever is open: with "emoji"
  // open, "emoji" leads to no panel and "more" to the other one. The keyboard goes first, so that
  // it doesn't take up space together with the panel.
  const togglePanel = (wanted: Panel) => {
    Keyboard.dismiss();
    setPanel(panel === wanted ? undefined : wanted);
  };
  // Text of spaces or line breaks counts as empty: the bar then keeps showing "更多" instead of
  // "发送". Trimming affects this check only, and the draft keeps its spaces.
  const hasText = text.trim() !== '';
  const send = () => {
    // Needed although the send button is hidden for blank text, because the text field calls
    // `send` too.
    if (!hasText) return;
    // Must be noted before the draft empties, as "更多" then takes the place of the send button and
    // compares its taps with this time.
    sentAt.current = performance.now();
    setPanel(undefined);
    onSend();
  };
  // Kept in a variable because it has two possible places: a row of its own on very narrow
  // screens, or between the buttons. The conditions exclude each other, so `input` refers to one
  // field at most. If a change of width moves the field, React mounts it anew, but the text
  // survives in the store.
  const field = (
    <MessageField
      ref={input}
      maxLength={MAX_TEXT_LENGTH}
      value={text}
      onChangeText={(text) => store.changeDraft({ text })}
      onFocus={() => {
        setPanel(undefined);
        onFocus?.();
      }}
      onSend={send}
    />
  );
  // Stands to the left of the field, or to the right if `onRecorded` is set, because the switch
  // for voice messages then takes the left place.
  const emojiButton = (
    <IconButton
      name="xbiaoqing"
      label="表情"
      color={panel === 'emoji' ? 'accent' : 'ink'}
      onPress={() => {
        // Brings back the text field if the user was in voice mode, so the emoji panel opens below
        // a field and not below the button for recording.
        setShowsHoldToTalk(false);
        togglePanel('emoji');
      }}
    />
  );

  // The bottom padding is the larger of the safe area and 10: an inset of 34 gives 34, and an
  // inset of 0 gives 10. In voice mode, "更多" stays visible even if the draft has text, since the
  // send button belongs to typing.
  return (
    <View style={[styles.bar, { paddingBottom: Math.max(bottom, 10) }]}>
      {replyTo && (
        <View style={styles.reply}>
          <AppText kind="small" color="textSoft" numberOfLines={1} style={styles.quoted}>
            回复: {getReplyAbstract(replyTo)}
          </AppText>
          <TextLink label="取消" onPress={() => store.changeDraft({ replyTo: undefined })} />
        </View>
      )}
      {isVeryNarrow && !showsHoldToTalk && <View style={styles.row}>{field}</View>}
      <View style={[styles.row, isVeryNarrow && styles.apart]}>
        {onRecorded ? (
          <IconButton
            name={showsHoldToTalk ? 'keyboard' : 'xyuyin'}
            label={showsHoldToTalk ? '键盘' : '语音'}
            onPress={() => {
              // Panel and keyboard both close in either direction. Returning to typing shows the
              // field, but this handler doesn't focus it.
              setPanel(undefined);
              Keyboard.dismiss();
              setShowsHoldToTalk(!showsHoldToTalk);
            }}
          />
        ) : (
          emojiButton
        )}
        {showsHoldToTalk && onRecorded ? (
          <HoldToTalkButton onRecorded={onRecorded} onStart={() => setPanel(undefined)} />
        ) : (
          !isVeryNarrow && field
        )}
        {onRecorded && emojiButton}
        {hasText && !showsHoldToTalk ? (
          <View {...keepFocusProps}>
            <Button label="发送" size="small" style={styles.send} onPress={send} />
          </View>
        ) : (
          <>
            <IconButton
              name="more"
              label="更多"
              color={panel === 'more' ? 'accent' : 'ink'}
              // After sending, this button appears in the place of "发送" (send). Ignore the second tap of a quick double
              // tap.
              onPress={() => performance.now() - sentAt.current > DOUBLE_PRESS_MS && togglePanel('more')}
            />
            {recordButton}
          </>
        )}
      </View>
      {panel === 'emoji' && (
        <EmojiPanel
          onPick={(emoji) => {
            // The panel closes after each pick, so a second emoji needs the panel to be opened
            // again.
            setPanel(undefined);
            onEmoji(emoji);
          }}
        />
      )}
      {panel === 'more' && (
        <View style={styles.tiles}>
          {moreActions.map(({ label, icon, pastelColor, onPress }) => (
            <Touchable
              key={label}
              accessibilityLabel={label}
              style={styles.tile}
              onPress={() => {
                // Closes the panel before the action starts, so that it isn't still open when the
                // user comes back from, say, another screen.
                setPanel(undefined);
                onPress();
              }}
            >
              <View style={[styles.picture, { backgroundColor: pastelColors[pastelColor] }]}>
                <Icon name={icon} size={28} />
              </View>
              <AppText kind="small">{label}</AppText>
            </Touchable>
          ))}
        </View>
      )}
    </View>
  );
}

/**
 * Rows align at the bottom, so the buttons stay at the lower edge while the field grows. Each tile
 * takes a quarter of the width and the tiles don't wrap, so four actions fill the panel.
 */
const styles = StyleSheet.create({
  bar: { borderTopWidth: 1, borderTopColor: colors.line, backgroundColor: colors.card },
  reply: { flexDirection: 'row', alignItems: 'center', gap: space.m, paddingTop: space.s, paddingHorizontal: space.l },
  quoted: { flex: 1 },
  row: { flexDirection: 'row', alignItems: 'flex-end', paddingTop: space.s, paddingHorizontal: space.s },
  apart: { justifyContent: 'space-between' },
  send: { alignSelf: 'center', marginHorizontal: space.xs, marginBottom: 6 },
  tiles: { flexDirection: 'row', paddingTop: space.m, paddingHorizontal: space.s, paddingBottom: space.m },
  tile: { width: '25%', minHeight: 96, alignItems: 'center', gap: space.s },
  picture: { width: 60, height: 60, alignItems: 'center', justifyContent: 'center', borderRadius: radius.l },
});
