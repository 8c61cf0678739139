import { readRows, readText } from '../../api/core/fields';
import type { IMessage } from '../chat/IMessage';

export interface NoticeDetail {
  key: string;
  value: string;
}

export interface NoticeText {
  title: string;
  /** May be empty. */
  content: string;
  details: NoticeDetail[];
}

/** The JSON object that a notice carries as its text. */
export type NotificationPayload = Record<string, unknown>;

/** Returns undefined if the text isn't JSON. */
export function parsePayload(text: string): NotificationPayload | undefined {
  try {
    return (JSON.parse(text || '{}') as NotificationPayload | null) ?? undefined;
  } catch {
    return undefined;
  }
}

/** Returns the first of these fields that contains text, or an empty text. Skips objects and lists. */
export const findFirstText = (payload: NotificationPayload, ...fields: string[]): string =>
  fields.map((field) => (payload[field] ? readText(payload[field]) : '')).find(Boolean) ?? '';

/** Reads the title and content of a notice. If the text isn't JSON, its first line is the title. */
export function noticeFromText(text: string, payload: NotificationPayload | undefined): NoticeText {
  if (!payload) {
    const [title, ...rest] = text.split('\n');
    return { title: title || '通知', content: rest.join('\n'), details: [] };
  }
  return {
    title: findFirstText(payload, 'title', 'notificationTitle') || text || '通知',
    content: findFirstText(payload, 'content', 'body', 'message'),
    details: readRows((payload.details || payload.info) as object[]).map((row) => {
      const { key, value } = row as Partial<Record<keyof NoticeDetail, unknown>>;
      return { key: readText(key), value: readText(value) };
    }),
  };
}

/** Returns undefined if the message contains no order. */
export function noticeFromOrder({ type, orderData }: IMessage): NoticeText | undefined {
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
