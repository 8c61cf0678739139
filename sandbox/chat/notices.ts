import { ELEM } from '../../src/platform/chat/chatSdk.types';
import { customContent, textContent, type Chat } from './Chat';

/** Chat accounts that send the server's notices to users. */
export const SYSTEM_ACCOUNTS = {
  vaxo_services: '服务通知',
  vaxo_orders: '订单助手',
  vaxo_buz: '商家助手',
  vaxo_dr: '达人之家',
};

/** The app shows these fields as a card. */
interface Card {
  title: string;
  content?: string;
  type?: string;
  details?: { key: string; value: string | number }[];
  actionText?: string;
  actionLink?: string;
}

interface Notice extends Card {
  from: keyof typeof SYSTEM_ACCOUNTS;
  to: string;
  /** Business type and ids. The app opens the matching screen when the user presses the notice. */
  about?: { type: string } & Record<string, unknown>;
  at?: number;
}

export function sendNotice(chat: Chat, { from, to, about, at, ...card }: Notice): string {
  const content = {
    ...textContent(JSON.stringify(card)),
    ...(about && { customElem: customContent(about).customElem }),
  };
  return chat.write(from, { userID: to }, { ...content, elemType: ELEM.TEXT }, at);
}
