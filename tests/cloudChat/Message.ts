import TencentCloudChat from '@tencentcloud/chat/index.js';

import type { SdkContent, SdkMessage } from '../../src/platform/chat/chatSdk.types';

/** The SDK's constants. They are texts, although the SDK declares them with other types. */
export const TYPES = TencentCloudChat.TYPES as unknown as Record<keyof typeof TencentCloudChat.TYPES, string>;

interface Element {
  type: string;
  content: Record<string, unknown>;
}

/** A message as the local server stores it. `seq` is its number among all messages. */
export type StoredMessage = SdkMessage & { msgID: string; seq: number };

export const hashText = (text: string) =>
  [...text].reduce((sum, character) => (sum * 31 + character.codePointAt(0)!) % 1_000_000_007, 7);

export const nowInSeconds = () => Math.floor(Date.now() / 1000);

export const isGroup = (conversationID: string) => conversationID.startsWith(TYPES.CONV_GROUP);
export const getUserOrGroupID = (conversationID: string) => conversationID.replace(/^(C2C|GROUP)/, '');
/** Converts a conversation id of the local server, such as "c2c_user1", to the SDK's "C2Cuser1". */
export const toCloudConversationID = (id: string) =>
  id.replace(/^c2c_/, TYPES.CONV_C2C).replace(/^group_/, TYPES.CONV_GROUP);
export const toSandboxConversationID = (id: string) => `${isGroup(id) ? 'group' : 'c2c'}_${getUserOrGroupID(id)}`;

let created = 0;

/** Imitates the SDK's message class, as far as the SDK makes it public. */
export class Message {
  readonly ID: string;
  readonly conversationID: string;
  readonly flow: 'in' | 'out';
  readonly clientSequence = (created += 1);
  sequence = 0;
  status = 'unSend';
  nick = '';
  avatar = '';
  isRevoked = false;
  isDeleted = false;
  /** Type of the first element. */
  readonly type: string;
  readonly payload: Record<string, unknown>;

  constructor(
    me: string,
    readonly from: string,
    readonly to: string,
    readonly conversationType: string,
    readonly elements: Element[],
    readonly cloudCustomData = '',
    readonly clientTime = nowInSeconds(),
    readonly random = Math.round(Math.random() * 99_999_999),
    id?: string,
    public time = nowInSeconds(),
  ) {
    this.ID = id ?? `${1_441_152_000_000 + hashText(me)}-${clientTime}-${random}`;
    this.flow = from === me ? 'out' : 'in';
    const isFromPartner = conversationType === TYPES.CONV_C2C && this.flow === 'in';
    this.conversationID = `${conversationType}${isFromPartner ? from : to}`;
    this.type = elements[0]?.type ?? '';
    this.payload = elements[0]?.content ?? {};
    if (conversationType === TYPES.CONV_C2C) this.sequence = hashText(this.ID);
  }
}

export function toCloudMessage(stored: StoredMessage, me: string): Message {
  const { conversationID = '', sender = '', timestamp } = stored;
  const conversation = toCloudConversationID(conversationID);
  const isInGroup = isGroup(conversation);
  const to = isInGroup || sender === me ? getUserOrGroupID(conversation) : me;
  const type = isInGroup ? TYPES.CONV_GROUP : TYPES.CONV_C2C;
  // Remove the suffix that the fake SDK adds if a message is sent again too late for the server to recognise it.
  const id = stored.msgID.replace(/~.*/, '');
  const data = stored.cloudCustomData;
  const message = new Message(me, sender, to, type, toElements(stored), data, timestamp, hashText(id), id, timestamp);
  return Object.assign(message, {
    sequence: isInGroup ? stored.seq : message.sequence,
    status: Number(stored.status) === 3 ? 'fail' : 'success',
    isRevoked: Number(stored.status) === 6,
    nick: stored.nickName ?? '',
    avatar: stored.faceURL ?? '',
  });
}

/**
 * Returns the same image in three sizes, like the SDK. If this phone has sent the image, `url` is still the local file.
 */
export const createImagePayload = (url = '', imageUrl = url) => ({
  imageInfoArray: [0, 1, 2].map(() => ({ url, imageUrl })),
});

const toElements = ({ textElem, customElem, imageElem, soundElem, videoElem }: SdkContent): Element[] => {
  const elements: (false | [type: string, content: object])[] = [
    typeof textElem === 'object' && [TYPES.MSG_TEXT, textElem],
    customElem !== undefined && [TYPES.MSG_CUSTOM, { description: '', extension: '', ...customElem }],
    imageElem !== undefined && [TYPES.MSG_IMAGE, createImagePayload(imageElem.imageList![0]!.url)],
    soundElem !== undefined && [
      TYPES.MSG_AUDIO,
      { url: soundElem.url, remoteAudioUrl: soundElem.url, second: soundElem.duration },
    ],
    videoElem !== undefined && [
      TYPES.MSG_VIDEO,
      { ...videoElem, remoteVideoUrl: videoElem.videoUrl, videoSecond: videoElem.duration },
    ],
  ];
  return elements.flatMap((element) => (element ? { type: element[0], content: { ...element[1] } } : []));
};

/** Converts a message to the format of the local server. `url` is the address of its uploaded file. */
export function toSandboxContent({ type, payload }: Message, url?: string): SdkContent {
  if (type === TYPES.MSG_TEXT) return { elemType: 1, textElem: { text: String(payload.text) } };
  if (type === TYPES.MSG_CUSTOM) return { elemType: 2, customElem: { data: payload.data } };
  if (type === TYPES.MSG_IMAGE) return { elemType: 3, imageElem: { imageList: [{ url }] } };
  if (type === TYPES.MSG_VIDEO)
    return { elemType: 5, videoElem: { videoUrl: url, duration: Number(payload.videoSecond) } };
  return { elemType: 4, soundElem: { url, duration: Number(payload.second) } };
}
