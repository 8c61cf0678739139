import type { MessageType } from '../services/chat/IMessage';
import type { ConversationStore } from '../services/chat/store/ConversationStore';
import type { Entry } from '../services/chat/store/entries';
import type { NewEntry, SendFailure } from '../services/chat/store/Outbox';
import { showSendFailure } from '../services/chat/store/showSendFailure';
import { useAppNavigation } from '../services/navigation/useAppNavigation';

/**
 * Sends messages in a conversation and shows why one has failed. If the user has left the conversation, the failed
 * message is only marked there.
 */
export function useMessageSending(store: ConversationStore) {
  const navigation = useAppNavigation();
  const showIfFailed = async (type: MessageType, sending: Promise<SendFailure | undefined>) => {
    const failure = await sending;
    if (failure && navigation.isFocused()) showSendFailure(failure, type);
  };
  return {
    sendDraft: () => void showIfFailed('text', store.sendDraft()),
    send: (entry: NewEntry) => void showIfFailed(entry.type, store.send(entry)),
    // A failed emoji is only marked, without an alert. After a press on "send again" the user needs one, because the
    // emoji would look the same as before.
    resend: ({ key, type }: Entry) => void showIfFailed(type === 'emoji' ? 'text' : type, store.resend(key)),
  };
}
