/*
 * Reads type, text, media addresses, durations and order data out of an SDK message.
 * `getCustomData` comes first: its payload can decide the type and takes precedence over the SDK's
 * own media fields. Most functions accept that payload as a last argument, so a caller can parse
 * the JSON once and pass it on; otherwise each call parses it again. `getMessageType` chooses the
 * type, and `getMessageContent` expects that result. No state is kept between calls.
 */
import { readNumber, readRows } from '../../api/core/fields';
import { ELEM, type SdkElement, type SdkMessage } from '../../platform/chat/chatSdk.types';
import type { CustomPayload, MessageType, OrderData } from './IMessage';

/** These functions read the content of an SDK message. SDK versions store the same content in different fields. */

const EMPTY_PAYLOAD: CustomPayload = {};

/**
 * Arrays pass this check too, because their `typeof` is also "object".
 */
const isRecord = (value: unknown): value is CustomPayload => typeof value === 'object' && value !== null;

/**
 * Accepts JSON text or an object that is already parsed. Broken JSON, and valid JSON that is no
 * object, such as `null` or `5`, give the shared `EMPTY_PAYLOAD`, so callers must not change the
 * result.
 */
function parsePayload(value: unknown): CustomPayload {
  if (typeof value !== 'string') return isRecord(value) ? value : EMPTY_PAYLOAD;
  try {
    const parsed: unknown = JSON.parse(value);
    return isRecord(parsed) ? parsed : EMPTY_PAYLOAD;
  } catch {
    return EMPTY_PAYLOAD;
  }
}

/**
 * Returns the first match in the order of the message's list, not in the order of `types`. An
 * element without a type counts as 0.
 */
const findElement = (message: SdkMessage, ...types: number[]): SdkElement | undefined =>
  message.elemList?.find(({ elemType }) => types.includes(elemType ?? 0));

/** Returns the data of a custom message, or an empty object if there is none. */
export function getCustomData(message: SdkMessage): CustomPayload {
  // If `data` is missing, the element itself serves as the payload, for messages that carry the
  // fields directly in it. An empty string is not missing: it fails to parse and gives the empty
  // payload.
  if (message.customElem) return parsePayload(message.customElem.data ?? message.customElem);
  const element = findElement(message, ELEM.CUSTOM, ELEM.FILE);
  return element ? parsePayload(element.data ?? element.customElem?.data ?? element) : EMPTY_PAYLOAD;
}

/**
 * Has no `g` flag, which would make `test` remember its position between calls.
 */
const EMOJI = /[\u{1F300}-\u{1F64F}\u{1F680}-\u{1F6FF}\u{2600}-\u{27BF}]/u;

/**
 * `length` counts UTF-16 units: "👍" has 2 and passes, "👍👍" has 4 and stays text. One emoji
 * character in the text is enough, so "好☀" passes as well. Text stored outside of `textElem` isn't
 * looked at.
 */
function isEmoji({ textElem }: SdkMessage): boolean {
  const text = isRecord(textElem) && 'text' in textElem ? (textElem.text as string | undefined) : undefined;
  return Boolean(text) && text!.length <= 2 && EMOJI.test(text!);
}

const getMediaUrl = (payload: CustomPayload, type: 'image' | 'video') =>
  payload.type === type && payload.url ? String(payload.url) : undefined;

/** Returns the message type that the custom data stands for, or undefined for all other data. */
function getPayloadType(payload: CustomPayload): MessageType | undefined {
  // The `Record` type makes the compiler demand an entry for each new message type. At most one
  // entry is true, because all of them compare the same `payload.type`, so the order of the keys
  // doesn't matter.
  const matches: Record<MessageType, boolean> = {
    video: getMediaUrl(payload, 'video') !== undefined,
    image: getMediaUrl(payload, 'image') !== undefined,
    order: payload.type === 'order',
    custom: payload.type === 'session_ended' || payload.type === 'session_claimed',
    // Messages of these types have an SDK element of their own, and no custom data.
    text: false,
    emoji: false,
    voice: false,
  };
  return (Object.keys(matches) as MessageType[]).find((type) => matches[type]);
}

export function getMessageType(message: SdkMessage, payload = getCustomData(message)): MessageType {
  switch (message.elemType) {
    case ELEM.TEXT:
      return isEmoji(message) ? 'emoji' : 'text';
    case ELEM.CUSTOM:
      // Unrecognised data counts as an image in a custom element, but as text in a file element.
      return getPayloadType(payload) ?? 'image';
    case ELEM.IMAGE:
      return 'image';
    case ELEM.SOUND:
      return 'voice';
    case ELEM.VIDEO:
      return 'video';
    case ELEM.FILE:
      return getPayloadType(payload) ?? 'text';
    default:
      return getTypeFromElements(message, payload);
  }
}

/**
 * Used if `elemType` is missing or not handled above. Fields of the message itself go before the
 * list, and video before voice before image, so a list with an image and a voice element gives
 * "voice".
 */
