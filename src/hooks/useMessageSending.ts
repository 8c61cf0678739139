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
    // Sends a failed message again. If an emoji fails again, an alert appears, as for a text. Without the alert, the
    // user would see no change, because a failed emoji is only marked.
    resend: ({ key, type }: Entry) => void showIfFailed(type === 'emoji' ? 'text' : type, store.resend(key)),
  };
}
