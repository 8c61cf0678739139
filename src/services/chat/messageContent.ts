import { readNumber, readRows } from '../../api/core/fields';
import { ELEM, type SdkElement, type SdkMessage } from '../../platform/chat/chatSdk.types';
import type { CustomPayload, MessageType, OrderData } from './IMessage';

/** What a message of the SDK holds, wherever its version has put it. */

const NOTHING: CustomPayload = {};

const isRecord = (value: unknown): value is CustomPayload => typeof value === 'object' && value !== null;

function payloadIn(value: unknown): CustomPayload {
  if (typeof value !== 'string') return isRecord(value) ? value : NOTHING;
  try {
    const parsed: unknown = JSON.parse(value);
    return isRecord(parsed) ? parsed : NOTHING;
  } catch {
    return NOTHING;
  }
}

const elementOf = (message: SdkMessage, ...types: number[]): SdkElement | undefined =>
  message.elemList?.find(({ elemType }) => types.includes(elemType ?? 0));

/** The custom data, an empty record when there is none. */
export function getCustomData(message: SdkMessage): CustomPayload {
  if (message.customElem) return payloadIn(message.customElem.data ?? message.customElem);
  const element = elementOf(message, ELEM.CUSTOM, ELEM.FILE);
  return element ? payloadIn(element.data ?? element.customElem?.data ?? element) : NOTHING;
}

const EMOJI = /[\u{1F300}-\u{1F64F}\u{1F680}-\u{1F6FF}\u{2600}-\u{27BF}]/u;

function isEmoji({ textElem }: SdkMessage): boolean {
  const text = isRecord(textElem) && 'text' in textElem ? (textElem.text as string | undefined) : undefined;
  return Boolean(text) && text!.length <= 2 && EMOJI.test(text!);
}

const urlIn = (payload: CustomPayload, type: 'image' | 'video') =>
  payload.type === type && payload.url ? String(payload.url) : undefined;

/** The kinds of custom data that stand for a message of their own. */
function typeOfPayload(payload: CustomPayload): MessageType | undefined {
  if (urlIn(payload, 'video')) return 'video';
  if (urlIn(payload, 'image')) return 'image';
  if (payload.type === 'order') return 'order';
  return payload.type === 'session_ended' || payload.type === 'session_claimed' ? 'custom' : undefined;
}

export function getMessageType(message: SdkMessage, payload = getCustomData(message)): MessageType {
  switch (message.elemType) {
    case ELEM.TEXT:
      return isEmoji(message) ? 'emoji' : 'text';
    case ELEM.CUSTOM:
      return typeOfPayload(payload) ?? 'image';
    case ELEM.IMAGE:
      return 'image';
    case ELEM.SOUND:
      return 'voice';
    case ELEM.VIDEO:
      return 'video';
    case ELEM.FILE:
      return typeOfPayload(payload) ?? 'text';
    default:
      return typeOfParts(message, payload);
  }
}

function typeOfParts(message: SdkMessage, payload: CustomPayload): MessageType {
  if (message.videoElem) return 'video';
  if (message.soundElem) return 'voice';
  if (message.imageElem) return 'image';
  if (elementOf(message, ELEM.VIDEO)) return 'video';
  if (elementOf(message, ELEM.SOUND)) return 'voice';
  if (elementOf(message, ELEM.CUSTOM, ELEM.IMAGE)) return 'image';
  const type = typeOfPayload(payload);
  return type && type !== 'order' ? type : 'text';
}

/** What is shown for a message of this type. */
export function getMessageContent(message: SdkMessage, type: MessageType, payload = getCustomData(message)): string {
  switch (type) {
    case 'text':
    case 'emoji':
      return textOf(message);
    case 'image':
      return '图片';
    case 'voice':
      return '语音消息';
    case 'video':
      return '[视频]';
    case 'order':
      return '订单信息';
    case 'custom':
      return JSON.stringify(payload);
  }
}

function textOf(message: SdkMessage): string {
  const { textElem } = message;
  const loose = message.text || message.content || message.msgText || message.textContent || message.messageText;
  if (loose) return loose;
  if (typeof textElem === 'string' && textElem) return textElem;
  const own = Array.isArray(textElem) ? textElem[0] : textElem;
  if (isRecord(own) && (own.text || own.content)) return String(own.text || own.content);
  const element = elementOf(message, ELEM.TEXT);
  const inner = isRecord(element?.textElem) ? (element.textElem as { text?: string }).text : undefined;
  return inner || element?.text || element?.content || '';
}

export const getImageUri = (message: SdkMessage, payload = getCustomData(message)): string | undefined =>
  urlIn(payload, 'image') || message.imageElem?.imageList?.[0]?.url || message.imageElem?.path || undefined;

export function getVideoUri(message: SdkMessage, payload = getCustomData(message)): string | undefined {
  const { videoElem } = message;
  const own = videoElem?.videoUrl || videoElem?.url || videoElem?.path || videoElem?.videoList?.[0]?.url;
  return urlIn(payload, 'video') || own || undefined;
}

export function getVideoSnapshotUri(message: SdkMessage, payload = getCustomData(message)): string | undefined {
  if (urlIn(payload, 'video') && typeof payload.snapshotUrl === 'string') return payload.snapshotUrl;
  const { videoElem } = message;
  return (
    videoElem?.snapshotUrl ||
    videoElem?.snapshotPath ||
    videoElem?.coverUrl ||
    videoElem?.snapshotList?.[0]?.url ||
    undefined
  );
}

export function getVideoDuration(message: SdkMessage, payload = getCustomData(message)): number | undefined {
  const told = urlIn(payload, 'video') ? readNumber(payload.duration) : null;
  return told ?? seconds(message.videoElem?.duration ?? message.videoElem?.Duration);
}

export function getVoiceDuration(message: SdkMessage): number | undefined {
  const own = message.soundElem?.duration ?? message.soundElem?.Duration;
  if (own !== undefined && own !== null) return seconds(own);
  const element = elementOf(message, ELEM.SOUND);
  return seconds(element?.duration ?? element?.Duration);
}

export const getVoiceUri = ({ soundElem }: SdkMessage) => soundElem?.path || soundElem?.url || undefined;

/** The order as its sender wrote it, without anything that is neither a text nor a number. */
export function getOrderData(message: SdkMessage, payload = getCustomData(message)): OrderData | undefined {
  if (payload.type !== 'order' || !isRecord(payload.orderData)) return undefined;
  const { products, ...order } = payload.orderData as OrderData;
  return { ...plain(order), products: readRows(products).map(plain) };
}

const plain = <T extends object>(record: T) =>
  Object.fromEntries(
    Object.entries(record).filter(([, value]) => typeof value === 'string' || typeof value === 'number'),
  ) as T;

/** No message lasts longer than an hour: a greater number counts milliseconds. */
const LONGEST_S = 3600;

function seconds(value: number | string | undefined): number | undefined {
  const duration = typeof value === 'number' ? value : Number.parseInt(String(value), 10);
  if (Number.isNaN(duration) || duration < 0) return undefined;
  return duration > LONGEST_S ? Math.round(duration / 1000) : duration;
}
