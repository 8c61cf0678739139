/*
 * Builds the notice for a message in two passes: its words are read from the text, the order or
 * the media type, and then its kind, button and link are chosen from those words, the payload in
 * the text and the message's `customPayload`. A button text or link given in the text's payload
 * wins over the defaults of the kind. The application data comes from `customPayload` alone, so it
 * doesn't depend on the words.
 */
import { readId, readText, trimmed, type Id } from '../../api/core/fields';
import type { CustomPayload, IMessage } from '../chat/IMessage';
import { isBuzEntryApplicationNotice, looksLikeFriendRequestNotice } from './noticeKeywords';
import {
  findFirstText,
  noticeFromOrder,
  noticeFromText,
  parsePayload,
  type NoticeText,
  type NotificationPayload,
} from './noticeText';

/** A notice as the lists show it, with the data that decides which screen it opens. */
export interface Notification extends NoticeText {
  id: string;
  /** Timestamp in seconds. */
  time: number;
  actionText: string;
  actionLink?: string;
  notificationType: 'friend_request' | 'order' | 'system' | 'other';
  /** The exact event, as the server names it, such as "profile_audit". */
  notificationBizType: string;
  customPayload: Partial<CustomPayload>;
  buzApplicationDeepLink?: ApplicationLink;
}

export interface ApplicationLink {
  kind: 'agent' | 'merchant';
  id: Id;
}

const DEFAULT_ACTION_TEXT = '查看详情';

/** Converts a chat message from one of the app's official accounts into a notice. */
export function parseMessageToNotification(message: IMessage): Notification {
  const { id, type, content: text, timestamp, customPayload = {} } = message;
  const payload = type === 'text' ? parsePayload(text) : undefined;
  const noticeText = readNoticeText(message, payload);
  const { title, content } = noticeText;

  // Decided first, because an application notice isn't treated as a friend request here, even if
  // `customPayload` carries the mark of one.
  const isApplication = isBuzEntryApplicationNotice(title, content);
  const isFriendRequest =
    !isApplication && (isMarkedAsFriendRequest(customPayload) || looksLikeFriendRequestNotice(title, content));
  // Stays empty unless the text holds a payload, and an empty value falls through to the plain
  // defaults.
  const follower = payload && customPayload.type === 'video_follow' ? readText(customPayload.follower_uuid) : '';
  // The first match wins: friend request, new follower, then order or the payload's own type. The
  // last case has no `link` key, hence the `in` check below.
  const defaults = isFriendRequest
    ? ({ kind: 'friend_request', link: 'contacts://requests', action: '查看申请' } as const)
    : follower
      ? ({ kind: 'system', link: `video-author://${follower}`, action: '查看TA' } as const)
      : {
          kind: type === 'order' && message.orderData ? 'order' : findNotificationType(payload, isApplication),
          action: DEFAULT_ACTION_TEXT,
        };

  // The generic 查看详情 counts as no text given, so a friend request whose button says 查看详情 still
  // shows 查看申请.
  const givenAction = payload ? findFirstText(payload, 'actionText', 'buttonText') : '';
  const givenLink = payload && findFirstText(payload, 'actionLink', 'link', 'url', 'jumpUrl', 'path', 'target');
  return {
    ...noticeText,
    id,
    time: timestamp,
    actionText: givenAction && givenAction !== DEFAULT_ACTION_TEXT ? givenAction : defaults.action,
    actionLink: givenLink || ('link' in defaults ? defaults.link : undefined),
    notificationType: defaults.kind,
    notificationBizType:
      (payload && findFirstText(payload, 'type', 'notificationType')) || readText(customPayload.type),
    customPayload,
    buzApplicationDeepLink: buzDeepLinkFromCustomPayload(customPayload),
  };
}

function readNoticeText(message: IMessage, payload: NotificationPayload | undefined): NoticeText {
  const { type, content, orderData, imageUri, voiceDuration } = message;
  if (type === 'text') return noticeFromText(content, payload);
  const order = noticeFromOrder(message);
  if (order) {
    // An empty or missing product list adds no row. Three products add 商品数量 with the value 3件.
    const count = orderData?.products?.length;
    return count ? { ...order, details: [...order.details, { key: '商品数量', value: `${count}件` }] } : order;
  }
  if (type === 'image') return { title: '[图片]', content: imageUri ?? '', details: [] };
  if (type === 'voice') return { title: '[语音]', content: `语音消息 ${voiceDuration ?? 0}秒`, details: [] };
  return { title: content || '[消息]', content: '', details: [] };
}

/**
 * A payload typed `friend_request` gets here if neither its words nor `customPayload` showed a
 * request. An application notice with that type becomes `other`.
 */
function findNotificationType(
  payload: NotificationPayload = {},
  isApplication: boolean,
): Notification['notificationType'] {
  const givenTypes = [payload.type, payload.notificationType];
  if (givenTypes.includes('friend_request')) return isApplication ? 'other' : 'friend_request';
  // Searches in the order of this list, so `type` system with `notificationType` order gives
  // order.
  return (['order', 'system'] as const).find((kind) => givenTypes.includes(kind)) ?? 'other';
}

/**
 * Whether the server has marked the notice as a friend request. Unlike the text, other users can't influence this mark.
 */
export const isMarkedAsFriendRequest = ({ type, action }: Partial<CustomPayload>): boolean =>
  trimmed(type).toLowerCase() === 'friend_request' || trimmed(action).toLowerCase() === 'view_requests';

/**
 * The captured word becomes the `kind`: agent_application_approved gives agent.
 */
const APPLICATION_NOTICE = /^(agent|merchant)_application_(?:approved|rejected)$/;

/** Returns the kind and id of the application that the notice is about, not a link. Undefined if it names none. */
export function buzDeepLinkFromCustomPayload(payload: Partial<CustomPayload>): ApplicationLink | undefined {
  const kind = APPLICATION_NOTICE.exec(readText(payload.type))?.[1] as ApplicationLink['kind'] | undefined;
  // Cuts off everything from the first dot, so 12.0 is read as 12.
  const id = readId(readText(payload.application_id).replace(/\..*/, ''));
  // Both parts are needed, and an id below 1 counts as none.
  return kind && id !== undefined && Number(id) >= 1 ? { kind, id } : undefined;
}
