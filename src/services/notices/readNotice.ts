import { readRows, readText } from '../../api/core/fields';
import type { IMessage } from '../chat/IMessage';

export interface Detail {
  key: string;
  value: string;
}

/** What every card shows. */
export interface NoticeWords {
  title: string;
  /** May be empty. */
  content: string;
  details: Detail[];
}

/** The record that a notice carries as its text. */
export type NotificationPayload = Record<string, unknown>;

/** Nothing for plain words. */
export function readPayload(text: string): NotificationPayload | undefined {
  try {
    return (JSON.parse(text || '{}') as NotificationPayload | null) ?? undefined;
  } catch {
    return undefined;
  }
}

/** The first of these fields that says something. Records and lists are no words. */
export const firstText = (payload: NotificationPayload, ...fields: string[]): string =>
  fields.map((field) => (payload[field] ? readText(payload[field]) : '')).find(Boolean) ?? '';

/** Plain words have their title in the first line. */
export function wordsOfText(text: string, payload: NotificationPayload | undefined): NoticeWords {
  if (!payload) {
    const [title, ...rest] = text.split('\n');
    return { title: title || '通知', content: rest.join('\n'), details: [] };
  }
  return {
    title: firstText(payload, 'title', 'notificationTitle') || text || '通知',
    content: firstText(payload, 'content', 'body', 'message'),
    details: readRows((payload.details || payload.info) as object[]).map((row) => {
      const { key, value } = row as Partial<Record<keyof Detail, unknown>>;
      return { key: readText(key), value: readText(value) };
    }),
  };
}

/** Nothing when the message holds no order. */
export function wordsOfOrder({ type, orderData }: IMessage): NoticeWords | undefined {
  if (type !== 'order' || !orderData) return undefined;
  const { shopName, orderId, status, totalPrice } = orderData;
  return {
    title: '订单助手',
    content: `来自 ${readText(shopName)} 的订单`,
    details: [
      { key: '订单号', value: readText(orderId) },
      { key: '订单状态', value: readText(status) },
      { key: '订单金额', value: `¥${readText(totalPrice)}` },
    ],
  };
}
