import { useRef, useState } from 'react';
import { StyleSheet, View, type ViewStyle } from 'react-native';

import { IconButton } from '../../../components/controls/IconButton';
import { Icon } from '../../../components/icons/Icon';
import { SignedOutState } from '../../../components/page/PageState';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { colors, MIN_TOUCH_SIZE, radius } from '../../../components/tokens';
import { ChatInput, type ChatInputHandle } from '../../../domains/chat/ChatInput';
import { copying, deleting } from '../../../domains/chat/commonActions';
import { Conversation } from '../../../domains/chat/Conversation';
import type { MessageListHandle } from '../../../domains/chat/MessageList';
import { MessageMenu, type OpenMenu } from '../../../domains/chat/MessageMenu';
import { RecordingBar } from '../../../domains/chat/RecordingBar';
import { useRecorder } from '../../../domains/chat/useRecorder';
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
import { GroupRow } from './GroupRow';
import { OrderChoice } from './OrderChoice';

export function GroupChat() {
  const { groupId = '', groupName = '群聊', memberCount } = useParams('GroupChat');
  const { isLoggedIn, isLoading } = useAuth();
  // Whoever opened it in a hurry did not know yet how many there are.
  const { latest: counted = 3, loading } = useLatestResult(
    isLoggedIn && memberCount === undefined ? groupId : undefined,
    async (id) => (await loadGroups()).data?.find((group) => group.groupId === id)?.memberCount,
  );
  const note = loading ? '\u00A0' : `${memberCount ?? counted}人`;
  const settings = <IconButton name="xgengduo" label="群聊设置" onPress={() => presentAlert('提示', '群聊设置功能')} />;
  const isSignedOut = !isLoggedIn && !isLoading;
  return (
    <Screen scroll={false} header={<ScreenHeader title={groupName} subtitle={note} right={settings} />}>
      {isSignedOut ? <SignedOutState title="登录后聊天" /> : groupId !== '' && <Talk key={groupId} groupId={groupId} />}
    </Screen>
  );
}

function Talk({ groupId }: { groupId: string }) {
  const store = useConversationStore(`group_${groupId}`);
  const { sendDraft, send, resend } = useMessageSending(store);
  const input = useRef<ChatInputHandle>(null);
  const talk = useRef<Pick<MessageListHandle, 'scrollToEnd'>>(null);
  const [choosing, setChoosing] = useState(false);
  const [menu, setMenu] = useState<OpenMenu>();
  const { since, cancelling, hold } = useRecorder(
    (file, seconds) => {
      if (seconds >= 1) send(createVoiceEntry(file, Math.floor(seconds)));
      else void deleteLocalFile(file).catch(() => {});
    },
    { onBegin: () => input.current?.rest() },
  );

  const sendPicture = async (from: 'album' | 'camera') => {
    const picture = await pickPhotoOrVideo(from, 'photo');
    if (picture) send(picture);
  };
  return (
    <>
      {since !== undefined && <RecordingBar since={since} cancelling={cancelling} />}
      <Conversation
        ref={talk}
        store={store}
        onTouch={() => input.current?.rest()}
        renderRow={(entry, { before, after, quoted, lit, onOpenMedium, onShowQuoted }) => (
          <GroupRow
            entry={entry}
            before={before}
            after={after}
            conversationID={store.id}
            quoted={quoted}
            lit={lit || entry.key === menu?.key}
            nameOf={(sender) => quoted?.senderName || sender || '对方'}
            actions={{
              onOpenMedium,
              onShowQuoted,
              onResend: resend,
              // What has not gone out can still be taken back.
              onHold:
                entry.sending === 'failed'
                  ? ({ key }, at) =>
                      setMenu({ at, key, actions: [copying(entry), deleting(() => store.remove(entry))] })
                  : undefined,
            }}
          />
        )}
      />
      <ChatInput
        ref={input}
        store={store}
        onSend={sendDraft}
        onFocus={() => talk.current?.scrollToEnd()}
        onEmoji={(content) => send({ type: 'emoji', content })}
        talkButton={
          <View
            accessibilityRole="button"
            accessibilityLabel="按住说话"
            style={[styles.talk, since !== undefined && styles.speaking]}
            {...hold}
          >
            <Icon name="xyuyin" />
          </View>
        }
        more={[
          { label: '相册', icon: 'picture', light: 'mint', onPress: () => void sendPicture('album') },
          { label: '拍摄', icon: 'camera', light: 'sky', onPress: () => void sendPicture('camera') },
          { label: '订单', icon: 'xtuikuanshouhou', light: 'peach', onPress: () => setChoosing(true) },
        ]}
      />
      <MessageMenu open={menu} onClose={() => setMenu(undefined)} />
      <OrderChoice
        visible={choosing}
        onClose={() => setChoosing(false)}
        onChoose={(orderData) => {
          setChoosing(false);
          send({ type: 'order', content: '订单信息', orderData });
        }}
      />
    </>
  );
}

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
