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
import { HoldToTalk } from './HoldToTalk';
import { MessageField } from './MessageField';
import type { OnRecorded } from './useRecorder';

export interface ChatInputHandle {
  /** Puts the panels away. */
  rest: () => void;
  /** Ready for words. */
  focus: () => void;
}

interface Props {
  store: ConversationStore;
  onSend: () => void;
  onEmoji: (emoji: string) => void;
  /** Somebody is about to write. */
  onFocus?: () => void;
  /** What else can be sent, on the panel of the plus. */
  more: { label: string; icon: IconName; light: keyof typeof pastelColors; onPress: () => void }[];
  /** Given where speaking takes the place of the field. */
  onRecorded?: OnRecorded;
  /** Given where a button of its own records: it stands beside the plus. */
  talkButton?: React.ReactNode;
  ref?: React.Ref<ChatInputHandle>;
}

type Panel = 'emoji' | 'more';

const DOUBLE_PRESS_MS = 500;

/** Where one writes, speaks, and finds what else can be sent. What is written belongs to the conversation. */
export function ChatInput({ store, onSend, onEmoji, onFocus, more, onRecorded, talkButton, ref }: Props) {
  const { text, replyTo } = useMessageDraft(store);
  const { bottom } = useSafeAreaInsets();
  const { isVeryNarrow } = useScreenSize();
  const [panel, setPanel] = useState<Panel>();
  const [isSpeaking, setSpeaking] = useState(false);
  const input = useRef<TextInputInstance>(null);
  const sentAt = useRef(-Infinity);
  useImperativeHandle(ref, () => ({
    rest: () => setPanel(undefined),
    focus: () => {
      setPanel(undefined);
      setSpeaking(false);
      // The field may have to come first.
      setTimeout(() => focusInput(input.current));
    },
  }));

  const toggle = (wanted: Panel) => {
    Keyboard.dismiss();
    setPanel(panel === wanted ? undefined : wanted);
  };
  const hasWords = text.trim() !== '';
  const send = () => {
    if (!hasWords) return;
    sentAt.current = performance.now();
    setPanel(undefined);
    onSend();
  };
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
  const smile = (
    <IconButton
      name="xbiaoqing"
      label="表情"
      color={panel === 'emoji' ? 'accent' : 'ink'}
      onPress={() => {
        setSpeaking(false);
        toggle('emoji');
      }}
    />
  );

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
      {isVeryNarrow && !isSpeaking && <View style={styles.row}>{field}</View>}
      <View style={[styles.row, isVeryNarrow && styles.apart]}>
        {onRecorded ? (
          <IconButton
            name={isSpeaking ? 'keyboard' : 'xyuyin'}
            label={isSpeaking ? '键盘' : '语音'}
            onPress={() => {
              setPanel(undefined);
              Keyboard.dismiss();
              setSpeaking(!isSpeaking);
            }}
          />
        ) : (
          smile
        )}
        {isSpeaking && onRecorded ? (
          <HoldToTalk onRecorded={onRecorded} onBegin={() => setPanel(undefined)} />
        ) : (
          !isVeryNarrow && field
        )}
        {onRecorded && smile}
        {hasWords && !isSpeaking ? (
          <View {...keepFocusProps}>
            <Button label="发送" size="small" style={styles.send} onPress={send} />
          </View>
        ) : (
          <>
            <IconButton
              name="more"
              label="更多"
              color={panel === 'more' ? 'accent' : 'ink'}
              // It comes where "发送" has been: the second press of a hurried thumb is not meant for it.
              onPress={() => performance.now() - sentAt.current > DOUBLE_PRESS_MS && toggle('more')}
            />
            {talkButton}
          </>
        )}
      </View>
      {panel === 'emoji' && (
        <EmojiPanel
          onPick={(emoji) => {
            setPanel(undefined);
            onEmoji(emoji);
          }}
        />
      )}
      {panel === 'more' && (
        <View style={styles.tiles}>
          {more.map(({ label, icon, light, onPress }) => (
            <Touchable
              key={label}
              accessibilityLabel={label}
              style={styles.tile}
              onPress={() => {
                setPanel(undefined);
                onPress();
              }}
            >
              <View style={[styles.picture, { backgroundColor: pastelColors[light] }]}>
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
