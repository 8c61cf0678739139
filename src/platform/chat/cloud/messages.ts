import type { Conversation, Message as Declared } from '@tencentcloud/chat';

import { ELEM, type SdkContent, type SdkMessage } from '../chatSdk.types';

interface Element {
  type: string;
  // eslint-disable-next-line typescript/no-explicit-any -- each type has its own
  content: any;
}

/** A message of the vendor's SDK. `type` and `payload` describe only its first element. */
export type Message = Declared & { elements: Element[] };

const C2C = 'C2C';
const GROUP = 'GROUP';
const STATUS_REVOKED = 6;
const STATUS_SENT = 2;

export const getUserConversationID = (userID: string) => `${C2C}${userID}`;
export const getGroupConversationID = (groupID: string) => `${GROUP}${groupID}`;
export const isGroup = (conversationID: string) => conversationID.startsWith(GROUP);

/** Converts the SDK's conversation id, such as "C2Cuser1", to the app's id "c2c_user1". */
export const toAppConversationID = (conversationID: string) =>
  conversationID.replace(/^C2C/, 'c2c_').replace(/^GROUP/, 'group_');
export const toCloudConversationID = (conversationID: string) =>
  conversationID.replace(/^c2c_/, C2C).replace(/^group_/, GROUP);

/** Returns the id of the other user or of the group. */
export const parseConversationID = (conversationID: string): { groupID?: string; userID?: string } =>
  isGroup(conversationID)
    ? { groupID: conversationID.slice(GROUP.length) }
    : { userID: conversationID.slice(C2C.length) };

const createPlaceholder = (text: string) => (): SdkContent => ({ elemType: ELEM.TEXT, textElem: { text } });

/**
 * Converts the content of each message type. Types that are missing here aren't shown, such as the notice that a user
 * has joined a group.
 */
const CONTENT_CONVERTERS: Record<string, ((content: Element['content']) => SdkContent) | undefined> = {
  TIMTextElem: ({ text }) => ({ elemType: ELEM.TEXT, textElem: { text } }),
  TIMCustomElem: ({ data }) => ({ elemType: ELEM.CUSTOM, customElem: { data } }),
  // In a message that this phone has sent, `url` is the local file.
  TIMImageElem: ({ imageInfoArray: [picture] }) => ({
    elemType: ELEM.IMAGE,
    imageElem: { imageList: [{ url: picture?.imageUrl || picture?.url }] },
  }),
  TIMSoundElem: ({ remoteAudioUrl, url, second }) => ({
    elemType: ELEM.SOUND,
    soundElem: { url: remoteAudioUrl || url, duration: second },
  }),
  TIMVideoFileElem: ({ remoteVideoUrl, videoUrl, snapshotUrl, videoSecond }) => ({
    elemType: ELEM.VIDEO,
    videoElem: { videoUrl: remoteVideoUrl || videoUrl, snapshotUrl, duration: videoSecond },
  }),
  // Other apps can send these types, too. Show a placeholder for them.
  TIMFileElem: createPlaceholder('[文件]'),
  TIMLocationElem: createPlaceholder('[位置]'),
  TIMFaceElem: createPlaceholder('[表情]'),
  TIMRelayElem: createPlaceholder('[聊天记录]'),
};

export const isDisplayable = ({ type }: { type: unknown }) => String(type) in CONTENT_CONVERTERS;

/** Merges the content of all elements. `elemType` is the type of the first one. */
const toSdkContent = (elements: Element[]): SdkContent =>
  Object.assign({}, ...elements.map(({ type, content }) => CONTENT_CONVERTERS[type]?.(content)).toReversed());

export const toSdkMessage = (message: Message): SdkMessage => ({
  ...toSdkContent(message.elements),
  ...parseConversationID(message.conversationID),
  conversationID: toAppConversationID(message.conversationID),
  msgID: message.ID,
  timestamp: message.time,
  sender: message.from,
  isSelf: message.flow === 'out',
  status: message.isRevoked ? STATUS_REVOKED : STATUS_SENT,
  cloudCustomData: message.cloudCustomData,
  nickName: message.nick,
  faceURL: message.avatar,
});

/**
 * Converts the last message from the conversation list, for conversations without loaded messages. The list contains no
 * message id, so this function creates one.
 */
export function createPreviewMessage({ conversationID, lastMessage }: Conversation, userID: string): SdkMessage | null {
  const { type, payload, isRevoked, fromAccount, lastTime, lastSequence } = lastMessage;
  if (!isRevoked && !(payload && isDisplayable(lastMessage))) return null;
  return {
    ...(payload && toSdkContent([{ type, content: payload }])),
    ...parseConversationID(conversationID),
    conversationID: toAppConversationID(conversationID),
    msgID: `${conversationID}-${lastTime}-${lastSequence}`,
    timestamp: lastTime,
    sender: fromAccount,
    isSelf: fromAccount === userID,
    status: isRevoked ? STATUS_REVOKED : STATUS_SENT,
    cloudCustomData: lastMessage.cloudCustomData,
    nickName: lastMessage.nick,
  };
}
