import { useRef, useState } from 'react';

import { IconButton } from '../../components/controls/IconButton';
import { SignedOutState } from '../../components/page/PageState';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { ChatInput, type ChatInputHandle } from '../../domains/chat/ChatInput';
import { Conversation } from '../../domains/chat/Conversation';
import type { MessageListHandle } from '../../domains/chat/MessageList';
import { MessageMenu, type OpenMenu } from '../../domains/chat/MessageMenu';
import { MessageRow } from '../../domains/chat/MessageRow';
import { useMessageSending } from '../../hooks/useMessageSending';
import { imService } from '../../services/chat';
import { pickPhotoOrVideo } from '../../services/chat/media/pickPhotoOrVideo';
import { createVoiceEntry, type Entry } from '../../services/chat/store/entries';
import { useConversationState, useConversationStore } from '../../services/chat/store/useConversationStore';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { useParams } from '../../services/navigation/useParams';
import { useFriendName } from '../../services/people/useFriendName';
import { useAuth } from '../../services/session/AuthContext';
import { messageActions } from './messageActions';
import { useOwnFace } from './useOwnFace';
import { usePartnerPicture } from './usePartnerPicture';

export function SingleChat() {
  const { userId = '', nickname = '好友' } = useParams('SingleChat');
  const { isLoggedIn, isLoading } = useAuth();
  if (!userId || (!isLoggedIn && !isLoading)) {
    return (
      <Screen scroll={false} header={<ScreenHeader title={nickname} />}>
        {!isLoggedIn && !isLoading && <SignedOutState title="登录后聊天" />}
      </Screen>
    );
  }
  // Another partner begins anew: nothing of one chat stands in the next.
  return <Talk key={userId} userId={userId} nickname={nickname} />;
}

function Talk({ userId, nickname: given }: { userId: string; nickname: string }) {
  const nickname = useFriendName(userId, given);
  const navigation = useAppNavigation();
  const store = useConversationStore(`c2c_${userId}`);
  const { phase, entries } = useConversationState(store);
  const picture = usePartnerPicture(userId, phase === 'ready');
  const me = useOwnFace();
  const input = useRef<ChatInputHandle>(null);
  const talk = useRef<Pick<MessageListHandle, 'scrollToEnd'>>(null);
  const [menu, setMenu] = useState<OpenMenu>();
  const editable = editableAmong(entries);

  const { sendDraft, send, resend } = useMessageSending(store);

  const sendMedium = async (...choice: Parameters<typeof pickPhotoOrVideo>) => {
    const medium = await pickPhotoOrVideo(...choice);
    if (medium) send(medium);
  };

  const partner = { userId, nickname, faceUrl: picture };
  const openPartner = () => navigation.navigate('FriendDetail', partner);
  const settings = (
    <IconButton
      name="xgengduo"
      label="聊天详情"
      onPress={() => navigation.navigate('ChatSettings', { ...partner, conversationID: store.id })}
    />
  );
  return (
    <Screen scroll={false} header={<ScreenHeader title={nickname} right={settings} />}>
      <Conversation
        ref={talk}
        store={store}
        partner={nickname}
        onTouch={() => input.current?.rest()}
        renderRow={(entry, { before, after, quoted, lit, onOpenMedium, onShowQuoted }) => (
          <MessageRow
            entry={entry}
            conversationID={store.id}
            quoted={quoted}
            before={before}
            after={after}
            lit={lit || entry.key === menu?.key}
            partner={{ name: nickname, picture }}
            me={me}
            nameOf={(sender) =>
              !sender ? '对方' : sender === userId ? nickname : sender === imService.getCurrentUserID() ? '我' : sender
            }
            actions={{
              onOpenMedium,
              onShowQuoted,
              onHold: (message, at) =>
                setMenu({
                  at,
                  key: message.key,
                  actions: messageActions(store, message, () => input.current?.focus()),
                }),
              onResend: resend,
            }}
            onPartner={openPartner}
            onEditAgain={
              entry.key === editable
                ? () => {
                    store.appendToDraft(entry);
                    input.current?.focus();
                  }
                : undefined
            }
          />
        )}
      />
      <ChatInput
        ref={input}
        store={store}
        onSend={sendDraft}
        onFocus={() => talk.current?.scrollToEnd()}
        onEmoji={(content) => send({ type: 'emoji', content })}
        onRecorded={(file, seconds) => send(createVoiceEntry(file, Math.max(1, Math.ceil(seconds))))}
        more={[
          { label: '相册', icon: 'picture', light: 'mint', onPress: () => void sendMedium('album', 'any') },
          { label: '拍照', icon: 'camera', light: 'sky', onPress: () => void sendMedium('camera', 'photo') },
          { label: '拍视频', icon: 'xbofang', light: 'peach', onPress: () => void sendMedium('camera', 'video') },
        ]}
      />
      <MessageMenu open={menu} onClose={() => setMenu(undefined)} />
    </Screen>
  );
}

/** The own message that was withdrawn last, when its words can be taken up again. */
function editableAmong(entries: Entry[]): string | undefined {
  const last = entries.findLast(({ isMe, isRevoked }) => isMe && isRevoked);
  const hasWords = last && (last.type === 'text' || last.type === 'emoji') && last.content.trim() !== '';
  return hasWords ? last.key : undefined;
}
