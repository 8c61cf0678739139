/*
 * Keeps one user's conversations and messages in memory and answers the SDK's chat calls by
 * translating them into requests to the local server. Requests go out over the shared connection,
 * and the server's events come back through handleEvent, which updates the maps and emits the
 * SDK's events. Received messages wait in a queue until the next conversation change, so the app
 * hears of the list first. The load step fills the conversation list, and clear empties the state
 * kept for the user. Outgoing messages are built locally, get their file uploaded if they have
 * one, and are stored in the message map only after the server accepts them.
 */
import TencentCloudChat, { type ChatSDK, type Message as Declared } from '@tencentcloud/chat/index.js';

import type { SdkConversation } from '../../src/platform/chat/chatSdk.types';
import type { EventFrame } from '../../src/platform/chat/socket/protocol';
import type { createFriendsApi } from './friendsApi';
import {
  createImagePayload,
  getUserOrGroupID,
  isGroup,
  Message,
  nowInSeconds,
  toCloudConversationID,
  toCloudMessage,
  toSandboxContent,
  toSandboxConversationID,
  TYPES,
  type StoredMessage,
} from './Message';
import type { Emit } from './sdk';
import { createError, createResponse, type SdkError, type ServerConnection } from './ServerConnection';

const { EVENT } = TencentCloudChat;

/**
 * Messages in one page of history. A page with fewer messages counts as the last one.
 */
const PAGE = 15;
/**
 * Passed as a length to ask the server for everything at once, where the code then filters by time
 * or sequence itself.
 */
const ALL = 1_000_000;
/** For how many seconds the server recognises a message that is sent twice. */
const getDeduplicationS = (conversationID: string) => (isGroup(conversationID) ? 300 : 120);

/**
 * The length is read in milliseconds for audio, but goes into videoSecond unchanged for video.
 */
interface File {
  uri: string;
  fileName?: string;
  fileSize?: number;
  type?: string;
  duration?: number;
}

/** The upload plugin, as the SDK expects it. */
export type Uploader = new () => {
  uploadFile: (
    file: object,
    end: (error: unknown, result: { statusCode: number; data?: { location: string; uploadIP?: string } }) => void,
  ) => void;
};

/**
 * Without a message, the time is 0, so the conversation sorts below the others in its pinned or
 * unpinned part.
 */
const toLastMessage = (message?: Message) => ({
  lastTime: message?.time ?? 0,
  lastSequence: message?.sequence ?? 0,
  fromAccount: message?.from ?? '',
  type: message?.type ?? '',
  payload: message?.payload ?? null,
  isRevoked: message?.isRevoked ?? false,
  cloudCustomData: message?.cloudCustomData ?? '',
  nick: message?.nick ?? '',
});

interface Conversation {
  conversationID: string;
  isPinned: boolean;
  unreadCount: number;
  remark: string;
  userProfile?: object;
  lastMessage: ReturnType<typeof toLastMessage>;
}

/**
 * The user, the friend lookup and the uploader are functions, so each use gets the current value
 * and not the one from creation.
 */
interface Service {
  connection: ServerConnection;
  emit: Emit;
  me: () => string;
  friend: ReturnType<typeof createFriendsApi>['findFriend'];
  uploader: () => Uploader | undefined;
}

