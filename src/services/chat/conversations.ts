import {
  CONVERSATION_TYPE,
  type ChatManager,
  type SdkAnswer,
  type SdkConversation,
} from '../../platform/chat/chatSdk.types';
import { withTimeout } from '../exactlyOnce/withTimeout';
import { personName } from '../people/personName';
import { imWarn } from './chatLog';
import type { ChatState } from './ChatState';
import { conversationIdOf } from './conversationId';
import type { IGroupMessage, IMessage } from './IMessage';
import { lastMessages, type UpdatedConversation } from './lastMessages';
import type { MessageModel } from './messageModel';
import { succeeds } from './succeeds';

const LIST_LIMIT_MS = 15_000;
const PAGE = 100;

export interface Conversation {
  /** "c2c_" and the user's id, or "group_" and the group's. */
  conversationID: string;
  type: 'C2C' | 'GROUP';
  userID?: string;
  groupID?: string;
  showName: string;
  faceUrl?: string;
  unreadCount: number;
  lastMessage?: IMessage | IGroupMessage;
  /** Seconds. */
  lastMessageTime: number;
  isPinned: boolean;
}

/** The platform's own accounts go by these names whatever the SDK says. */
const SYSTEM_NAMES: Record<string, string> = { vaxo_services: '服务通知', vaxo_orders: '订单助手' };

