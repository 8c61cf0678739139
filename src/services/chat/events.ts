import type {
  ChatManager,
  SdkConversation,
  SdkConversationListener,
  SdkMessage,
} from '../../platform/chat/chatSdk.types';
import { imWarn } from './chatLog';
import type { ChatState } from './ChatState';
import type { ClearingPart } from './clearing';
import type { ConversationPart } from './conversations';
import type { HistoryPart } from './history';
import type { IGroupMessage, IMessage } from './IMessage';
import { Listeners } from './Listeners';
import { idOf, isSendFailed, type MessageModel } from './messageModel';
import { isConversationMuted, isConversationMutedSync } from './muteCache';
import { triggerNewMessageNotification } from './newMessageAlert';
import type { RevokedIdsPart } from './revokedIds';
import type { StartListeners } from './startListeners';

/** One of the user's own messages did not go out after all. */
export interface MessageSendStatus {
  messageId: string;
  sendStatus: 'failed';
}

/** What the SDK reports, passed on to the screens that listen. */
export function events(
  sdk: ChatManager,
  state: ChatState,
  model: MessageModel,
  { conversationUpdates }: StartListeners,
  {
    getConversationList,
    convertSDKConversationList,
    renewConversationRecords,
    forgetConversations,
    makeUpForReading,
  }: ConversationPart,
  { getC2CHistoryMessages }: HistoryPart,
  { makeUpForDeleting }: ClearingPart,
  { _extractRevokedMessageIds, _addRevokedMessageId }: RevokedIdsPart,
) {
  const messages = new Listeners<IMessage>();
  const groupMessages = new Listeners<IGroupMessage>();
  const sendStatus = new Listeners<MessageSendStatus>();
  const revoked = new Listeners<string>();

  let nativeConversationListener: SdkConversationListener | null = null;
  let listenersSetup = false;

  function handleNewMessage(message: SdkMessage): void {
    const isMe = model.inferIsMeFromSdkMessage(message);
    if (!isMe) alertUnlessMuted(message);
    try {
      if (message.groupID) groupMessages.notify(model.convertSDKMessageToIGroupMessage(message, isMe));
      // The sending screen has shown the user's own already.
      else if (!isMe) messages.notify(model.convertSDKMessageToIMessage(message, false));
    } catch (error) {
      imWarn('[IMService] 处理新消息失败:', error);
    }
  }

  function alertUnlessMuted(message: SdkMessage): void {
    const sender = model.extractSdkSenderId(message);
    const ownKey = message.groupID ? `group_${message.groupID}` : `c2c_${sender || message.userID || 'unknown'}`;
    const key = message.conversationID || ownKey;
    const known = [
      isConversationMutedSync(key),
      !message.groupID && sender ? isConversationMutedSync(`c2c_${sender}`) : undefined,
    ];
    if (known.includes(true)) return;
    if (known.includes(false)) triggerNewMessageNotification();
    else void checkMutedAndTriggerNotification(message, key);
  }

  /** Storage has to be asked, under the id by which the conversation list knows the conversation. */
  async function checkMutedAndTriggerNotification(message: SdkMessage, key: string): Promise<void> {
    const partner = model.extractSdkSenderId(message) || message.userID;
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
    const messageId = idOf(message) || message.id;
    if (isOwn && isSendFailed(message) && messageId) sendStatus.notify({ messageId, sendStatus: 'failed' });
  }

  const passOn = (reported: SdkConversation[]) => {
    const records = reported.map(asReported);
    renewConversationRecords(records);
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
    addConversationUpdateListener: conversationUpdates.add,
    removeConversationUpdateListener: conversationUpdates.remove,

    /** The line is back; the first connection of a login is told by the login. */
    handleConnect(): void {
      if (!state.isLoggedIn) return;
      makeUpForDeleting();
      conversationUpdates.notify([]);
      void makeUpForReading();
    },
    handleNewMessage,
    _checkMutedAndTriggerNotification: checkMutedAndTriggerNotification,

    /** Once for the life of the app. A failure leaves it to the next login. */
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

    /** Once for each login. */
    setupConversationListener(): void {
      if (nativeConversationListener || !state.isLoggedIn) return;
      const listener: SdkConversationListener = {
        onConversationChanged: passOn,
        onNewConversation: passOn,
        onConversationDeleted: () => {
          forgetConversations();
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

    /** Makes the SDK fetch the latest message of a conversation. */
    async pullHistoryMessagesForConversation(userID: string): Promise<void> {
      if (state.isLoggedIn) await getC2CHistoryMessages(userID, 1);
    },
  };
}

export type EventPart = ReturnType<typeof events>;

/** The app knows its own messages by their `senderId`. Those of the SDK have none, unless somebody has forged it. */
function asReported(record: SdkConversation): SdkConversation {
  if (!record.lastMessage) return record;
  const { senderId: _forged, ...lastMessage } = record.lastMessage as SdkMessage & { senderId?: unknown };
  return { ...record, lastMessage };
}
