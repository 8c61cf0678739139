/*
 * Shows a group's conversation: a header with the group's name and member count, the messages, and
 * the input bar. GroupChat reads the route parameters and the sign-in state, and mounts
 * ChatContent only if there is a group to show. In ChatContent, the message list, the input and
 * the sending hook share one conversation store, so text, emoji, photos, voice and orders all end
 * up in the same conversation. Two refs let the parts act on each other: touching the list or
 * starting a recording closes the input's panels, and focusing the input scrolls the list to its
 * end.
 */
import { useRef, useState } from 'react';
import { StyleSheet, View, type ViewStyle } from 'react-native';

import { IconButton } from '../../../components/controls/IconButton';
import { Icon } from '../../../components/icons/Icon';
import { SignedOutState } from '../../../components/page/PageState';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { colors, MIN_TOUCH_SIZE, radius } from '../../../components/tokens';
import { ChatInput, type ChatInputHandle } from '../../../domains/chat/ChatInput';
import { ConversationView } from '../../../domains/chat/ConversationView';
import { createConfirmedDeleteAction, createCopyAction } from '../../../domains/chat/menuActions';
import type { MessageListHandle } from '../../../domains/chat/MessageList';
import { MessageMenu, type MessageMenuState } from '../../../domains/chat/MessageMenu';
import { RecordingBar } from '../../../domains/chat/RecordingBar';
import { useHoldToRecord } from '../../../domains/chat/useHoldToRecord';
import { useLatestResult } from '../../../hooks/useLatestResult';
import { useMessageSending } from '../../../hooks/useMessageSending';
import { presentAlert } from '../../../platform/alerts/alert';
import { deleteLocalFile } from '../../../platform/storage/localFiles';
import { pickPhotoOrVideo } from '../../../services/chat/media/pickPhotoOrVideo';
import { createVoiceEntry } from '../../../services/chat/store/entries';
import { useConversationStore } from '../../../services/chat/store/useConversationStore';
import { useParams } from '../../../services/navigation/useParams';
import { loadGroups } from '../../../services/people/chatContacts';
import { useAuth } from '../../../services/session/AuthContext';
import { GroupMessageRow } from './GroupMessageRow';
import { OrderPickerSheet } from './OrderPickerSheet';

export function GroupChat() {
  // Without a groupId, the page shows its header but no conversation. A missing memberCount is
  // loaded below, and a missing name is replaced by the general word for a group chat.
  const { groupId = '', groupName = '群聊', memberCount } = useParams('GroupChat');
  const { isLoggedIn, isLoading } = useAuth();
  // If the previous screen didn't know the number of members yet, load it.
  const { data: loadedCount = 3, isLoading: loading } = useLatestResult(
    isLoggedIn && memberCount === undefined ? groupId : undefined,
    async (id) => (await loadGroups()).data?.find((group) => group.groupId === id)?.memberCount,
  );
  // The count from the route wins over the loaded one, and a 0 from the route is kept, because ??
  // only replaces null and undefined. With memberCount 12 the subtitle is "12人". While the count
  // loads, a non-breaking space stands in its place, so that the subtitle isn't an empty string.
  const note = loading ? '\u00A0' : `${memberCount ?? loadedCount}人`;
  const settings = <IconButton name="xgengduo" label="群聊设置" onPress={() => presentAlert('提示', '群聊设置功能')} />;
  // While isLoading is true, it isn't settled yet whether the user is signed in, so the signed-out
  // page must wait. During that time ChatContent is already mounted if there is a groupId.
  const isSignedOut = !isLoggedIn && !isLoading;
  return (
    <Screen scroll={false} header={<ScreenHeader title={groupName} subtitle={note} right={settings} />}>
      {isSignedOut ? (
        <SignedOutState title="登录后聊天" />
      ) : (
        groupId !== '' && <ChatContent key={groupId} groupId={groupId} />
      )}
    </Screen>
  );
}

/**
 * GroupChat gives this component the groupId as its key. Another group therefore mounts it anew,
 * and an open menu or order sheet isn't carried over from the previous group.
 */
