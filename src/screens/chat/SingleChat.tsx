/*
 * Shows the chat with one user and connects the message list, the input and the message menu
 * through one conversation store. `SingleChat` checks the user id and the session before it mounts
 * `ChatContent`. Entries come from the store and become rows, while texts, emojis, recordings,
 * photos and videos are sent through `useMessageSending` with that same store. The list and the
 * input also steer each other through refs: touching the list closes the input's panels, and
 * focusing the input scrolls the list to its end.
 */
import { useRef, useState } from 'react';

import { IconButton } from '../../components/controls/IconButton';
import { SignedOutState } from '../../components/page/PageState';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { ChatInput, type ChatInputHandle } from '../../domains/chat/ChatInput';
import { ConversationView } from '../../domains/chat/ConversationView';
import type { MessageListHandle } from '../../domains/chat/MessageList';
import { MessageMenu, type MessageMenuState } from '../../domains/chat/MessageMenu';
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
import { getMessageActions } from './getMessageActions';
import { useOwnChatParticipant } from './useOwnChatParticipant';
import { usePartnerPicture } from './usePartnerPicture';

export function SingleChat() {
  const { userId = '', nickname = '好友' } = useParams('SingleChat');
  const { isLoggedIn, isLoading } = useAuth();
  // While the session is still loading, the chat is already shown. Without a user id there is no
  // conversation to open, so only the header appears, with the sign-in notice if the user is
  // signed out.
  if (!userId || (!isLoggedIn && !isLoading)) {
    return (
      <Screen scroll={false} header={<ScreenHeader title={nickname} />}>
        {!isLoggedIn && !isLoading && <SignedOutState title="登录后聊天" />}
      </Screen>
    );
  }
  // The key creates a new component for each user, so that no state of another chat is left.
  return <ChatContent key={userId} userId={userId} nickname={nickname} />;
}

function ChatContent({ userId, nickname: initialNickname }: { userId: string; nickname: string }) {
  const nickname = useFriendName(userId, initialNickname);
  const navigation = useAppNavigation();
  // The id of a conversation is the prefix plus the user id: user "42" has "c2c_42". The rows and
  // the settings screen get it as `store.id`.
  const store = useConversationStore(`c2c_${userId}`);
  const { phase, entries } = useConversationState(store);
  const picture = usePartnerPicture(userId, phase === 'ready');
  const ownParticipant = useOwnChatParticipant();
  const inputRef = useRef<ChatInputHandle>(null);
  const conversationRef = useRef<Pick<MessageListHandle, 'scrollToEnd'>>(null);
  // Holds the open menu and the key of its message, so that the row stays highlighted until the
  // menu closes. Undefined means that no menu is open.
  const [menu, setMenu] = useState<MessageMenuState>();
  // Derived from the entries on each render, so at most one row offers to edit again, and the
  // offer moves when another message is withdrawn.
  const editableKey = findEditableMessageKey(entries);

  const { sendDraft, send, resend } = useMessageSending(store);

  // Passes its arguments on to the picker and waits for the choice. If the picker returns nothing,
  // nothing is sent.
  const pickAndSendMedia = async (...choice: Parameters<typeof pickPhotoOrVideo>) => {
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
  // The length of a recording is rounded up to whole seconds and is at least 1: 2.2 seconds become
  // 3, and 0 becomes 1.
  return (
    <Screen scroll={false} header={<ScreenHeader title={nickname} right={settings} />}>
      <ConversationView
        ref={conversationRef}
        store={store}
        partnerName={nickname}
        onTouch={() => inputRef.current?.closePanels()}
        renderRow={(entry, { before, after, quoted, isHighlighted, onOpenMedia, onShowQuoted }) => (
          <MessageRow
            entry={entry}
            conversationID={store.id}
            quoted={quoted}
            before={before}
            after={after}
            isHighlighted={isHighlighted || entry.key === menu?.key}
            partner={{ name: nickname, picture }}
            me={ownParticipant}
            getSenderName={(sender) =>
              !sender ? '对方' : sender === userId ? nickname : sender === imService.getCurrentUserID() ? '我' : sender
            }
            actions={{
              onOpenMedia,
              onShowQuoted,
              // The actions are worked out when the menu opens and don't change while it is open.
              // An own message that is 119 seconds old still gets the item for withdrawing, and at
              // 120 seconds it no longer does. Quoting puts the message into the draft first and
              // then focuses the input.
              onOpenMenu: (message, position) =>
                setMenu({
                  position,
                  key: message.key,
                  actions: getMessageActions(store, message, () => inputRef.current?.focus()),
                }),
              onResend: resend,
            }}
            onOpenPartner={openPartner}
            onEditAgain={
              entry.key === editableKey
                ? () => {
                    // The text is added to the draft and doesn't go out by itself: the user can
                    // change it and has to send it again.
                    store.appendToDraft(entry);
                    inputRef.current?.focus();
                  }
                : undefined
            }
          />
        )}
      />
      <ChatInput
        ref={inputRef}
        store={store}
        onSend={sendDraft}
        onFocus={() => conversationRef.current?.scrollToEnd()}
        onEmoji={(content) => send({ type: 'emoji', content })}
        onRecorded={(file, seconds) => send(createVoiceEntry(file, Math.max(1, Math.ceil(seconds))))}
        moreActions={[
          { label: '相册', icon: 'picture', pastelColor: 'mint', onPress: () => void pickAndSendMedia('album', 'any') },
          {
            label: '拍照',
            icon: 'camera',
            pastelColor: 'sky',
            // The camera needs separate items for photos and videos, while the album item accepts
            // both.
            onPress: () => void pickAndSendMedia('camera', 'photo'),
          },
          {
            label: '拍视频',
            icon: 'xbofang',
            pastelColor: 'peach',
            onPress: () => void pickAndSendMedia('camera', 'video'),
          },
        ]}
      />
      <MessageMenu open={menu} onClose={() => setMenu(undefined)} />
    </Screen>
  );
}

/**
 * Returns the key of the message that the user has withdrawn last, if its text can be edited again. Otherwise returns
 * undefined.
 */
function findEditableMessageKey(entries: Entry[]): string | undefined {
  // The position in the list decides, not the moment of withdrawing. If the user withdraws the
  // second message and then the first, the second one is still found. Messages withdrawn by the
  // partner are skipped.
  const last = entries.findLast(({ isMe, isRevoked }) => isMe && isRevoked);
  // Only this one message is considered. If it is a picture or a blank text, the result is
  // undefined, even if an earlier withdrawn message has words.
  const hasWords = last && (last.type === 'text' || last.type === 'emoji') && last.content.trim() !== '';
  return hasWords ? last.key : undefined;
}
