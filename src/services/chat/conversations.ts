import {
  CONVERSATION_TYPE,
  type ChatManager,
  type SdkAnswer,
  type SdkConversation,
} from '../../platform/chat/chatSdk.types';
import { withTimeout } from '../exactlyOnce/withTimeout';
import { pickDisplayName } from '../people/displayName';
import { trySdkCall } from './callSdk';
import { imWarn } from './chatLog';
import type { ChatState } from './ChatState';
import { getConversationID } from './getConversationID';
import type { IGroupMessage, IMessage } from './IMessage';
import { createLastMessageCache, type UpdatedConversation } from './lastMessageCache';
import type { MessageConverter } from './messageConverter';

const LIST_TIMEOUT_MS = 15_000;
const MAX_CONVERSATIONS = 100;

export interface Conversation {
  /** "c2c_" and the user's id, or "group_" and the group's id. */
  conversationID: string;
  type: 'C2C' | 'GROUP';
  userID?: string;
  groupID?: string;
  showName: string;
  faceUrl?: string;
  unreadCount: number;
  lastMessage?: IMessage | IGroupMessage;
  /** Unix time in seconds. */
  lastMessageTime: number;
  isPinned: boolean;
}

/** Names of the server's own accounts. They replace the names that the SDK reports. */
const SYSTEM_NAMES: Record<string, string> = { vaxo_services: '服务通知', vaxo_orders: '订单助手' };

/**
 * Manages the user's latest conversations, up to `MAX_CONVERSATIONS`. The list is loaded when it is first needed, and
 * again after a change whose effect only the SDK knows. In between, SDK events keep the cached list up to date.
 */
