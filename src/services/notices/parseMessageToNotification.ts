import { readId, readText, trimmed, type Id } from '../../api/core/fields';
import type { CustomPayload, IMessage } from '../chat/IMessage';
import { isBuzEntryApplicationNotice, looksLikeFriendRequestNotice } from './noticeWords';
import {
  firstText,
  readPayload,
  wordsOfOrder,
  wordsOfText,
  type NoticeWords,
  type NotificationPayload,
} from './readNotice';

/** A notice as the feeds show it, and as it finds its way. */
export interface Notification extends NoticeWords {
  id: string;
  /** Seconds. */
  time: number;
  actionText: string;
  actionLink?: string;
  notificationType: 'friend_request' | 'order' | 'system' | 'other';
  /** What exactly has happened, in the platform's words, such as "profile_audit". */
  notificationBizType: string;
  customPayload: Partial<CustomPayload>;
  buzApplicationDeepLink?: ApplicationLink;
}

export interface ApplicationLink {
  kind: 'agent' | 'merchant';
  id: Id;
}

const DEFAULT_ACTION = '查看详情';

/** The card for a message of one of the platform's accounts. */
export function parseMessageToNotification(message: IMessage): Notification {
  const { id, type, content: text, timestamp, customPayload = {} } = message;
  const record = type === 'text' ? readPayload(text) : undefined;
  const words = wordsOf(message, record);
  const { title, content } = words;

  const isEntry = isBuzEntryApplicationNotice(title, content);
  const isFriendRequest =
    !isEntry && (marksFriendRequest(customPayload) || looksLikeFriendRequestNotice(title, content));
  const follower = record && customPayload.type === 'video_follow' ? readText(customPayload.follower_uuid) : '';
  const meant = isFriendRequest
    ? ({ kind: 'friend_request', link: 'contacts://requests', action: '查看申请' } as const)
    : follower
      ? ({ kind: 'system', link: `video-author://${follower}`, action: '查看TA' } as const)
      : { kind: type === 'order' && message.orderData ? 'order' : kindIn(record, isEntry), action: DEFAULT_ACTION };

  const givenAction = record ? firstText(record, 'actionText', 'buttonText') : '';
  const givenLink = record && firstText(record, 'actionLink', 'link', 'url', 'jumpUrl', 'path', 'target');
  return {
    ...words,
    id,
    time: timestamp,
    actionText: givenAction && givenAction !== DEFAULT_ACTION ? givenAction : meant.action,
    actionLink: givenLink || ('link' in meant ? meant.link : undefined),
    notificationType: meant.kind,
    notificationBizType: (record && firstText(record, 'type', 'notificationType')) || readText(customPayload.type),
    customPayload,
    buzApplicationDeepLink: buzDeepLinkFromCustomPayload(customPayload),
  };
}

function wordsOf(message: IMessage, record: NotificationPayload | undefined): NoticeWords {
  const { type, content, orderData, imageUri, voiceDuration } = message;
  if (type === 'text') return wordsOfText(content, record);
  const order = wordsOfOrder(message);
  if (order) {
    const count = orderData?.products?.length;
    return count ? { ...order, details: [...order.details, { key: '商品数量', value: `${count}件` }] } : order;
  }
  if (type === 'image') return { title: '[图片]', content: imageUri ?? '', details: [] };
  if (type === 'voice') return { title: '[语音]', content: `语音消息 ${voiceDuration ?? 0}秒`, details: [] };
  return { title: content || '[消息]', content: '', details: [] };
}

function kindIn(record: NotificationPayload = {}, isEntry: boolean): Notification['notificationType'] {
  const named = [record.type, record.notificationType];
  if (named.includes('friend_request')) return isEntry ? 'other' : 'friend_request';
  return (['order', 'system'] as const).find((kind) => named.includes(kind)) ?? 'other';
}

/** The platform's own mark, which no words of others can set. */
export const marksFriendRequest = ({ type, action }: Partial<CustomPayload>): boolean =>
  trimmed(type).toLowerCase() === 'friend_request' || trimmed(action).toLowerCase() === 'view_requests';

const APPLICATION_NOTICE = /^(agent|merchant)_application_(?:approved|rejected)$/;

/** The application that a notice speaks of. */
export function buzDeepLinkFromCustomPayload(payload: Partial<CustomPayload>): ApplicationLink | undefined {
  const kind = APPLICATION_NOTICE.exec(readText(payload.type))?.[1] as ApplicationLink['kind'] | undefined;
  const id = readId(readText(payload.application_id).replace(/\..*/, ''));
  return kind && id !== undefined && Number(id) >= 1 ? { kind, id } : undefined;
}
