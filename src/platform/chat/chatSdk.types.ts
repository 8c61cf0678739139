/** The result of every chat SDK call. `code` 0 means success. */
export interface SdkResult<T = unknown> {
  code: number;
  desc: string;
  data?: T;
}

export type SdkAnswer<T = unknown> = Promise<SdkResult<T>>;

/**
 * Result codes of the chat SDK that the app handles. They are the same for both kinds of chat connection: the server's
 * WebSocket and the vendor's cloud. All other codes come unchanged from the chat server.
 */
export const CODE = {
  OK: 0,
  NO_ANSWER: 6012,
  NOT_LOGGED_IN: 6014,
  INVALID: 6017,
  SIGNATURE_EXPIRED: 6206,
  KICKED: 6208,
  FILE_FAILED: 6000,
  NO_NETWORK: 9508,
} as const;

const CONNECTION_ERRORS: (number | undefined)[] = [CODE.NO_ANSWER, CODE.NO_NETWORK, CODE.NOT_LOGGED_IN];

/**
 * Returns whether a call failed because of the connection or the login, not because the server refused it. After
 * `NO_ANSWER`, the server may have carried out the call anyway.
 */
export const isConnectionError = (code: number | undefined): boolean => CONNECTION_ERRORS.includes(code);

export const ELEM = { TEXT: 1, CUSTOM: 2, IMAGE: 3, SOUND: 4, VIDEO: 5, FILE: 6 } as const;

export const CONVERSATION_TYPE = { C2C: 1, GROUP: 2 } as const;

interface TextElem {
  text?: string;
  content?: string;
}

interface SoundElem {
  path?: string;
  url?: string;
  duration?: number | string;
  Duration?: number | string;
}

interface VideoElem extends SoundElem {
  videoUrl?: string;
  videoList?: { url?: string }[];
  snapshotUrl?: string;
  snapshotPath?: string;
  coverUrl?: string;
  snapshotList?: { url?: string }[];
}

/** The content of a message. SDK versions store the same content in different fields. */
export interface SdkContent {
  elemType?: number;
  textElem?: TextElem | TextElem[] | string;
  customElem?: { data?: unknown };
  imageElem?: { path?: string; imageList?: { url?: string }[] };
  soundElem?: SoundElem;
  videoElem?: VideoElem;
}

/**
 * One element of a message that has several elements. SDK versions put the content either into a field such as
 * `soundElem`, or directly into the element.
 */
export type SdkElement = SdkContent & SoundElem & TextElem & { data?: unknown };

export interface SdkMessage extends SdkContent {
  msgID?: string;
  ID?: string;
  id?: string;
  /** Unix time in seconds. */
  timestamp?: number;
  conversationID?: string;
  senderID?: string;
  sender?: string;
  from?: string;
  userID?: string;
  groupID?: string;
  nickName?: string;
  faceURL?: string;
  isSelf?: boolean | number | string | null;
  /** 2 = sent, 3 = failed, 6 = revoked. */
  status?: number | string;
  cloudCustomData?: string;
  elemList?: SdkElement[];
  text?: string;
  content?: string;
  msgText?: string;
  textContent?: string;
  messageText?: string;
  isRevoked?: boolean;
  revoked?: boolean;
  msgFlagBits?: number | string;
}

export interface SdkConversation {
  conversationID?: string;
  /** 1 = chat with a user, 2 = group chat. */
  type?: number;
  userID?: string;
  groupID?: string;
  showName?: string;
  faceUrl?: string;
  unreadCount?: number;
  isPinned?: boolean;
  lastMessage?: SdkMessage | null;
  lastMessageTime?: number;
}

export interface SdkUserInfo {
  userID?: string;
  nickName?: string;
  faceUrl?: string;
  addOption?: number | string;
  friendAddOption?: number | string;
  phone?: string;
  /** A word such as "male", or the SDK's number for it. */
  gender?: number | string;
  /** YYYY-MM-DD, or the same digits as a number, such as 19900131. */
  birthday?: number | string;
  bio?: string;
}

export interface SdkFriend {
  userID?: string;
  userId?: string;
  friendRemark?: string;
  friendGroups?: string[];
  userProfile?: SdkUserInfo;
}

export interface SdkGroup {
  groupID?: string;
  groupName?: string;
  faceUrl?: string;
  memberCount?: number;
}

export interface SdkFriendApplication {
  userID?: string;
  nickName?: string;
  faceUrl?: string;
  /** 1 = received, 2 = sent. */
  type?: number;
  addWording?: string;
}

export interface SdkListener {
  onConnecting?: () => void;
  onConnectSuccess?: () => void;
  onConnectFailed?: (code: number, error: string) => void;
  onKickedOffline?: () => void;
  onUserSigExpired?: () => void;
  onSelfInfoUpdated?: () => void;
  onUserStatusChanged?: () => void;
}

export interface SdkMessageListener {
  onRecvNewMessage?: (message: SdkMessage) => void;
  /** Called with the ids of revoked messages, or with objects that contain the ids. */
  onRecvMessageRevoked?: (revoked: unknown) => void;
  onRecvMessageModified?: (message: SdkMessage) => void;
}

