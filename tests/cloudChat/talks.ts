/*
 * Answers the conversation and message calls of the Tencent chat SDK with requests to a platform
 * that has its own names for both. Frames from the platform enter through hear: a new message
 * waits in a queue until a conversation frame has updated the list, and only then is it announced.
 * Messages of the user are built first, then uploaded if they carry a file, sent, and kept once
 * the platform has accepted them. All this state lives in the closure of one talks call; read
 * fills the list for the current user, and forget empties it before another one.
 */
import TencentCloudChat, { type ChatSDK, type Message as Declared } from '@tencentcloud/chat/index.js';

import type { SdkConversation } from '../../src/platform/chat/chatSdk.types';
import type { EventFrame } from '../../src/platform/chat/socket/protocol';
import {
  contentOf,
  isGroup,
  localNameOf,
  Message,
  messageFrom,
  nameOf,
  nowInSeconds,
  partnerOf,
  pictureOf,
  TYPES,
  type Stored,
} from './Message';
import type { people } from './people';
import type { Emit } from './sdk';
import { no, yes, type SdkError, type Wire } from './Wire';

const { EVENT } = TencentCloudChat;

/**
 * A shorter page counts as the last one, so a history of exactly 15 messages takes a second, empty
 * page to complete.
 */
const PAGE = 15;
/**
 * Serves as no limit at all where a whole list is wanted; the code here then filters and cuts the
 * answer itself.
 */
const ALL = 1_000_000;
/** So long the service knows a message that comes a second time. */
const recentS = (conversationID: string) => (isGroup(conversationID) ? 300 : 120);

/**
 * The duration is taken as seconds for a video, but as milliseconds for a voice message.
 */
interface File {
  uri: string;
  fileName?: string;
  fileSize?: number;
  type?: string;
  duration?: number;
}

/** As the SDK asks it of a plugin. */
export type Uploader = new () => {
  uploadFile: (
    file: object,
    end: (error: unknown, result: { statusCode: number; data?: { location: string; uploadIP?: string } }) => void,
  ) => void;
};

/**
 * Without a message, every field still has a value. The time is then 0, which puts the
 * conversation behind the others when the list is sorted.
 */
const lastMessageOf = (message?: Message) => ({
  lastTime: message?.time ?? 0,
  lastSequence: message?.sequence ?? 0,
  fromAccount: message?.from ?? '',
  type: message?.type ?? '',
  payload: message?.payload ?? null,
  isRevoked: message?.isRevoked ?? false,
  cloudCustomData: message?.cloudCustomData ?? '',
  nick: message?.nick ?? '',
});

/**
 * Only a conversation between two users gets a userProfile, and rename relies on that to leave
 * groups alone.
 */
interface Conversation {
  conversationID: string;
  isPinned: boolean;
  unreadCount: number;
  remark: string;
  userProfile?: object;
  lastMessage: ReturnType<typeof lastMessageOf>;
}

/**
 * The user and the uploader are functions because both are looked up at the moment of use, not
 * when talks is called.
 */
interface Service {
  wire: Wire;
  emit: Emit;
  me: () => string;
  friend: ReturnType<typeof people>['friend'];
  uploader: () => Uploader | undefined;
}