export function createConversationsApi({ connection, emit, me, friend, uploader }: Service) {
  const conversations = new Map<string, Conversation>();
  // A failed state makes the next getConversationList load again.
  let syncState: 'pending' | 'done' | 'failed' = 'pending';
  // One object for each SDK id. Revoking changes this object in place.
  const messages = new Map<string, Message>();
  // Filled only by create, and keyed by the object itself. A message converted from server data
  // therefore has no file here, even if its id is the same.
  const files = new WeakMap<Message, File>();
  // Ids that this phone has tried to send. Their echo from the server isn't reported as a received
  // message.
  const sent = new Set<string>();
  /** Messages that the user is revoking on this phone. The SDK reports no event for these. */
  const ownRevocations = new Set<string>();
  /** Conversations in which a message was received or sent since the login. */
  const activeConversations = new Set<string>();
  /** For each conversation, where the last loaded page ended. */
  const pageEnds = new Map<string, { time: number; msgID: string }>();
  /**
   * Ids under which the local server stores messages. They differ from the SDK's ids if a message was sent again so
   * late that the server took it for a new one.
   */
  const storedIDs = new Map<string, string>();
  /** Received messages that are reported only after their conversation has changed. */
  const pendingMessages: { message: Message; isMissed: boolean }[] = [];

  // The first object stored under an id stays, so loading history again doesn't replace one that
  // the app may hold.
  const addMessage = (message: Message): Message => {
    if (!messages.has(message.ID)) messages.set(message.ID, message);
    return message;
  };

  // Pinned conversations come first, and the time decides only between equals: a pinned one with
  // time 100 stands before an unpinned one with time 200.
  const getSortedConversations = () =>
    [...conversations.values()].toSorted(
      (a, b) => Number(b.isPinned) - Number(a.isPinned) || b.lastMessage.lastTime - a.lastMessage.lastTime,
    );
  const emitList = () => {
    emit(EVENT.CONVERSATION_LIST_UPDATED, getSortedConversations, () => ({ isSyncCompleted: syncState === 'done' }));
    const unread = () => getSortedConversations().reduce((sum, { unreadCount }) => sum + unreadCount, 0);
    emit(EVENT.TOTAL_UNREAD_MESSAGE_COUNT_UPDATED, unread);
  };

  // Builds the whole entry anew, so a field that the server leaves out falls back to its default,
  // such as 0 unread messages, and doesn't keep its earlier value.
  function updateConversation({ conversationID: name = '', lastMessage: last, ...details }: SdkConversation): void {
    const conversationID = toCloudConversationID(name);
    const partner = getUserOrGroupID(conversationID);
    const existing = conversations.get(conversationID);
    const message = last ? toCloudMessage(last as StoredMessage, me()) : undefined;
    // A message that the server has refused exists only on this phone, so it can't be the last message of the
    // conversation.
    const isRefused = message?.status === 'fail';
    // A conversation that would consist only of a refused message isn't created. An existing one
    // keeps its previous last message below.
    if (isRefused && !existing) return;
    const { remark = '', profile } = friend(partner) ?? {};
    const { showName = '', faceUrl: avatar = '', unreadCount = 0, isPinned = false } = details;
    conversations.set(conversationID, {
      conversationID,
      unreadCount,
      isPinned,
      remark,
      lastMessage: isRefused ? existing!.lastMessage : toLastMessage(message),
      ...(isGroup(conversationID)
        ? { type: TYPES.CONV_GROUP, groupProfile: { groupID: partner, name: showName, avatar } }
        : { type: TYPES.CONV_C2C, userProfile: { userID: partner, nick: profile?.nick ?? showName, avatar } }),
    });
  }

  async function loadConversations(): Promise<void> {
    const user = me();
    syncState = 'pending';
    try {
      const response = await connection.request<{ conversationList: SdkConversation[] }>('getConversationList', [
        ALL,
        '0',
      ]);
      // Another user may have logged in while the request was running. This list belongs to the
      // earlier user and is dropped.
      if (me() !== user) return;
      response.conversationList.forEach(updateConversation);
      // The list is emitted both before and after the state becomes done, as the app distinguishes
      // the two by isSyncCompleted.
      emitList();
      syncState = 'done';
      emitList();
    } catch (error) {
      syncState = 'failed';
      throw error;
    }
  }

  /** Like the real SDK, reports the conversation list first and then the messages. */
  function handleConversationChange(changed: SdkConversation[]): void {
    changed.forEach(updateConversation);
    emitList();
    // The splice takes the messages out of the queue before any is reported, so each is handled
    // once.
    for (const { message, isMissed } of pendingMessages.splice(0)) {
      const { ID, conversationID } = message;
      // In a group, the real SDK reports missed messages only if a message was received or sent there since the login.
      if (sent.has(ID) || (isMissed && isGroup(conversationID) && !activeConversations.has(conversationID))) continue;
      // Comes after the check above: several missed messages in an inactive group are all skipped,
      // and none of them makes the group active for the next.
      activeConversations.add(conversationID);
      emit(EVENT.MESSAGE_RECEIVED, () => [addMessage(message)]);
    }
  }

  // A message that was never loaded on this phone is reported by its id alone.
  const markRevoked = (ID: string) => {
    const message = messages.get(ID);
    return message ? Object.assign(message, { isRevoked: true }) : { ID };
  };

  function handleEvent({ name, data }: EventFrame, isMissed: boolean): void {
    if (name === 'onRecvNewMessage')
      pendingMessages.push({ message: toCloudMessage(data as StoredMessage, me()), isMissed });
    if (name === 'onNewConversation' || name === 'onConversationChanged')
      handleConversationChange(data as SdkConversation[]);
    if (name === 'onRecvMessageModified')
      emit(EVENT.MESSAGE_MODIFIED, () => [toCloudMessage(data as StoredMessage, me())]);
    if (name === 'onConversationDeleted') {
      for (const each of data as string[]) conversations.delete(toCloudConversationID(each));
      emitList();
    }
    if (name !== 'onRecvMessageRevoked') return;
    // Leaves out revocations that this phone is requesting right now and messages already marked
    // as revoked, so that nothing is reported twice.
    const others = (data as string[]).filter((id) => !ownRevocations.has(id) && !messages.get(id)?.isRevoked);
    // The event comes later, because the real SDK first asks the server who has revoked the message.
    if (others.length > 0) setTimeout(() => emit(EVENT.MESSAGE_REVOKED, () => others.map(markRevoked)));
  }

  // For a new message, clientTime and random are usually undefined, and the Message constructor
  // then fills them in. If the options carry both, the message gets the same id again, because the
  // id consists of the user, the time and the random number.
  function create(options: object, type: string, payload: Record<string, unknown>, file?: File): Declared {
    const { to, conversationType, cloudCustomData, clientTime, random } = options as Message;
    const elements = [{ type, content: payload }];
    const message = new Message(me(), me(), to, conversationType, elements, cloudCustomData, clientTime, random);
    if (file) files.set(message, file);
    return message as unknown as Declared;
  }

  async function upload({ uri, fileName = uri, type = '' }: File, isPicture: boolean): Promise<string> {
    const Plugin = uploader();
    if (!Plugin) throw createError(2040);
    // Only pictures are checked. "image/png" passes, while "image/tiff" or a missing type is
    // refused.
    if (isPicture && !/\/(jpe?g|gif|png|bmp|image|webp)$/.test(type)) throw createError(2252);
    // Files in a browser have no extension, so choose one.
    const name = /\.(\w{2,4})$/.exec(fileName)?.[1] ?? (isPicture ? 'jpg' : 'm4a');
    // The server gets just the extension: "photo.jpeg" asks for "jpeg", while a name without one
    // asks for "jpg" for a picture and "m4a" for anything else.
    const { url } = await connection.request<{ url: string }>('createUpload', [name]);
    return new Promise((resolve, reject) => {
      const file = { url, fileKey: url.split('/').at(-1), resources: uri, downloadUrl: url };
      new Plugin().uploadFile(file, (error, result) => {
        // Like the real SDK, this throws an error if `result` is missing. The caller then never gets a response.
        if (error || result.statusCode === 403) reject(createError(2400, String(error), { ip: result.data?.uploadIP }));
        else resolve(result.data!.location);
      });
    });
  }

  async function send(message: Message) {
    const { ID, conversationID, type, to, cloudCustomData } = message;
    const file = files.get(message);
    const isWords = type === TYPES.MSG_TEXT || type === TYPES.MSG_CUSTOM;
    // The real SDK loses the files of earlier logins, and then throws this error.
    if (!file && !isWords) throw new TypeError('Cannot read properties of undefined');
    // Set before the request, so even a failed attempt makes a group active.
    activeConversations.add(conversationID);
    try {
      const address = file && (await upload(file, type === TYPES.MSG_IMAGE));
      // Example for a one-to-one chat: a message created at second 1000 keeps its id when sent at
      // 1119, as 119 is below 120. At 1120 it gets a suffix, and the server stores it as a new
      // message. In a group the limit is 300.
      const isKnown = nowInSeconds() - message.clientTime < getDeduplicationS(conversationID);
      const msgID = isKnown ? ID : `${ID}~${message.clientSequence}`;
      // Both are recorded before the request, because the server's event for this message may
      // arrive before the response.
      storedIDs.set(ID, msgID);
      sent.add(ID);
      const receiver = isGroup(conversationID) ? { groupID: to } : { userID: to };
      const outgoing = {
        ...toSandboxContent(message, address),
        ...receiver,
        msgID,
        ...(cloudCustomData && { cloudCustomData }),
      };
      const stored = await connection.request<StoredMessage>('sendMessage', [outgoing]);
      Object.assign(message, { status: 'success', time: stored.timestamp });
      // Only groups use the server's number. In a one-to-one chat the sequence stays the hash of
      // the id.
      if (isGroup(conversationID)) message.sequence = stored.seq;
      // The local file remains as url, and imageUrl becomes the uploaded address.
      if (type === TYPES.MSG_IMAGE) Object.assign(message.payload, createImagePayload(file!.uri, address));
      if (type === TYPES.MSG_AUDIO) message.payload.remoteAudioUrl = address;
      if (type === TYPES.MSG_VIDEO) message.payload.remoteVideoUrl = address;
    } catch (error) {
      // The failed message travels in the error's data, so the caller can show it and send it
      // again. It isn't added to the message map.
      message.status = 'fail';
      const { code, message: words } = error as SdkError;
      throw createError(code, words, { message });
    }
    return createResponse({ message: addMessage(message) });
  }

  /**
   * Loads messages up to this second, newest first. If the last page ended in the same second, continues after its last
   * message.
   */
  async function loadOlder(conversationID: string, time = 0): Promise<StoredMessage[]> {
    // Example: the last page ended at time 500 with message m. A call with time 500 asks for 15
    // messages from m on. A call with time 700 loads everything and keeps what is not newer than
    // 700. Without a time, the newest 15 are loaded.
    const end = pageEnds.get(conversationID);
    const before = end?.time === time ? end.msgID : undefined;
    const length = time && !before ? ALL : PAGE;
    const all = await connection.request<StoredMessage[]>('getC2CHistoryMessageList', [
      getUserOrGroupID(conversationID),
      length,
      before,
    ]);
    return time && !before ? all.filter(({ timestamp }) => timestamp! <= time) : all;
  }

  // The server knows a message sent again late only by its suffixed id, so revoking and deleting
  // must use this one.
  const getStoredID = (message: Message) => storedIDs.get(message.ID) ?? message.ID;

  const api: Partial<ChatSDK> = {
    async getConversationList() {
      if (syncState === 'failed') await loadConversations();
      return createResponse({ conversationList: getSortedConversations(), isSyncCompleted: syncState === 'done' });
    },
    async setMessageRead({ conversationID }) {
      // An unknown conversation or one without unread messages succeeds without a request.
      if (!conversations.get(conversationID)?.unreadCount) return createResponse();
      const call = isGroup(conversationID) ? 'markGroupMessageAsRead' : 'markC2CMessageAsRead';
      // The unread count doesn't change here, but when the server reports the changed
      // conversation.
      await connection.request(call, [getUserOrGroupID(conversationID)], connection.lastEvent);
      return createResponse();
    },
    async deleteConversation(conversationID) {
      if (!conversations.has(String(conversationID))) throw createError(2500);
      // The entry stays in the map until the server's onConversationDeleted event removes it.
      await connection.request('deleteConversation', [toSandboxConversationID(String(conversationID))]);
      return createResponse({ conversationID });
    },
    async clearHistoryMessage(conversationID) {
      if (!conversations.has(conversationID)) throw createError(2500);
      // If marking as read fails, the history isn't cleared.
      await api.setMessageRead!({ conversationID });
      await connection.request('clearC2CHistoryMessage', [getUserOrGroupID(conversationID)]);
      return createResponse({ conversationID });
    },
    async pinConversation({ conversationID, isPinned }) {
      if (conversations.get(conversationID)?.isPinned !== isPinned)
        await connection.request('pinConversation', [toSandboxConversationID(conversationID), isPinned]);
      return createResponse({ conversationID });
    },

    createTextMessage(options) {
      if (!options.payload.text) throw new Error('Params validate failed.');
      return create(options, TYPES.MSG_TEXT, { ...options.payload });
    },
    // The defaults come first, so fields in the payload replace them.
    createCustomMessage: (options) =>
      create(options, TYPES.MSG_CUSTOM, { data: '', description: '', extension: '', ...options.payload }),
    createImageMessage: (options) =>
      create(options, TYPES.MSG_IMAGE, createImagePayload(options.payload.file.uri), options.payload.file),
    createVideoMessage(options) {
      const { file } = options.payload as { file: File };
      return create(options, TYPES.MSG_VIDEO, { videoUrl: file.uri, videoSecond: file.duration ?? 0 }, file);
    },
    createAudioMessage(options) {
      const { file } = options.payload as { file: File };
      // Rounds down to whole seconds: 2900 milliseconds become 2.
      const second = Math.floor((file.duration ?? 0) / 1000);
      return create(options, TYPES.MSG_AUDIO, { url: file.uri, remoteAudioUrl: file.uri, second }, file);
    },
    async sendMessage(message) {
      if (!(message instanceof Message)) throw createError(2105);
      return send(message);
    },
    // The same object keeps its id and file, so send decides by its age whether the server will
    // recognise it.
    resendMessage: (message) => api.sendMessage!(message),

    async revokeMessage(message) {
      if (message.isRevoked) throw new Error('Params validate failed.');
      const ownMessage = message as unknown as Message;
      // Registered before the request, because the event may arrive before the response. It is
      // removed even if the request fails.
      ownRevocations.add(getStoredID(ownMessage));
      await connection
        .request('revokeMessage', [getStoredID(ownMessage)])
        .finally(() => ownRevocations.delete(getStoredID(ownMessage)));
      ownMessage.isRevoked = true;
      return createResponse({ message });
    },
    async deleteMessage(all) {
      // The list must not be empty. Its first message sets the conversation, and messages from
      // others are left out, like those not sent successfully.
      const { conversationID } = all[0]!;
      const messageList = all.filter((each) => each.status === 'success' && each.conversationID === conversationID);
      // Deletes one after another, at most 30 in a call. If one request fails, the earlier
      // messages are already deleted.
      for (const message of messageList.slice(0, 30)) {
        await connection.request('deleteMessageFromLocalStorage', [{ id: getStoredID(message as unknown as Message) }]);
        message.isDeleted = true;
      }
      return createResponse({ messageList });
    },

    /** Returns the oldest message first. */
    async getMessageListHopping({ conversationID, time, sequence = Infinity }) {
      const isInGroup = isGroup(conversationID);
      const all = isInGroup
        ? (
            await connection.request<StoredMessage[]>('getGroupHistoryMessageList', [
              getUserOrGroupID(conversationID),
              ALL,
            ])
          ).filter(({ seq }) => seq <= sequence)
        : await loadOlder(conversationID, time);
      // The page is cut before refused messages are left out, so a result may hold fewer than 15
      // messages although more follow. With exactly 30 stored, the third call returns an empty
      // page and completes.
      const page = all.slice(0, PAGE);
      const last = page.at(-1);
      const isCompleted = page.length < PAGE;
      if (last && !isInGroup) pageEnds.set(conversationID, { time: last.timestamp!, msgID: last.msgID });
      // Leave out messages that the server has refused: the real server doesn't store them.
      const messageList = page
        .filter(({ status }) => Number(status) !== 3)
        .map((each) => {
          const message = toCloudMessage(each, me());
          // The conversion has cut off a possible suffix, so the server's own id is remembered
          // here.
          storedIDs.set(message.ID, each.msgID);
          return addMessage(message);
        })
        .toReversed();
      // Group sequences are inclusive: after a page ending at 40, the next starts at 39. A
      // one-to-one chat repeats the last time, and pageEnds tells where in that second to
      // continue.
      const next = isInGroup ? { nextMessageSeq: last && last.seq - 1 } : { nextMessageTime: last?.timestamp };
      return createResponse({ messageList, isCompleted, ...(isCompleted ? {} : next) });
    },
  };

  return {
    api,
    handleEvent,
    load: loadConversations,
    /** Updates the names in the conversations from the friend list. */
    updateNames(): void {
      for (const { conversationID, userProfile } of conversations.values()) {
        const { remark = '', profile } = friend(getUserOrGroupID(conversationID)) ?? {};
        // Groups have no userProfile, so only one-to-one chats take the friend's profile.
        if (userProfile && profile) Object.assign(userProfile, profile);
        conversations.get(conversationID)!.remark = remark;
      }
      emitList();
    },
    clear(): void {
      syncState = 'pending';
      pendingMessages.length = 0;
      // The files need no clearing, as their entries go with the message objects, and each
      // revocation removes its own id when its request ends.
      for (const each of [conversations, messages, sent, activeConversations, pageEnds, storedIDs]) each.clear();
    },
  };
}
