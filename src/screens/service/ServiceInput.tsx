import { useState, useSyncExternalStore } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { Button } from '../../components/controls/Button';
import { IconButton } from '../../components/controls/IconButton';
import { Icon } from '../../components/icons/Icon';
import { ActionSheet } from '../../components/layers/ActionSheet';
import { colors, MIN_TOUCH_SIZE, radius, space } from '../../components/tokens';
import { EmojiPanel } from '../../domains/chat/EmojiPanel';
import { MessageField } from '../../domains/chat/MessageField';
import { RecordingBar } from '../../domains/chat/RecordingBar';
import { useRecorder } from '../../domains/chat/useRecorder';
import { useScreenSize } from '../../hooks/useScreenSize';
import { keepFocusProps } from '../../platform/view/keepFocus';
import { pickPhotoOrVideo } from '../../services/chat/media/pickPhotoOrVideo';
import { createVoiceEntry } from '../../services/chat/store/entries';
import type { ServiceChat, ServiceChatState } from '../../services/customerService/ServiceChat';

const LONGEST = 200;
/** A screenshot is read by its width, however long it is. */
const PHOTO = { maxWidth: 1920, maxHeight: 8000, quality: 0.8 };
/** A touch in passing records nothing. */
const HOLD_MS = 180;

// Two of the faces consist of two characters.
const FACES = [
  ...'😀😃😄😁😆😅😂🤣😊😇🙂🙃😉😌😍🥰😘😗😙😚😋😛😝😜🤪🤨🧐🤓😎🥸🤩🥳😏😒😞😔😟😕🙁',
  '☹️',
  ...'😣😖😫😩🥺😢😭😤👍👎👏🙌🤝👊✊🤞',
  '✌️',
  ...'🤟🤘👌🤌🤏👋💪',
];

interface Props {
  talk: ServiceChat;
  phase: ServiceChatState['phase'];
  /** Somebody is about to write. */
  onFocus: () => void;
}

/** Where one writes to the service. What needs a person to look at it waits until one is there. */
export function ServiceInput({ talk, phase, onFocus }: Props) {
  const { bottom } = useSafeAreaInsets();
  const { isVeryNarrow } = useScreenSize();
  const text = useSyncExternalStore(talk.subscribe, talk.getDraft);
  const setText = (words: string) => talk.setDraft(words);
  const [isPicking, setPicking] = useState(false);
  const [isChoosing, setChoosing] = useState(false);
  const isServing = phase === 'serving';
  const isLocked = phase === 'ended';
  const { since, cancelling, hold } = useRecorder(
    (file, seconds) => void talk.sendMedia(createVoiceEntry(file, Math.max(1, Math.ceil(seconds)))),
    { delayMs: HOLD_MS, isWanted: isServing, onBegin: () => setPicking(false) },
  );

  const send = () => {
    const words = text.trim();
    if (!words || isLocked) return;
    setText('');
    setPicking(false);
    void talk.sendText(words);
  };
  const sendMedium = async (from: 'album' | 'camera', kind: 'photo' | 'video') => {
    const medium = await pickPhotoOrVideo(from, kind, {
      photos: PHOTO,
      maxVideoMs: 60_000,
      minSeconds: 1,
      onTooLarge: () => talk.addSystemLine('视频过大，当前限制 28MB，请选择更短的视频'),
    });
    if (medium) await talk.sendMedia(medium);
  };

  const sendButton = (
    <View {...keepFocusProps} style={styles.send}>
      <Button kind="ink" size="medium" label="发送" disabled={!text.trim() || isLocked} onPress={send} />
    </View>
  );

  return (
    <View style={[styles.bar, { paddingBottom: Math.max(bottom, 10) }]}>
      {since !== undefined && <RecordingBar since={since} cancelling={cancelling} />}
      <View style={[styles.tools, isVeryNarrow && styles.near]}>
        <IconButton
          name="xbiaoqing"
          label="表情"
          color={isPicking ? 'accent' : 'ink'}
          onPress={() => {
            Keyboard.dismiss();
            setPicking(!isPicking);
          }}
        />
        <IconButton
          name="xtupian"
          label="图片"
          disabled={!isServing}
          onPress={() => void sendMedium('album', 'photo')}
        />
        <IconButton name="xxiangji" label="相机" disabled={!isServing} onPress={() => setChoosing(true)} />
        <IconButton
          name="xbofang"
          label="视频"
          disabled={!isServing}
          onPress={() => void sendMedium('album', 'video')}
        />
        <View
          accessibilityRole="button"
          accessibilityLabel="按住说话"
          aria-disabled={!isServing}
          style={[styles.talk, since !== undefined && styles.speaking]}
          {...(isServing && hold)}
        >
          <Icon name="xyuyin" color={isServing ? (since === undefined ? 'ink' : 'danger') : 'idle'} />
        </View>
        {isVeryNarrow && sendButton}
      </View>
      <View style={styles.row}>
        <MessageField
          value={text}
          maxLength={LONGEST}
          editable={!isLocked}
          placeholder={phase === 'queued' ? '排队中，客服接入后即可发送...' : '请输入您的问题...'}
          onChangeText={setText}
          onFocus={() => {
            setPicking(false);
            onFocus();
          }}
          onSend={send}
        />
        {!isVeryNarrow && sendButton}
      </View>
      {isPicking && (
        <EmojiPanel
          faces={FACES}
          verb="输入"
          onPick={(face) => {
            setText((text + face).length > LONGEST ? text : text + face);
            setPicking(false);
          }}
        />
      )}
      <ActionSheet
        visible={isChoosing}
        title="相机"
        actions={[
          { label: '拍照', onPress: () => void sendMedium('camera', 'photo') },
          { label: '拍摄视频', onPress: () => void sendMedium('camera', 'video') },
        ]}
        onClose={() => setChoosing(false)}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { borderTopWidth: 1, borderTopColor: colors.line, backgroundColor: colors.card },
  tools: { flexDirection: 'row', flexWrap: 'wrap', columnGap: space.m, paddingHorizontal: space.s },
  near: { columnGap: 0 },
  send: { marginLeft: 'auto' },
  talk: {
    width: MIN_TOUCH_SIZE,
    height: MIN_TOUCH_SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.full,
  },
  speaking: { backgroundColor: colors.dangerSoft },
  row: { flexDirection: 'row', alignItems: 'flex-end', gap: space.s, paddingHorizontal: space.l },
});
