import { ELEM } from '../../src/platform/chat/chatSdk.types';
import { custom, text, type Chat } from './Chat';

/** The platform's own accounts, through which it speaks to people. */
export const SYSTEM_ACCOUNTS = {
  vaxo_services: '服务通知',
  vaxo_orders: '订单助手',
  vaxo_buz: '商家助手',
  vaxo_dr: '达人之家',
};

/** What a notice shows as a card. */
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
  /** What it is about: the business type, and the ids that lead there. */
  about?: { type: string } & Record<string, unknown>;
  at?: number;
}

export function notify(chat: Chat, { from, to, about, at, ...card }: Notice): string {
  const content = { ...text(JSON.stringify(card)), ...(about && { customElem: custom(about).customElem }) };
  return chat.write(from, { userID: to }, { ...content, elemType: ELEM.TEXT }, at);
}