function getTypeFromElements(message: SdkMessage, payload: CustomPayload): MessageType {
  if (message.videoElem) return 'video';
  if (message.soundElem) return 'voice';
  if (message.imageElem) return 'image';
  if (findElement(message, ELEM.VIDEO)) return 'video';
  if (findElement(message, ELEM.SOUND)) return 'voice';
  if (findElement(message, ELEM.CUSTOM, ELEM.IMAGE)) return 'image';
  // A custom element in the list has already returned "image", so the payload here comes from
  // `customElem` or a file element.
  const type = getPayloadType(payload);
  return type && type !== 'order' ? type : 'text';
}

/**
 * Returns the text of a message, or a placeholder such as "图片" (image) for media. Custom messages return their data as
 * JSON.
 */
export function getMessageContent(message: SdkMessage, type: MessageType, payload = getCustomData(message)): string {
  switch (type) {
    case 'text':
    case 'emoji':
      return getText(message);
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

/**
 * Tries the fields from the outside in: loose fields of the message, then `textElem` as a string,
 * array or object, then the list of elements. Empty strings are passed over at each stage, and the
 * last resort is an empty string, never undefined.
 */
function getText(message: SdkMessage): string {
  const { textElem } = message;
  const loose = message.text || message.content || message.msgText || message.textContent || message.messageText;
  if (loose) return loose;
  if (typeof textElem === 'string' && textElem) return textElem;
  const textObject = Array.isArray(textElem) ? textElem[0] : textElem;
  if (isRecord(textObject) && (textObject.text || textObject.content))
    return String(textObject.text || textObject.content);
  const element = findElement(message, ELEM.TEXT);
  const inner = isRecord(element?.textElem) ? (element.textElem as { text?: string }).text : undefined;
  return inner || element?.text || element?.content || '';
}

export const getImageUri = (message: SdkMessage, payload = getCustomData(message)): string | undefined =>
  getMediaUrl(payload, 'image') || message.imageElem?.imageList?.[0]?.url || message.imageElem?.path || undefined;

export function getVideoUri(message: SdkMessage, payload = getCustomData(message)): string | undefined {
  const { videoElem } = message;
  const videoUrl = videoElem?.videoUrl || videoElem?.url || videoElem?.path || videoElem?.videoList?.[0]?.url;
  return getMediaUrl(payload, 'video') || videoUrl || undefined;
}

export function getVideoSnapshotUri(message: SdkMessage, payload = getCustomData(message)): string | undefined {
  // An empty `snapshotUrl` is returned as it is. The snapshot of `videoElem` is used only if the
  // payload has no video address or no text here.
  if (getMediaUrl(payload, 'video') && typeof payload.snapshotUrl === 'string') return payload.snapshotUrl;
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
  // A duration from the payload is taken as seconds without conversion, so "13.5" keeps its
  // fraction. Only the SDK's value goes through `toSeconds`.
  const payloadDuration = getMediaUrl(payload, 'video') ? readNumber(payload.duration) : null;
  return payloadDuration ?? toSeconds(message.videoElem?.duration ?? message.videoElem?.Duration);
}

export function getVoiceDuration(message: SdkMessage): number | undefined {
  const duration = message.soundElem?.duration ?? message.soundElem?.Duration;
  // Compares with undefined and null, so that a duration of 0 counts as known and the list isn't
  // searched.
  if (duration !== undefined && duration !== null) return toSeconds(duration);
  const element = findElement(message, ELEM.SOUND);
  return toSeconds(element?.duration ?? element?.Duration);
}

export const getVoiceUri = ({ soundElem }: SdkMessage) => soundElem?.path || soundElem?.url || undefined;

/**
 * Returns the order in the message. Keeps only texts and numbers, because the sender's app may have written anything.
 */
export function getOrderData(message: SdkMessage, payload = getCustomData(message)): OrderData | undefined {
  if (payload.type !== 'order' || !isRecord(payload.orderData)) return undefined;
  // `products` is taken out first, because the filter for texts and numbers would drop the whole
  // array. Its rows are then filtered one by one.
  const { products, ...order } = payload.orderData as OrderData;
  return { ...keepTextsAndNumbers(order), products: readRows(products).map(keepTextsAndNumbers) };
}

/**
 * The cast hides that fields can be missing afterwards: null, booleans and nested objects are
 * removed whatever `T` promises.
 */
const keepTextsAndNumbers = <T extends object>(record: T) =>
  Object.fromEntries(
    Object.entries(record).filter(([, value]) => typeof value === 'string' || typeof value === 'number'),
  ) as T;

/** No voice message or video is longer than an hour, so a larger number must be in milliseconds. */
const MAX_DURATION_S = 3600;

/**
 * 3600 stays 3600, while 4500 is read as milliseconds and rounds from 4.5 to 5. Text is cut to a
 * whole number, so "13.5" gives 13. A missing value becomes the text "undefined", which parses to
 * `NaN` and returns undefined.
 */
function toSeconds(value: number | string | undefined): number | undefined {
  const duration = typeof value === 'number' ? value : Number.parseInt(String(value), 10);
  if (Number.isNaN(duration) || duration < 0) return undefined;
  return duration > MAX_DURATION_S ? Math.round(duration / 1000) : duration;
}