/** Conversations, and what is said in them. */
export function talks({ wire, emit, me, friend, uploader }: Service) {
  // The keys are the SDK's names, so a name from the platform must go through nameOf before any
  // lookup.
  const conversations = new Map<string, Conversation>();
  // After a failure, the next getConversationList reads again; while pending, it answers at once
  // with what is there.
  let sync: 'pending' | 'done' | 'failed' = 'pending';
  const messages = new Map<string, Message>();
  // The key is the message object, not its ID: only the very object that create returned can be
  // sent or resent with its file.
  const files = new WeakMap<Message, File>();
  // IDs of the user's own messages, so that change doesn't announce them as received when the
  // platform reports them back.
  const sent = new Set<string>();
  /** The SDK tells nothing of what its own user takes back here. */
  const revoking = new Set<string>();
  /** Conversations in which something has come or left since the login. */
  const live = new Set<string>();
  /** Where the last page of a conversation ended. */
  const ends = new Map<string, { time: number; msgID: string }>();
  /** The names under which the local platform has what it would have taken for another one. */
  const names = new Map<string, string>();
  /** What has come, until its conversation has changed. */
  const news: { message: Message; isMissed: boolean }[] = [];

  // The first object under an ID stays in the map, and the caller gets back the one it passed.
  const keep = (message: Message): Message => {
    if (!messages.has(message.ID)) messages.set(message.ID, message);
    return message;
  };

  // Pinned ones come first, then the latest. A pinned conversation of time 100 precedes an
  // unpinned one of time 900, because the times count only if the first difference is 0.
  const sorted = () =>
    [...conversations.values()].toSorted(
      (a, b) => Number(b.isPinned) - Number(a.isPinned) || b.lastMessage.lastTime - a.lastMessage.lastTime,
    );
  const tellList = () => {
    emit(EVENT.CONVERSATION_LIST_UPDATED, sorted, () => ({ isSyncCompleted: sync === 'done' }));
    const unread = () => sorted().reduce((sum, { unreadCount }) => sum + unreadCount, 0);
    emit(EVENT.TOTAL_UNREAD_MESSAGE_COUNT_UPDATED, unread);
  };

  // Replaces the whole entry, so whatever the platform leaves out falls back to 0, false or an
  // empty string instead of keeping its old value.
  function take({ conversationID: name = '', lastMessage: last, ...told }: SdkConversation): void {
    const conversationID = nameOf(name);
    const partner = partnerOf(conversationID);
    const known = conversations.get(conversationID);
    const message = last ? messageFrom(last as Stored, me()) : undefined;
    // What was refused stayed here.
    const isRefused = message?.status === 'fail';
    // A refused message can't be shown as the last one. A known conversation keeps its previous
    // last message, but an unknown one has none to keep and stays off the list.
    if (isRefused && !known) return;
    const { remark = '', profile } = friend(partner) ?? {};
    const { showName = '', faceUrl: avatar = '', unreadCount = 0, isPinned = false } = told;
    conversations.set(conversationID, {
      conversationID,
      unreadCount,
      isPinned,
      remark,
      lastMessage: isRefused ? known!.lastMessage : lastMessageOf(message),
      ...(isGroup(conversationID)
        ? { type: TYPES.CONV_GROUP, groupProfile: { groupID: partner, name: showName, avatar } }
        : { type: TYPES.CONV_C2C, userProfile: { userID: partner, nick: profile?.nick ?? showName, avatar } }),
    });
  }

  async function read(): Promise<void> {
    // Another user may have logged in during the request. The answer then belongs to the former
    // one and must not fill the new list.
    const user = me();
    sync = 'pending';
    try {
      const told = await wire.request<{ conversationList: SdkConversation[] }>('getConversationList', [ALL, '0']);
      if (me() !== user) return;
      told.conversationList.forEach(take);
      tellList();
      // Listeners hear of the list twice: once while the sync is pending, and again when it is
      // done.
      sync = 'done';
      tellList();
    } catch (error) {
      sync = 'failed';
      throw error;
    }
  }

  /** The list comes first, then the messages. */
  function change(changed: SdkConversation[]): void {
    changed.forEach(take);
    tellList();
    // Takes out all waiting messages at once, whichever conversation has changed, so that none is
    // announced a second time.
    for (const { message, isMissed } of news.splice(0)) {
      const { ID, conversationID } = message;
      // In a group, the SDK catches up only from a message that it has seen come or leave.
      if (sent.has(ID) || (isMissed && isGroup(conversationID) && !live.has(conversationID))) continue;
      // Comes after the check above, so skipped messages don't count: of two missed ones in a
      // quiet group, the second is skipped like the first.
      live.add(conversationID);
      emit(EVENT.MESSAGE_RECEIVED, () => [keep(message)]);
    }
  }

  // Marks the kept object itself, so whoever holds it sees the change. Of an unknown message,
  // there is only the ID to tell.
  const revoked = (ID: string) => {
    const known = messages.get(ID);
    return known ? Object.assign(known, { isRevoked: true }) : { ID };
  };

  // A new message is only queued here. Without a later conversation frame, it stays in the queue
  // unannounced.
  function hear({ name, data }: EventFrame, isMissed: boolean): void {
    if (name === 'onRecvNewMessage') news.push({ message: messageFrom(data as Stored, me()), isMissed });
    if (name === 'onNewConversation' || name === 'onConversationChanged') change(data as SdkConversation[]);
    if (name === 'onRecvMessageModified') emit(EVENT.MESSAGE_MODIFIED, () => [messageFrom(data as Stored, me())]);
    if (name === 'onConversationDeleted') {
      for (const each of data as string[]) conversations.delete(nameOf(each));
      tellList();
    }
    if (name !== 'onRecvMessageRevoked') return;
    // Leaves out what this user is revoking right now, and what is already marked as revoked.
    const others = (data as string[]).filter((id) => !revoking.has(id) && !messages.get(id)?.isRevoked);
    // Once the SDK has asked who has done it.
    if (others.length > 0) setTimeout(() => emit(EVENT.MESSAGE_REVOKED, () => others.map(revoked)));
  }

  // Nothing is sent or kept yet. The file is put aside under the message, where send finds it.
  function create(options: object, type: string, payload: Record<string, unknown>, file?: File): Declared {
    const { to, conversationType, cloudCustomData, clientTime, random } = options as Message;
    const elements = [{ type, content: payload }];
    const message = new Message(me(), me(), to, conversationType, elements, cloudCustomData, clientTime, random);
    if (file) files.set(message, file);
    return message as unknown as Declared;
  }

  // Gets an address from the platform, lets the plugin put the file there, and resolves to the
  // location that the plugin reports.
  async function upload({ uri, fileName = uri, type = '' }: File, isPicture: boolean): Promise<string> {
    const Plugin = uploader();
    if (!Plugin) throw no(2040);
    // The type must be given: image/png passes, while image/heic and a missing type are refused
    // before any request.
    if (isPicture && !/\/(jpe?g|gif|png|bmp|image|webp)$/.test(type)) throw no(2252);
    // A browser's own files have no ending.
    const name = /\.(\w{2,4})$/.exec(fileName)?.[1] ?? (isPicture ? 'jpg' : 'm4a');
    const { url } = await wire.request<{ url: string }>('createUpload', [name]);
    return new Promise((resolve, reject) => {
      const file = { url, fileKey: url.split('/').at(-1), resources: uri, downloadUrl: url };
      new Plugin().uploadFile(file, (error, result) => {
        // Throws where there is no result, and then nobody hears of an end.
        if (error || result.statusCode === 403) reject(no(2400, String(error), { ip: result.data?.uploadIP }));
        else resolve(result.data!.location);
      });
    });
  }

  async function send(message: Message) {
    const { ID, conversationID, type, to, cloudCustomData } = message;
    const file = files.get(message);
    const isWords = type === TYPES.MSG_TEXT || type === TYPES.MSG_CUSTOM;
    // Those of an earlier login have gone with it.
    if (!file && !isWords) throw new TypeError('Cannot read properties of undefined');
    // Comes before the request, so even a failed attempt makes the group one whose missed messages
    // are announced.
    live.add(conversationID);
    try {
      const address = file && (await upload(file, type === TYPES.MSG_IMAGE));
      // Within the period, a resent message keeps its ID, and the service can recognize it. Later
      // it needs a new one: made at second 1000 and sent to a user at 1130, it is 130 seconds old,
      // over the limit of 120, and goes out with its clientSequence appended.
      const isKnown = nowInSeconds() - message.clientTime < recentS(conversationID);
      const msgID = isKnown ? ID : `${ID}~${message.clientSequence}`;
      names.set(ID, msgID);
      // Must precede the request, because the platform may report the message before it answers.
      sent.add(ID);
      const receiver = isGroup(conversationID) ? { groupID: to } : { userID: to };
      const outgoing = {
        ...contentOf(message, address),
        ...receiver,
        msgID,
        ...(cloudCustomData && { cloudCustomData }),
      };
      const stored = await wire.request<Stored>('sendMessage', [outgoing]);
      // From here on, the platform's time replaces the local one, and below, the uploaded address
      // replaces the local one in the payload.
      Object.assign(message, { status: 'success', time: stored.timestamp });
      if (isGroup(conversationID)) message.sequence = stored.seq;
      if (type === TYPES.MSG_IMAGE) Object.assign(message.payload, pictureOf(file!.uri, address));
      if (type === TYPES.MSG_AUDIO) message.payload.remoteAudioUrl = address;
      if (type === TYPES.MSG_VIDEO) message.payload.remoteVideoUrl = address;
    } catch (error) {
      // The caller's object is marked and also travels with the error, so that it can be resent.
      // It isn't kept, as that happens only on success.
      message.status = 'fail';
      const { code, message: words } = error as SdkError;
      throw no(code, words, { message });
    }
    return yes({ message: keep(message) });
  }

  /** Older than a moment, the newest first: with those of the same second, unless the last page ended there. */
  async function older(conversationID: string, time = 0): Promise<Stored[]> {
    const end = ends.get(conversationID);
    // If the last page ended at time 500 with message X, asking for 500 continues with the 15
    // before X. Asking for 700 matches no end, so everything is fetched and filtered to 700 or
    // older. Without a time, the newest 15 come.
    const before = end?.time === time ? end.msgID : undefined;
    const length = time && !before ? ALL : PAGE;
    const all = await wire.request<Stored[]>('getC2CHistoryMessageList', [partnerOf(conversationID), length, before]);
    return time && !before ? all.filter(({ timestamp }) => timestamp! <= time) : all;
  }

  // The ID to use in requests about a message. It differs from the SDK's ID if send or the history
  // has noted another one.
  const stored = (message: Message) => names.get(message.ID) ?? message.ID;

  const api: Partial<ChatSDK> = {
    async getConversationList() {
      if (sync === 'failed') await read();
      return yes({ conversationList: sorted(), isSyncCompleted: sync === 'done' });
    },
    // Asks nothing of the platform if there is nothing unread. The count here stays as it is until
    // a conversation frame brings the new one.
    async setMessageRead({ conversationID }) {
      if (!conversations.get(conversationID)?.unreadCount) return yes();
      const call = isGroup(conversationID) ? 'markGroupMessageAsRead' : 'markC2CMessageAsRead';
      await wire.request(call, [partnerOf(conversationID)], wire.seen);
      return yes();
    },
    // The entry remains in the list until the platform confirms with onConversationDeleted.
    async deleteConversation(conversationID) {
      if (!conversations.has(String(conversationID))) throw no(2500);
      await wire.request('deleteConversation', [localNameOf(String(conversationID))]);
      return yes({ conversationID });
    },
    async clearHistoryMessage(conversationID) {
      if (!conversations.has(conversationID)) throw no(2500);
      await api.setMessageRead!({ conversationID });
      await wire.request('clearC2CHistoryMessage', [partnerOf(conversationID)]);
      return yes({ conversationID });
    },
    async pinConversation({ conversationID, isPinned }) {
      // A conversation missing from the list matches neither value, so its request goes out, too.
      if (conversations.get(conversationID)?.isPinned !== isPinned)
        await wire.request('pinConversation', [localNameOf(conversationID), isPinned]);
      return yes({ conversationID });
    },

    createTextMessage(options) {
      // Thrown at once rather than as a rejected promise, since this method isn't async.
      if (!options.payload.text) throw new Error('Params validate failed.');
      return create(options, TYPES.MSG_TEXT, { ...options.payload });
    },
    createCustomMessage: (options) =>
      create(options, TYPES.MSG_CUSTOM, { data: '', description: '', extension: '', ...options.payload }),
    createImageMessage: (options) =>
      create(options, TYPES.MSG_IMAGE, pictureOf(options.payload.file.uri), options.payload.file),
    createVideoMessage(options) {
      const { file } = options.payload as { file: File };
      return create(options, TYPES.MSG_VIDEO, { videoUrl: file.uri, videoSecond: file.duration ?? 0 }, file);
    },
    createAudioMessage(options) {
      const { file } = options.payload as { file: File };
      // Part of a second is dropped: 2900 milliseconds become 2 seconds.
      const second = Math.floor((file.duration ?? 0) / 1000);
      return create(options, TYPES.MSG_AUDIO, { url: file.uri, remoteAudioUrl: file.uri, second }, file);
    },
    async sendMessage(message) {
      if (!(message instanceof Message)) throw no(2105);
      return send(message);
    },
    resendMessage: (message) => api.sendMessage!(message),

    async revokeMessage(message) {
      if (message.isRevoked) throw new Error('Params validate failed.');
      const own = message as unknown as Message;
      // Set before the request and removed when it ends, even if it fails, so that hear ignores
      // the platform's report of this very revocation.
      revoking.add(stored(own));
      await wire.request('revokeMessage', [stored(own)]).finally(() => revoking.delete(stored(own)));
      own.isRevoked = true;
      return yes({ message });
    },
    async deleteMessage(all) {
      // The first message decides the conversation, so the list must not be empty. Those of other
      // conversations and those not sent successfully are left out.
      const { conversationID } = all[0]!;
      const messageList = all.filter((each) => each.status === 'success' && each.conversationID === conversationID);
      // One after another, at most 30 in a call. If a request fails, the earlier messages stay
      // deleted.
      for (const message of messageList.slice(0, 30)) {
        await wire.request('deleteMessageFromLocalStorage', [{ id: stored(message as unknown as Message) }]);
        message.isDeleted = true;
      }
      return yes({ messageList });
    },

    /** The oldest first. */
    async getMessageListHopping({ conversationID, time, sequence = Infinity }) {
      const isInGroup = isGroup(conversationID);
      const all = isInGroup
        ? (await wire.request<Stored[]>('getGroupHistoryMessageList', [partnerOf(conversationID), ALL])).filter(
            ({ seq }) => seq <= sequence,
          )
        : await older(conversationID, time);
      const page = all.slice(0, PAGE);
      const last = page.at(-1);
      // Counted before refused messages are filtered out; otherwise, a single one would make the
      // history seem complete.
      const isCompleted = page.length < PAGE;
      if (last && !isInGroup) ends.set(conversationID, { time: last.timestamp!, msgID: last.msgID });
      // The service has never had what it refused.
      const messageList = page
        .filter(({ status }) => Number(status) !== 3)
        .map((each) => {
          const message = messageFrom(each, me());
          names.set(message.ID, each.msgID);
          return keep(message);
        })
        .toReversed();
      // A group continues below the last sequence: after 41, the next page starts at 40. Between
      // two users, the same time is given again, and the noted end prevents repeats within that
      // second.
      const next = isInGroup ? { nextMessageSeq: last && last.seq - 1 } : { nextMessageTime: last?.timestamp };
      return yes({ messageList, isCompleted, ...(isCompleted ? {} : next) });
    },
  };

  return {
    api,
    hear,
    read,
    /** As the list of friends has them. */
    rename(): void {
      for (const { conversationID, userProfile } of conversations.values()) {
        const { remark = '', profile } = friend(partnerOf(conversationID)) ?? {};
        // Changes the profile in place, so lists already handed out show the new name as well.
        if (userProfile && profile) Object.assign(userProfile, profile);
        conversations.get(conversationID)!.remark = remark;
      }
      tellList();
    },
    forget(): void {
      sync = 'pending';
      news.length = 0;
      // Entries of revoking aren't cleared here, because each one goes when its own request ends.
      for (const each of [conversations, messages, sent, live, ends, names]) each.clear();
    },
  };
}
