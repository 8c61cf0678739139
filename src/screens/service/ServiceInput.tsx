/*
 * Draws the bar at the bottom of the customer service chat and hands what the user enters to
 * `chat`. Text lives in the chat's draft store: the field and the emoji panel write to it, and
 * `send` trims it, clears it and passes it on. Photos and videos go from the picker to
 * `chat.sendMedia`, and voice recordings reach the same method through the hold-to-record hook.
 * `phase` decides what is usable: media needs `serving`, while text is blocked only in `ended`.
 * The emoji panel gives way whenever the field gets focus, a recording starts or a message is
 * sent.
 */
import { useState } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useStore } from 'zustand';

import { Button } from '../../components/controls/Button';
import { IconButton } from '../../components/controls/IconButton';
import { Icon } from '../../components/icons/Icon';
import { ActionSheet } from '../../components/layers/ActionSheet';
import { colors, MIN_TOUCH_SIZE, radius, space } from '../../components/tokens';
import { EmojiPanel } from '../../domains/chat/EmojiPanel';
import { MessageField } from '../../domains/chat/MessageField';
import { RecordingBar } from '../../domains/chat/RecordingBar';
import { useHoldToRecord } from '../../domains/chat/useHoldToRecord';
import { useScreenSize } from '../../hooks/useScreenSize';
import { keepFocusProps } from '../../platform/view/keepFocus';
import { pickPhotoOrVideo } from '../../services/chat/media/pickPhotoOrVideo';
import { createVoiceEntry } from '../../services/chat/store/entries';
import type { ServiceChat, ServiceChatState } from '../../services/customerService/ServiceChat';

/**
 * Applied in two places, because picked emojis go straight into the draft and so bypass the
 * field's own `maxLength`.
 */
const MAX_MESSAGE_LENGTH = 200;
/** Allows very tall images, so that long screenshots stay readable. */
const PHOTO_LIMITS = { maxWidth: 1920, maxHeight: 8000, quality: 0.8 };
/** How long the button must be held before recording starts, so that a short tap records nothing. */
const RECORD_DELAY_MS = 180;

// Two of these emojis consist of two characters, and must not be split by the spread operator.
const EMOJIS = [
  ...'😀😃😄😁😆😅😂🤣😊😇🙂🙃😉😌😍🥰😘😗😙😚😋😛😝😜🤪🤨🧐🤓😎🥸🤩🥳😏😒😞😔😟😕🙁',
  '☹️',
  ...'😣😖😫😩🥺😢😭😤👍👎👏🙌🤝👊✊🤞',
  '✌️',
  ...'🤟🤘👌🤌🤏👋💪',
];

interface Props {
  chat: ServiceChat;
  /**
   * Any value other than `serving` disables the media buttons, but only `ended` locks the text
   * field and the send button.
   */
  phase: ServiceChatState['phase'];
  onFocus: () => void;
}

