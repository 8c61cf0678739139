import type { KnownUser } from '../../api/account/friends';
import { apiService } from '../../api/ApiService';
import { meansEmptyList } from '../../api/core/ApiResult';
import { readRows, readText } from '../../api/core/fields';
import { readPhoneBook, type PhoneBook, type PhoneBookEntry } from '../../platform/device/phoneBook';
import { isMobileNumber } from '../formats/contactFormats';

/** One number of somebody in the phone book. */
export interface PhoneBookItem {
  id: string;
  name: string;
  /** As it is written there. */
  phone: string;
  normalizedPhone: string;
  /** Who has an account under this number. */
  user?: KnownUser;
}

export interface MatchedPhoneBook {
  access: PhoneBook['access'];
  items: PhoneBookItem[];
  /** Why nobody knows who of them has an account. */
  failure?: string;
}

/** The mobile number of the mainland that is written here, in eleven digits; else the empty text. */
export function normalizePhone(raw: unknown): string {
  const written = readText(raw).replace(/[^\d+]/g, '');
  const isForeign = /^(\+|00)(?!86)/.test(written);
  const digits = written.replace('+', '').slice(-11);
  return !isForeign && isMobileNumber(digits) ? digits : '';
}

const itemsOf = (people: PhoneBookEntry[]): PhoneBookItem[] =>
  people
    .flatMap(({ name, phones }) => phones.map((phone) => ({ name: name.trim() || '未知', phone: phone.trim() })))
    .map((item) => ({ ...item, normalizedPhone: normalizePhone(item.phone) }))
    .filter(({ normalizedPhone }) => normalizedPhone !== '')
    .map((item, index) => ({ id: `pb-${item.normalizedPhone}-${index}`, ...item }));

/** Who in the phone book has an account. Only mobile numbers of the mainland leave the phone. */
export async function matchPhoneBook(): Promise<MatchedPhoneBook> {
  const { access, people } = await readPhoneBook();
  const items = itemsOf(people);
  const phones = [...new Set(items.map(({ normalizedPhone }) => normalizedPhone))];
  if (phones.length === 0) return { access, items };

  const { data, ...answer } = await apiService.getContactsCheck(phones);
  const users = new Map(readRows(data?.list).map((user) => [normalizePhone(user.phone), user]));
  return {
    access,
    items: items.map((item) => ({ ...item, user: users.get(item.normalizedPhone) })),
    failure: answer.success || meansEmptyList(answer) ? undefined : answer.message || '暂时查不到哪些联系人已注册',
  };
}