/** The user's conversations. They are fetched whole once; then the SDK's events keep the copy fresh. */
export function conversations(sdk: ChatManager, state: ChatState, model: MessageModel) {
  const last = lastMessages(state, model);
  let copy: SdkConversation[] | undefined;
  /** On its way, for all who ask meanwhile. */
  let answer: Promise<SdkConversation[] | undefined> | undefined;

  const forget = () => {
    copy = undefined;
    answer = undefined;
  };

  function toConversation(record: SdkConversation): Conversation | undefined {
    const conversationID = conversationIdOf(record);
    if (!conversationID) return undefined;
    const { userID, groupID, lastMessage } = record;
    const isGroup = record.type === CONVERSATION_TYPE.GROUP;
    return {
      conversationID,
      type: isGroup ? 'GROUP' : 'C2C',
      ...(isGroup ? { groupID } : { userID }),
      showName:
        (!isGroup && SYSTEM_NAMES[userID ?? '']) ||
        (isGroup ? record.showName || '群聊' : personName(userID, record.showName)),
      faceUrl: record.faceUrl,
      unreadCount: record.unreadCount || 0,
      lastMessage: lastMessage ? last.convert(conversationID, lastMessage, isGroup) : undefined,
      lastMessageTime: lastMessage?.timestamp || record.lastMessageTime || 0,
      isPinned: record.isPinned ?? false,
    };
  }

  /** Nothing when they can't be read, which is not the same as having none. */
  async function readConversations(): Promise<Conversation[] | undefined> {
    if (!state.isLoggedIn) return undefined;
    const records = copy ?? (await readAll());
    return records && conversationsIn(records);
  }

  const conversationsIn = (records: SdkConversation[]) => merged(records.flatMap((each) => toConversation(each) ?? []));

  /** As far as they have been read already. */
  const knownConversations = () => (state.isLoggedIn && copy ? conversationsIn(copy) : undefined);

  const getConversationList = async (): Promise<Conversation[]> => (await readConversations()) ?? [];

  async function readAll(): Promise<SdkConversation[] | undefined> {
    const own = (answer ??= fetchAll());
    const records = await own;
    // An event may have told of newer ones meanwhile.
    if (answer === own) {
      answer = undefined;
      copy = records;
    }
    return records;
  }

  async function fetchAll(): Promise<SdkConversation[] | undefined> {
    try {
      const list = sdk.getConversationManager().getConversationList(PAGE, '0');
      const { code, data } = await withTimeout(LIST_LIMIT_MS, list, '获取会话列表超时');
      return code === 0 ? (data?.conversationList ?? []) : undefined;
    } catch (error) {
      imWarn('[IMService] 获取会话列表失败:', error);
      return undefined;
    }
  }

  const ask = (call: () => SdkAnswer) => (state.isLoggedIn ? succeeds(call) : Promise.resolve(false));

  /** What the list looks like after these is the SDK's to say. */
  const change = (call: () => SdkAnswer) => ask(call).finally(forget);

  async function markConversationAsRead(conversationID: string): Promise<boolean> {
    const known = knownConversations()?.find((each) => each.conversationID === conversationID);
    const message = known?.lastMessage?.id;
    if (!message || known.unreadCount === 0) return markOnce(conversationID);
    const deed = { kind: 'read', conversationID, message } as const;
    state.unheard.add(deed);
    const isDone = await markOnce(conversationID);
    if (isDone) state.unheard.drop(deed);
    return isDone;
  }

  async function markOnce(conversationID: string): Promise<boolean> {
    const [, kind, id = ''] = /^(c2c|group)_(.*)$/s.exec(conversationID ?? '') ?? [];
    if (kind === 'c2c') return ask(() => sdk.getMessageManager().markC2CMessageAsRead(id));
    return kind === 'group' && ask(() => sdk.getMessageManager().markGroupMessageAsRead(id));
  }

  return {
    readConversations,
    knownConversations,
    getConversationList,

    /** The list is another one now: another user's, or shorter. */
    forgetConversations: forget,

    /** Puts what an event reported into the copy, and what was said last to its top. */
    renewConversationRecords(records: SdkConversation[]): void {
      answer = undefined;
      if (!copy) return;
      const reported = new Map(records.map((record) => [conversationIdOf(record), record]));
      const renewed = copy.map((record) => {
        const id = conversationIdOf(record);
        const newer = reported.get(id);
        reported.delete(id);
        return newer ?? record;
      });
      copy = [...reported.values(), ...renewed].toSorted((a, b) => timeOf(b) - timeOf(a));
    },

    /** The SDK's records with only their last message made the app's own. */
    convertSDKConversationList: (records: unknown): UpdatedConversation[] =>
      Array.isArray(records) ? (records as SdkConversation[]).map(last.convertWithin) : [],

    deleteConversation: (conversationID: string) =>
      change(() => sdk.getConversationManager().deleteConversation(conversationID)),

    pinConversation: (conversationID: string, isPinned: boolean) =>
      change(() => sdk.getConversationManager().pinConversation(conversationID, isPinned)),

    markConversationAsRead,

    /** The line is back: what was read meanwhile counts, unless more has been said since. */
    async makeUpForReading(): Promise<void> {
      const read = state.unheard.all('read');
      if (read.length === 0) return;
      const reader = state.currentUserID;
      forget();
      const known = await readConversations();
      // The line may be gone again.
      if (!known || reader !== state.currentUserID) return;
      for (const deed of read) {
        state.unheard.drop(deed);
        const talk = known.find(({ conversationID }) => conversationID === deed.conversationID);
        if (talk?.lastMessage?.id === deed.message) void markConversationAsRead(deed.conversationID);
      }
    },

    /** The SDK also reports what the user tried to send in vain as what was said last. */
    isOwnFailure: last.isOwnFailure,

    /** For when the history can't be read; none when it is one that the user tried to send in vain. */
    async lastMessageWith(userID: string): Promise<IMessage | undefined> {
      const list = await getConversationList();
      const message = list.find(({ conversationID }) => conversationID === `c2c_${userID}`)?.lastMessage;
      return message && !last.isOwnFailure(message) ? message : undefined;
    },
  };
}

const timeOf = ({ lastMessage, lastMessageTime }: SdkConversation) => lastMessage?.timestamp || lastMessageTime || 0;

export type ConversationPart = ReturnType<typeof conversations>;

/** The SDK may list a conversation twice; the record that knows more wins, in the first one's place. */
function merged(list: Conversation[]): Conversation[] {
  const byId = new Map<string, Conversation>();
  for (const each of list) {
    const held = byId.get(each.conversationID);
    const knowsMore =
      !held || (each.lastMessage && !held.lastMessage) || (each.unreadCount > 0 && held.unreadCount === 0);
    if (knowsMore) byId.set(each.conversationID, each);
  }
  return [...byId.values()];
}