function ChatContent({ groupId }: { groupId: string }) {
  // The prefix marks the conversation as one of a group: groupId "42" opens the store for
  // "group_42".
  const store = useConversationStore(`group_${groupId}`);
  const { sendDraft, send, resend } = useMessageSending(store);
  // Both refs are null until their components have mounted, hence the optional calls on them
  // below.
  const inputRef = useRef<ChatInputHandle>(null);
  const conversationRef = useRef<Pick<MessageListHandle, 'scrollToEnd'>>(null);
  const [choosing, setChoosing] = useState(false);
  // Undefined means that no menu is open. The key stored here also highlights the row that the
  // menu belongs to, so closing the menu ends that highlight too.
  const [menu, setMenu] = useState<MessageMenuState>();
  // While startedAt is defined, the recording bar is shown and the button has its speaking colour.
  // The button only reacts to being held because buttonProps is spread on it.
  const { startedAt, isCancelling, buttonProps } = useHoldToRecord(
    (file, seconds) => {
      // A recording of less than a second is deleted instead of sent. Others are rounded down: 0.9
      // seconds is dropped, 4.7 seconds is sent as 4, and the length sent is never 0. A failed
      // deletion is ignored, because nothing here depends on it and it would otherwise end as an
      // unhandled rejection.
      if (seconds >= 1) send(createVoiceEntry(file, Math.floor(seconds)));
      else void deleteLocalFile(file).catch(() => {});
    },
    { onStart: () => inputRef.current?.closePanels() },
  );

  const pickAndSendImage = async (from: 'album' | 'camera') => {
    const picture = await pickPhotoOrVideo(from, 'photo');
    // Nothing is sent if the picker returns no picture.
    if (picture) send(picture);
  };
  return (
    <>
      {startedAt !== undefined && <RecordingBar startedAt={startedAt} isCancelling={isCancelling} />}
      <ConversationView
        ref={conversationRef}
        store={store}
        onTouch={() => inputRef.current?.closePanels()}
        renderRow={(entry, { before, after, quoted, isHighlighted, onOpenMedia, onShowQuoted }) => (
          <GroupMessageRow
            entry={entry}
            before={before}
            after={after}
            conversationID={store.id}
            quoted={quoted}
            isHighlighted={isHighlighted || entry.key === menu?.key}
            getSenderName={(sender) => quoted?.senderName || sender || '对方'}
            actions={{
              onOpenMedia,
              onShowQuoted,
              onResend: resend,
              // In groups, only a message that couldn't be sent has a menu: the user can copy or delete it.
              onOpenMenu:
                entry.sending === 'failed'
                  ? ({ key }, position) =>
                      setMenu({
                        position,
                        key,
                        actions: [createCopyAction(entry), createConfirmedDeleteAction(() => store.remove(entry))],
                      })
                  : undefined,
            }}
          />
        )}
      />
      <ChatInput
        ref={inputRef}
        store={store}
        onSend={sendDraft}
        onFocus={() => conversationRef.current?.scrollToEnd()}
        onEmoji={(content) => send({ type: 'emoji', content })}
        recordButton={
          <View
            accessibilityRole="button"
            accessibilityLabel="按住说话"
            style={[styles.talk, startedAt !== undefined && styles.speaking]}
            {...buttonProps}
          >
            <Icon name="xyuyin" />
          </View>
        }
        moreActions={[
          { label: '相册', icon: 'picture', pastelColor: 'mint', onPress: () => void pickAndSendImage('album') },
          { label: '拍摄', icon: 'camera', pastelColor: 'sky', onPress: () => void pickAndSendImage('camera') },
          { label: '订单', icon: 'xtuikuanshouhou', pastelColor: 'peach', onPress: () => setChoosing(true) },
        ]}
      />
      <MessageMenu open={menu} onClose={() => setMenu(undefined)} />
      <OrderPickerSheet
        visible={choosing}
        onClose={() => setChoosing(false)}
        onChoose={(orderData) => {
          setChoosing(false);
          // The order itself travels in orderData, while content only holds a general text.
          send({ type: 'order', content: '订单信息', orderData });
        }}
      />
    </>
  );
}

/**
 * In browsers, holding the button could otherwise select text, and moving the finger could scroll
 * the page. Both would disturb a recording that lasts as long as the button is held.
 */
const styles = StyleSheet.create({
  talk: {
    width: MIN_TOUCH_SIZE,
    height: MIN_TOUCH_SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.full,
    userSelect: 'none',
    touchAction: 'none',
  } as ViewStyle,
  speaking: { backgroundColor: colors.lit },
});