export function createConversationPart(sdk: ChatManager, state: ChatState, converter: MessageConverter) {
  const lastMessageCache = createLastMessageCache(state, converter);
  let cachedRecords: SdkConversation[] | undefined;
  /** The running request, which all callers share. */
  let pendingRequest: Promise<SdkConversation[] | undefined> | undefined;

  const clearCache = () => {
    cachedRecords = undefined;
    pendingRequest = undefined;
  };

  function toConversation(record: SdkConversation): Conversation | undefined {
    const conversationID = getConversationID(record);
    if (!conversationID) return undefined;
    const { userID, groupID, lastMessage } = record;
    const isGroup = record.type === CONVERSATION_TYPE.GROUP;
    return {
      conversationID,
      type: isGroup ? 'GROUP' : 'C2C',
      ...(isGroup ? { groupID } : { userID }),
      showName:
        (!isGroup && SYSTEM_NAMES[userID ?? '']) ||
        (isGroup ? record.showName || '群聊' : pickDisplayName(userID, record.showName)),
      faceUrl: record.faceUrl,
      unreadCount: record.unreadCount || 0,
      lastMessage: lastMessage ? lastMessageCache.convert(conversationID, lastMessage, isGroup) : undefined,
      lastMessageTime: lastMessage?.timestamp || record.lastMessageTime || 0,
      isPinned: record.isPinned ?? false,
    };
  }

  /** Returns undefined if the conversations can't be loaded, and an empty list if there are none. */
  async function loadConversations(): Promise<Conversation[] | undefined> {
    if (!state.isLoggedIn) return undefined;
    const records = cachedRecords ?? (await loadRecords());
    return records && toConversations(records);
  }

  const toConversations = (records: SdkConversation[]) =>
    mergeDuplicates(records.flatMap((each) => toConversation(each) ?? []));

  /** Returns undefined if the conversations haven't been loaded yet. */
  const getCachedConversations = () => (state.isLoggedIn && cachedRecords ? toConversations(cachedRecords) : undefined);

  const getConversationList = async (): Promise<Conversation[]> => (await loadConversations()) ?? [];

  async function loadRecords(): Promise<SdkConversation[] | undefined> {
    const request = (pendingRequest ??= requestRecords());
    const records = await request;
    // Don't cache the response if an SDK event has reported newer conversations in the meantime.
    if (pendingRequest === request) {
      pendingRequest = undefined;
      cachedRecords = records;
    }
    return records;
  }

  async function requestRecords(): Promise<SdkConversation[] | undefined> {
    try {
      const list = sdk.getConversationManager().getConversationList(MAX_CONVERSATIONS, '0');
      const { code, data } = await withTimeout(LIST_TIMEOUT_MS, list, '获取会话列表超时');
      return code === 0 ? (data?.conversationList ?? []) : undefined;
    } catch (error) {
      imWarn('[IMService] 获取会话列表失败:', error);
      return undefined;
    }
  }

  const callIfLoggedIn = (call: () => SdkAnswer) => (state.isLoggedIn ? trySdkCall(call) : Promise.resolve(false));

  /** Clears the cache after the call, because only the SDK knows the new list. */
  const callAndClearCache = (call: () => SdkAnswer) => callIfLoggedIn(call).finally(clearCache);

  async function markConversationAsRead(conversationID: string): Promise<boolean> {
    const conversation = getCachedConversations()?.find((each) => each.conversationID === conversationID);
    const messageID = conversation?.lastMessage?.id;
    if (!messageID || conversation.unreadCount === 0) return sendReadMark(conversationID);
    const change = { kind: 'read', conversationID, messageID } as const;
    state.unsyncedChanges.add(change);
    const isDone = await sendReadMark(conversationID);
    if (isDone) state.unsyncedChanges.remove(change);
    return isDone;
  }

  async function sendReadMark(conversationID: string): Promise<boolean> {
    const [, kind, id = ''] = /^(c2c|group)_(.*)$/s.exec(conversationID ?? '') ?? [];
    if (kind === 'c2c') return callIfLoggedIn(() => sdk.getMessageManager().markC2CMessageAsRead(id));
    return kind === 'group' && callIfLoggedIn(() => sdk.getMessageManager().markGroupMessageAsRead(id));
  }

  return {
    loadConversations,
    getCachedConversations,
    getConversationList,

    /** Call when the cached list is no longer valid, for example after another user has logged in. */
    clearConversationCache: clearCache,

    /** Updates the cached list with the reported conversations, and sorts it by the time of the last message. */
    updateCachedConversations(records: SdkConversation[]): void {
      pendingRequest = undefined;
      if (!cachedRecords) return;
      const reported = new Map(records.map((record) => [getConversationID(record), record]));
      const renewed = cachedRecords.map((record) => {
        const id = getConversationID(record);
        const newer = reported.get(id);
        reported.delete(id);
        return newer ?? record;
      });
      cachedRecords = [...reported.values(), ...renewed].toSorted(
        (a, b) => getLastMessageTime(b) - getLastMessageTime(a),
      );
    },

    /** Converts only the last message of each conversation. All other fields stay as the SDK reports them. */
    convertSDKConversationList: (records: unknown): UpdatedConversation[] =>
      Array.isArray(records) ? (records as SdkConversation[]).map(lastMessageCache.convertInConversation) : [],

    deleteConversation: (conversationID: string) =>
      callAndClearCache(() => sdk.getConversationManager().deleteConversation(conversationID)),

    pinConversation: (conversationID: string, isPinned: boolean) =>
      callAndClearCache(() => sdk.getConversationManager().pinConversation(conversationID, isPinned)),

    markConversationAsRead,

    /**
     * Call after a reconnect: marks the conversations as read that the user has read without a connection. Skips
     * conversations with newer messages.
     */
    async resendReadMarks(): Promise<void> {
      const readMarks = state.unsyncedChanges.getAll('read');
      if (readMarks.length === 0) return;
      const userID = state.currentUserID;
      clearCache();
      const conversations = await loadConversations();
      // The connection may be lost again, or another user may have logged in.
      if (!conversations || userID !== state.currentUserID) return;
      for (const change of readMarks) {
        state.unsyncedChanges.remove(change);
        const conversation = conversations.find(({ conversationID }) => conversationID === change.conversationID);
        if (conversation?.lastMessage?.id === change.messageID) void markConversationAsRead(change.conversationID);
      }
    },

    /**
     * Returns whether this is the user's own message and sending it has failed. The SDK may report such a message as
     * the last one of a conversation.
     */
    isOwnFailedMessage: lastMessageCache.isOwnFailedMessage,

    /**
     * Returns the last message from the conversation list, for when the history can't be loaded. Returns undefined for
     * an own message that wasn't sent.
     */
    async loadLastMessageWith(userID: string): Promise<IMessage | undefined> {
      const list = await getConversationList();
      const message = list.find(({ conversationID }) => conversationID === `c2c_${userID}`)?.lastMessage;
      return message && !lastMessageCache.isOwnFailedMessage(message) ? message : undefined;
    },
  };
}

const getLastMessageTime = ({ lastMessage, lastMessageTime }: SdkConversation) =>
  lastMessage?.timestamp || lastMessageTime || 0;

export type ConversationPart = ReturnType<typeof createConversationPart>;

/** The SDK may list a conversation twice. Keeps the record with more data, at the position of the first one. */
function mergeDuplicates(list: Conversation[]): Conversation[] {
  const byId = new Map<string, Conversation>();
  for (const each of list) {
    const existing = byId.get(each.conversationID);
    const hasMoreData =
      !existing || (each.lastMessage && !existing.lastMessage) || (each.unreadCount > 0 && existing.unreadCount === 0);
    if (hasMoreData) byId.set(each.conversationID, each);
  }
  return [...byId.values()];
}
