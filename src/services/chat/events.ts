import type {
  ChatManager,
  SdkConversation,
  SdkConversationListener,
  SdkMessage,
} from '../../platform/chat/chatSdk.types';
import { imWarn } from './chatLog';
import type { ChatState } from './ChatState';
import type { ConversationPart } from './conversations';
import type { DeletionPart } from './deletion';
import type { EarlyListeners } from './earlyListeners';
import type { HistoryPart } from './history';
import type { IGroupMessage, IMessage } from './IMessage';
import { Listeners } from './Listeners';
import { getMessageID, isSendFailed, type MessageConverter } from './messageConverter';
import { isConversationMuted, isConversationMutedSync } from './muteCache';
import { triggerNewMessageNotification } from './newMessageAlert';
import type { RevokedIdsPart } from './revokedIds';

/** Reports that one of the user's own messages wasn't delivered after all. */
export interface MessageSendStatus {
  messageId: string;
  sendStatus: 'failed';
}

/** Passes SDK events on to the app's listeners. */
export function createEventPart(
  sdk: ChatManager,
  state: ChatState,
  converter: MessageConverter,
  { conversationUpdates }: EarlyListeners,
  {
    getConversationList,
    convertSDKConversationList,
    updateCachedConversations,
    clearConversationCache,
    resendReadMarks,
  }: ConversationPart,
  { getC2CHistoryMessages }: HistoryPart,
  { resendDeletions }: DeletionPart,
  { _extractRevokedMessageIds, _addRevokedMessageId }: RevokedIdsPart,
) {
  const messages = new Listeners<IMessage>();
  const groupMessages = new Listeners<IGroupMessage>();
  const sendStatus = new Listeners<MessageSendStatus>();
  const revoked = new Listeners<string>();
  const connects = new Listeners();

  let nativeConversationListener: SdkConversationListener | null = null;
  let listenersSetup = false;

  function handleNewMessage(message: SdkMessage): void {
    const isMe = converter.inferIsMeFromSdkMessage(message);
    if (!isMe) alertUnlessMuted(message);
    try {
      if (message.groupID) groupMessages.notify(converter.convertSDKMessageToIGroupMessage(message, isMe));
      // Leave out the user's own messages: the screen that has sent them shows them already. Messages that the user has
      // sent from another device arrive as conversation updates.
      else if (!isMe) messages.notify(converter.convertSDKMessageToIMessage(message, false));
    } catch (error) {
      imWarn('[IMService] 处理新消息失败:', error);
    }
  }

  function alertUnlessMuted(message: SdkMessage): void {
    const sender = converter.extractSdkSenderId(message);
    const fallbackKey = message.groupID ? `group_${message.groupID}` : `c2c_${sender || message.userID || 'unknown'}`;
    const key = message.conversationID || fallbackKey;
    const muteFlags = [
      isConversationMutedSync(key),
      !message.groupID && sender ? isConversationMutedSync(`c2c_${sender}`) : undefined,
    ];
    if (muteFlags.includes(true)) return;
    if (muteFlags.includes(false)) triggerNewMessageNotification();
    else void checkMutedAndTriggerNotification(message, key);
  }

  /**
   * Reads from storage whether the conversation is muted. The flag is stored under the id in the conversation list, so
   * that id is looked up first.
   */
  async function checkMutedAndTriggerNotification(message: SdkMessage, key: string): Promise<void> {
    const partner = converter.extractSdkSenderId(message) || message.userID;
    const list = await getConversationList();
    const found = list.find(({ conversationID, groupID, userID }) => {
      if (conversationID === key) return true;
      return message.groupID ? groupID === message.groupID : Boolean(userID) && userID === partner;
    });
    if (!(await isConversationMuted(found?.conversationID ?? key))) triggerNewMessageNotification();
  }

  function handleRevoked(reported: unknown): void {
    for (const id of _extractRevokedMessageIds(reported)) {
      _addRevokedMessageId(id);
      revoked.notify(id);
    }
  }

  function handleModified(message: SdkMessage): void {
    const isOwn = message.isSelf === true || [message.senderID, message.sender].includes(state.currentUserID);
    const messageId = getMessageID(message) || message.id;
    if (isOwn && isSendFailed(message) && messageId) sendStatus.notify({ messageId, sendStatus: 'failed' });
  }

  const handleConversationUpdate = (reported: SdkConversation[]) => {
    const records = reported.map(removeForgedSenderId);
    updateCachedConversations(records);
    conversationUpdates.notify(convertSDKConversationList(records));
  };

  return {
    addMessageListener: messages.add,
    removeMessageListener: messages.remove,
    addGroupMessageListener: groupMessages.add,
    removeGroupMessageListener: groupMessages.remove,
    addMessageSendStatusListener: sendStatus.add,
    removeMessageSendStatusListener: sendStatus.remove,
    addRevokedListener: revoked.add,
    removeRevokedListener: revoked.remove,
    /** The listener is called after each login and each reconnect. */
    addConnectListener: connects.add,
    addConversationUpdateListener: conversationUpdates.add,
    removeConversationUpdateListener: conversationUpdates.remove,

    /**
     * Called after each login and each reconnect. During a login, the SDK's own event comes too early and is ignored.
     */
    handleConnect(): void {
      if (!state.isLoggedIn) return;
      resendDeletions();
      conversationUpdates.notify([]);
      connects.notify();
      void resendReadMarks();
    },
    handleNewMessage,
    _checkMutedAndTriggerNotification: checkMutedAndTriggerNotification,

    /** Registers the message listeners once while the app runs. If that fails, the next login tries again. */
    setupListeners(): void {
      if (listenersSetup) return;
      try {
        sdk.getMessageManager().addAdvancedMsgListener({
          onRecvNewMessage: handleNewMessage,
          onRecvMessageRevoked: handleRevoked,
          onRecvMessageModified: handleModified,
        });
        listenersSetup = true;
      } catch (error) {
        imWarn('[IMService] 注册消息监听失败:', error);
      }
    },

    setupConversationListener(): void {
      if (nativeConversationListener || !state.isLoggedIn) return;
      const listener: SdkConversationListener = {
        onConversationChanged: handleConversationUpdate,
        onNewConversation: handleConversationUpdate,
        onConversationDeleted: () => {
          clearConversationCache();
          conversationUpdates.notify([]);
        },
      };
      try {
        sdk.getConversationManager().addConversationListener(listener);
        nativeConversationListener = listener;
      } catch (error) {
        imWarn('[IMService] 注册会话监听失败:', error);
      }
    },

    removeConversationListener(): void {
      if (!nativeConversationListener) return;
      try {
        sdk.getConversationManager().removeConversationListener(nativeConversationListener);
      } catch (error) {
        imWarn('[IMService] 移除会话监听失败:', error);
      }
      nativeConversationListener = null;
    },

    /** Makes the SDK load the last message of a conversation. */
    async pullHistoryMessagesForConversation(userID: string): Promise<void> {
      if (state.isLoggedIn) await getC2CHistoryMessages(userID, 1);
    },
  };
}

export type EventPart = ReturnType<typeof createEventPart>;

/**
 * Removes `senderId` from the last message. Only the app's own format has this field, so in an SDK message it was
 * forged by the sender.
 */
function removeForgedSenderId(record: SdkConversation): SdkConversation {
  if (!record.lastMessage) return record;
  const { senderId: _forged, ...lastMessage } = record.lastMessage as SdkMessage & { senderId?: unknown };
  return { ...record, lastMessage };
}