export interface SdkConversationListener {
  onNewConversation?: (conversations: SdkConversation[]) => void;
  onConversationChanged?: (conversations: SdkConversation[]) => void;
  onConversationDeleted?: (conversationIDs: string[]) => void;
  onTotalUnreadMessageCountChanged?: (total: number) => void;
}

export type ChatEvents = SdkListener & SdkMessageListener & SdkConversationListener;

type Created = SdkAnswer<{ id?: string }>;

export interface MessageManager {
  addAdvancedMsgListener: (listener: SdkMessageListener) => void;

  createTextMessage: (text: string) => Created;
  createImageMessage: (path: string) => Created;
  createVideoMessage: (path: string, type: string, seconds: number, snapshotPath: string) => Created;
  createSoundMessage: (path: string, seconds: number) => Created;
  createCustomMessage: (data: string) => Created;
  /**
   * Sends a message that was created before, to a user (`receiver`) or a group (`groupID`). The other field stays
   * empty.
   *
   * If sending fails or gets no response, call this again with the same `id` and the same receiver: the message is
   * delivered only once.
   */
  sendMessage: (message: {
    id: string;
    /**
     * Id under which an earlier run of the app may already have sent this message. The message is then sent under this
     * id, so that it isn't delivered twice.
     */
    formerID?: string;
    receiver: string;
    groupID: string;
    cloudCustomData?: string;
    /**
     * Called before a delayed send, such as after a reconnect. If it returns `false`, the message isn't sent: the user
     * may have deleted it in the meantime, or another user may have logged in.
     */
    isWanted?: () => boolean;
  }) => SdkAnswer<SdkMessage>;
  revokeMessage: (messageID: string) => SdkAnswer;
  getMessageOnlineUrl: (messageID: string) => SdkAnswer<{ soundElem?: { url?: string } }>;

  /** Loads messages, newest first. With `lastMsgID`, loads only messages older than that one. */
  getC2CHistoryMessageList: (
    userID: string,
    count: number,
    lastMsgID?: string,
  ) => SdkAnswer<SdkMessage[] | { messageList?: SdkMessage[] }>;
  getGroupHistoryMessageList: (
    groupID: string,
    count: number,
  ) => SdkAnswer<SdkMessage[] | { messageList?: SdkMessage[] }>;

  markC2CMessageAsRead: (userID: string) => SdkAnswer;
  markGroupMessageAsRead: (groupID: string) => SdkAnswer;
  deleteMessageFromLocalStorage: (message: { id: string }) => SdkAnswer;
  /** Missing in some SDK versions. */
  clearC2CHistoryMessage?: (userID: string) => SdkAnswer;
}

export interface ConversationManager {
  addConversationListener: (listener: SdkConversationListener) => void;
  removeConversationListener: (listener: SdkConversationListener) => void;
  getConversationList: (
    count: number,
    nextSeq: string,
  ) => SdkAnswer<{ conversationList?: SdkConversation[]; isFinished?: boolean; nextSeq?: string }>;
  deleteConversation: (conversationID: string) => SdkAnswer;
  pinConversation: (conversationID: string, isPinned: boolean) => SdkAnswer;
}

export interface FriendshipManager {
  getFriendList: () => SdkAnswer<SdkFriend[]>;
  setFriendInfo: (userID: string, remark: string) => SdkAnswer;
  addFriend: (request: { userID: string; addSource: string; remark: string; addWording: string }) => SdkAnswer;
  deleteFriend: (request: { userIDList: string[]; deleteFriendType: number }) => SdkAnswer;
  getFriendApplicationList: () => SdkAnswer<
    SdkFriendApplication[] | { friendApplicationList?: SdkFriendApplication[] }
  >;
  acceptFriendApplication: (responseType: number, applicationType: number, userID: string) => SdkAnswer;
  refuseFriendApplication: (applicationType: number, userID: string) => SdkAnswer;
  deleteFriendApplication: (applicationType: number, userID: string) => SdkAnswer;
  getBlackList: () => SdkAnswer<SdkFriend[]>;
  addToBlackList: (userIDs: string[]) => SdkAnswer;
  deleteFromBlackList: (userIDs: string[]) => SdkAnswer;
  getSelfInfo: () => SdkAnswer<SdkUserInfo>;
  getUserInfo: (userIDs: string[]) => SdkAnswer<SdkUserInfo[]>;
  setSelfInfo: (info: { addOption: number }) => SdkAnswer;
}

export interface GroupManager {
  getJoinedGroupList: () => SdkAnswer<SdkGroup[]>;
}

/** The chat SDK operations that the app uses. */
export interface ChatManager {
  initSDK: (sdkAppID: number, logLevel: number, listener: SdkListener) => SdkAnswer;
  login: (userID: string, userSig: string) => SdkAnswer;
  logout: () => SdkAnswer;

  sendC2CTextMessage: (text: string, userID: string) => SdkAnswer<SdkMessage>;
  sendC2CCustomMessage: (data: string, userID: string) => SdkAnswer<SdkMessage>;
  sendGroupTextMessage: (text: string, groupID: string) => SdkAnswer<SdkMessage>;
  sendGroupCustomMessage: (data: string, groupID: string) => SdkAnswer<SdkMessage>;

  getMessageManager: () => MessageManager;
  getConversationManager: () => ConversationManager;
  getFriendshipManager: () => FriendshipManager;
  getGroupManager: () => GroupManager;
}