/** Input bar of the customer service chat. Photos, videos and voice messages can only be sent to a human agent. */
export function ServiceInput({ chat, phase, onFocus }: Props) {
  const { bottom } = useSafeAreaInsets();
  const { isVeryNarrow } = useScreenSize();
  // The draft belongs to the chat and not to this component, so unmounting the bar doesn't by
  // itself discard what was typed.
  const text = useStore(chat.draft);
  const setDraft = (words: string) => chat.setDraft(words);
  const [isEmojiPanelOpen, setEmojiPanelOpen] = useState(false);
  const [isCameraMenuOpen, setCameraMenuOpen] = useState(false);
  // Not the opposite of `isLocked`: in the `queued` phase both are false, so the user can write
  // and send text but no media.
  const isServing = phase === 'serving';
  const isLocked = phase === 'ended';
  // `startedAt` is undefined unless a recording is running, and so also controls the recording bar
  // and the colours of the voice button. The length is rounded up to whole seconds and is at least
  // 1: 3.2 seconds become 4, and 0 would become 1. The press handlers in `buttonProps` are
  // attached only while an agent is serving.
  const { startedAt, isCancelling, buttonProps } = useHoldToRecord(
    (file, seconds) => void chat.sendMedia(createVoiceEntry(file, Math.max(1, Math.ceil(seconds)))),
    { delayMs: RECORD_DELAY_MS, isEnabled: isServing, onStart: () => setEmojiPanelOpen(false) },
  );

  const send = () => {
    const trimmedText = text.trim();
    // Repeats the conditions of the send button, because the field's `onSend` calls this function
    // without going through the button. Text of nothing but spaces counts as empty.
    if (!trimmedText || isLocked) return;
    // The field is emptied at once, without waiting for the chat. The message isn't affected,
    // because `trimmedText` already holds it.
    setDraft('');
    setEmojiPanelOpen(false);
    void chat.sendText(trimmedText);
  };
  // Serves all four media actions: photo or video, each from the album or the camera. If the
  // picker returns nothing, nothing is sent.
  const pickAndSend = async (from: 'album' | 'camera', kind: 'photo' | 'video') => {
    const media = await pickPhotoOrVideo(from, kind, {
      photos: PHOTO_LIMITS,
      maxVideoMs: 60_000,
      minSeconds: 1,
      // The size limit isn't among these options, so changing the number in this text doesn't
      // change what counts as too large.
      onTooLarge: () => chat.addSystemLine('视频过大，当前限制 28MB，请选择更短的视频'),
    });
    if (media) await chat.sendMedia(media);
  };

  // Built once and placed in one of two spots: in the row of tools on very narrow screens,
  // otherwise beside the text field.
  const sendButton = (
    <View {...keepFocusProps} style={styles.send}>
      <Button kind="ink" size="medium" label="发送" disabled={!text.trim() || isLocked} onPress={send} />
    </View>
  );

  // The bottom padding follows the safe area but never drops below 10: an inset of 34 gives 34, an
  // inset of 0 gives 10.
  return (
    <View style={[styles.bar, { paddingBottom: Math.max(bottom, 10) }]}>
      {startedAt !== undefined && <RecordingBar startedAt={startedAt} isCancelling={isCancelling} />}
      <View style={[styles.tools, isVeryNarrow && styles.near]}>
        <IconButton
          name="xbiaoqing"
          label="表情"
          color={isEmojiPanelOpen ? 'accent' : 'ink'}
          onPress={() => {
            Keyboard.dismiss();
            setEmojiPanelOpen(!isEmojiPanelOpen);
          }}
        />
        <IconButton
          name="xtupian"
          label="图片"
          disabled={!isServing}
          onPress={() => void pickAndSend('album', 'photo')}
        />
        <IconButton name="xxiangji" label="相机" disabled={!isServing} onPress={() => setCameraMenuOpen(true)} />
        <IconButton
          name="xbofang"
          label="视频"
          disabled={!isServing}
          onPress={() => void pickAndSend('album', 'video')}
        />
        <View
          accessibilityRole="button"
          accessibilityLabel="按住说话"
          aria-disabled={!isServing}
          style={[styles.voiceButton, startedAt !== undefined && styles.speaking]}
          {...(isServing && buttonProps)}
        >
          <Icon name="xyuyin" color={isServing ? (startedAt === undefined ? 'ink' : 'danger') : 'idle'} />
        </View>
        {isVeryNarrow && sendButton}
      </View>
      <View style={styles.row}>
        <MessageField
          value={text}
          maxLength={MAX_MESSAGE_LENGTH}
          editable={!isLocked}
          placeholder={phase === 'queued' ? '排队中，客服接入后即可发送...' : '请输入您的问题...'}
          onChangeText={setDraft}
          onFocus={() => {
            // The counterpart of the emoji button, which dismisses the keyboard: the panel and the
            // keyboard shouldn't take up space together.
            setEmojiPanelOpen(false);
            onFocus();
          }}
          onSend={send}
        />
        {!isVeryNarrow && sendButton}
      </View>
      {isEmojiPanelOpen && (
        <EmojiPanel
          emojis={EMOJIS}
          verb="输入"
          onPick={(emoji) => {
            // The emoji is added at the end of the draft, or dropped whole if it doesn't fit.
            // `length` counts UTF-16 units, and 😀 takes two: with 198 units in the draft it still
            // fits, with 199 the sum is 201 and the text stays as it is.
            setDraft((text + emoji).length > MAX_MESSAGE_LENGTH ? text : text + emoji);
            setEmojiPanelOpen(false);
          }}
        />
      )}
      <ActionSheet
        visible={isCameraMenuOpen}
        title="相机"
        actions={[
          { label: '拍照', onPress: () => void pickAndSend('camera', 'photo') },
          { label: '拍摄视频', onPress: () => void pickAndSend('camera', 'video') },
        ]}
        onClose={() => setCameraMenuOpen(false)}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { borderTopWidth: 1, borderTopColor: colors.line, backgroundColor: colors.card },
  tools: { flexDirection: 'row', flexWrap: 'wrap', columnGap: space.m, paddingHorizontal: space.s },
  near: { columnGap: 0, paddingVertical: space.xs, paddingRight: space.xl },
  send: { marginLeft: 'auto' },
  voiceButton: {
    width: MIN_TOUCH_SIZE,
    height: MIN_TOUCH_SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.full,
  },
  speaking: { backgroundColor: colors.dangerSoft },
  row: { flexDirection: 'row', alignItems: 'flex-end', gap: space.s, paddingHorizontal: space.l },
});
