import type { MessageType } from '../services/chat/IMessage';
import type { ConversationStore } from '../services/chat/store/ConversationStore';
import type { Entry } from '../services/chat/store/entries';
import { explainFailure } from '../services/chat/store/explainFailure';
import type { NewEntry, SendFailure } from '../services/chat/store/Outbox';
import { useAppNavigation } from '../services/navigation/useAppNavigation';

/**
 * Sends in a conversation, and says why something did not go out. Whoever has left by then finds it marked when they
 * come back.
 */
export function useMessageSending(store: ConversationStore) {
  const navigation = useAppNavigation();
  const tell = async (type: MessageType, sending: Promise<SendFailure | undefined>) => {
    const failure = await sending;
    if (failure && navigation.isFocused()) explainFailure(failure, type);
  };
  return {
    sendDraft: () => void tell('text', store.sendDraft()),
    send: (entry: NewEntry) => void tell(entry.type, store.send(entry)),
    // An emoji that fails again looks just as before: whoever has pressed hears of it.
    resend: ({ key, type }: Entry) => void tell(type === 'emoji' ? 'text' : type, store.resend(key)),
  };
}
