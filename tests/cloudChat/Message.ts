import TencentCloudChat from '@tencentcloud/chat/index.js';

import type { SdkContent, SdkMessage } from '../../src/platform/chat/chatSdk.types';

/** Texts, though their declaration doesn't say so. */
export const TYPES = TencentCloudChat.TYPES as unknown as Record<keyof typeof TencentCloudChat.TYPES, string>;

interface Element {
  type: string;
  content: Record<string, unknown>;
}

/** As the local platform keeps it, which numbers all messages. */
export type Stored = SdkMessage & { msgID: string; seq: number };

/** The same number for the same text. */
export const numberOf = (text: string) =>
  [...text].reduce((sum, character) => (sum * 31 + character.codePointAt(0)!) % 1_000_000_007, 7);

export const nowInSeconds = () => Math.floor(Date.now() / 1000);

export const isGroup = (conversationID: string) => conversationID.startsWith(TYPES.CONV_GROUP);
export const partnerOf = (conversationID: string) => conversationID.replace(/^(C2C|GROUP)/, '');
/** The local platform's own names for conversations. */
export const nameOf = (id: string) => id.replace(/^c2c_/, TYPES.CONV_C2C).replace(/^group_/, TYPES.CONV_GROUP);
export const localNameOf = (id: string) => `${isGroup(id) ? 'group' : 'c2c'}_${partnerOf(id)}`;

let created = 0;

/** As much of the SDK's own as it offers. */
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
  /** The first element's. */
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
    this.ID = id ?? `${1_441_152_000_000 + numberOf(me)}-${clientTime}-${random}`;
    this.flow = from === me ? 'out' : 'in';
    const isFromPartner = conversationType === TYPES.CONV_C2C && this.flow === 'in';
    this.conversationID = `${conversationType}${isFromPartner ? from : to}`;
    this.type = elements[0]?.type ?? '';
    this.payload = elements[0]?.content ?? {};
    if (conversationType === TYPES.CONV_C2C) this.sequence = numberOf(this.ID);
  }
}

export function messageFrom(stored: Stored, me: string): Message {
  const { conversationID = '', sender = '', timestamp } = stored;
  const conversation = nameOf(conversationID);
  const isInGroup = isGroup(conversation);
  const to = isInGroup || sender === me ? partnerOf(conversation) : me;
  const type = isInGroup ? TYPES.CONV_GROUP : TYPES.CONV_C2C;
  // A second one of the same name.
  const id = stored.msgID.replace(/~.*/, '');
  const data = stored.cloudCustomData;
  const message = new Message(me, sender, to, type, elementsOf(stored), data, timestamp, numberOf(id), id, timestamp);
  return Object.assign(message, {
    sequence: isInGroup ? stored.seq : message.sequence,
    status: Number(stored.status) === 3 ? 'fail' : 'success',
    isRevoked: Number(stored.status) === 6,
    nick: stored.nickName ?? '',
    avatar: stored.faceURL ?? '',
  });
}

/** The same picture in three sizes. `url` stays what it was when the phone has sent it. */
export const pictureOf = (url = '', imageUrl = url) => ({ imageInfoArray: [0, 1, 2].map(() => ({ url, imageUrl })) });

const elementsOf = ({ textElem, customElem, imageElem, soundElem, videoElem }: SdkContent): Element[] => {
  const elements: (false | [type: string, content: object])[] = [
    typeof textElem === 'object' && [TYPES.MSG_TEXT, textElem],
    customElem !== undefined && [TYPES.MSG_CUSTOM, { description: '', extension: '', ...customElem }],
    imageElem !== undefined && [TYPES.MSG_IMAGE, pictureOf(imageElem.imageList![0]!.url)],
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

/** What the local platform keeps of it; its file lies at `address`. */
export function contentOf({ type, payload }: Message, address?: string): SdkContent {
  if (type === TYPES.MSG_TEXT) return { elemType: 1, textElem: { text: String(payload.text) } };
  if (type === TYPES.MSG_CUSTOM) return { elemType: 2, customElem: { data: payload.data } };
  if (type === TYPES.MSG_IMAGE) return { elemType: 3, imageElem: { imageList: [{ url: address }] } };
  if (type === TYPES.MSG_VIDEO)
    return { elemType: 5, videoElem: { videoUrl: address, duration: Number(payload.videoSecond) } };
  return { elemType: 4, soundElem: { url: address, duration: Number(payload.second) } };
}
