import type { Conversation, Message as Declared } from '@tencentcloud/chat';

import { ELEM, type SdkContent, type SdkMessage } from '../chatSdk.types';

interface Element {
  type: string;
  // eslint-disable-next-line typescript/no-explicit-any -- each type has its own
  content: any;
}

/** `type` and `payload` tell only of the first element. */
export type Message = Declared & { elements: Element[] };

const C2C = 'C2C';
const GROUP = 'GROUP';
const REVOKED = 6;
const SENT = 2;

export const withUser = (userID: string) => `${C2C}${userID}`;
export const inGroup = (groupID: string) => `${GROUP}${groupID}`;
export const isGroup = (conversationID: string) => conversationID.startsWith(GROUP);

/** The conversation in the app's own words, and back. */
export const asOwnID = (conversationID: string) => conversationID.replace(/^C2C/, 'c2c_').replace(/^GROUP/, 'group_');
export const fromOwnID = (conversationID: string) => conversationID.replace(/^c2c_/, C2C).replace(/^group_/, GROUP);

/** Who is at the other end. */
export const partnerIn = (conversationID: string): { groupID?: string; userID?: string } =>
  isGroup(conversationID)
    ? { groupID: conversationID.slice(GROUP.length) }
    : { userID: conversationID.slice(C2C.length) };

const words = (text: string) => (): SdkContent => ({ elemType: ELEM.TEXT, textElem: { text } });

/** What is not here, such as that somebody has joined a group, nobody has said. */
const CONTENTS: Record<string, ((content: Element['content']) => SdkContent) | undefined> = {
  TIMTextElem: ({ text }) => ({ elemType: ELEM.TEXT, textElem: { text } }),
  TIMCustomElem: ({ data }) => ({ elemType: ELEM.CUSTOM, customElem: { data } }),
  // What this phone has sent bears its own files as `url`.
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
  // Other apps send these, too.
  TIMFileElem: words('[文件]'),
  TIMLocationElem: words('[位置]'),
  TIMFaceElem: words('[表情]'),
  TIMRelayElem: words('[聊天记录]'),
};

export const isSaid = ({ type }: { type: unknown }) => String(type) in CONTENTS;

/** All that it carries, under the type of its first element. */
const contentOf = (elements: Element[]): SdkContent =>
  Object.assign({}, ...elements.map(({ type, content }) => CONTENTS[type]?.(content)).toReversed());

export const asSdkMessage = (message: Message): SdkMessage => ({
  ...contentOf(message.elements),
  ...partnerIn(message.conversationID),
  conversationID: asOwnID(message.conversationID),
  msgID: message.ID,
  timestamp: message.time,
  sender: message.from,
  isSelf: message.flow === 'out',
  status: message.isRevoked ? REVOKED : SENT,
  cloudCustomData: message.cloudCustomData,
  nickName: message.nick,
  faceURL: message.avatar,
});

/** The last message of a conversation of which nothing has been read. It bears no id of its own. */
export function asLastMessage({ conversationID, lastMessage }: Conversation, userID: string): SdkMessage | null {
  const { type, payload, isRevoked, fromAccount, lastTime, lastSequence } = lastMessage;
  if (!isRevoked && !(payload && isSaid(lastMessage))) return null;
  return {
    ...(payload && contentOf([{ type, content: payload }])),
    ...partnerIn(conversationID),
    conversationID: asOwnID(conversationID),
    msgID: `${conversationID}-${lastTime}-${lastSequence}`,
    timestamp: lastTime,
    sender: fromAccount,
    isSelf: fromAccount === userID,
    status: isRevoked ? REVOKED : SENT,
    cloudCustomData: lastMessage.cloudCustomData,
    nickName: lastMessage.nick,
  };
}
