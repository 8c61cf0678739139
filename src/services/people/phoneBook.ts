import type { KnownUser } from '../../api/account/friends';
import { apiService } from '../../api/ApiService';
import { meansEmptyList } from '../../api/core/ApiResult';
import { readRows, readText } from '../../api/core/fields';
import { requestPhoneBook, type PhoneBook, type PhoneBookEntry } from '../../platform/device/phoneBook';
import { isMobileNumber } from '../formats/contactFormats';

/** One phone number from the phone's address book. */
export interface PhoneBookItem {
  id: string;
  name: string;
  /** As written in the address book. */
  phone: string;
  normalizedPhone: string;
  /** The registered user with this number. */
  user?: KnownUser;
}

export interface MatchedPhoneBook {
  access: PhoneBook['access'];
  items: PhoneBookItem[];
  /** The error message, if the server couldn't say which contacts are registered. */
  failure?: string;
}

/** Returns the 11 digits of a mobile number in mainland China, or an empty text for any other number. */
export function normalizePhone(raw: unknown): string {
  const written = readText(raw).replace(/[^\d+]/g, '');
  const isForeign = /^(\+|00)(?!86)/.test(written);
  const digits = written.replace('+', '').slice(-11);
  return !isForeign && isMobileNumber(digits) ? digits : '';
}

const toPhoneBookItems = (people: PhoneBookEntry[]): PhoneBookItem[] =>
  people
    .flatMap(({ name, phones }) => phones.map((phone) => ({ name: name.trim() || '未知', phone: phone.trim() })))
    .map((item) => ({ ...item, normalizedPhone: normalizePhone(item.phone) }))
    .filter(({ normalizedPhone }) => normalizedPhone !== '')
    .map((item, index) => ({ id: `pb-${item.normalizedPhone}-${index}`, ...item }));

/**
 * Finds out which contacts in the phone's address book are registered. Only mobile numbers in mainland China are sent
 * to the server.
 */
export async function loadPhoneBookWithUsers(): Promise<MatchedPhoneBook> {
  const { access, contacts } = await requestPhoneBook();
  const items = toPhoneBookItems(contacts);
  const phones = [...new Set(items.map(({ normalizedPhone }) => normalizedPhone))];
  if (phones.length === 0) return { access, items };

  const { data, ...response } = await apiService.getContactsCheck(phones);
  const users = new Map(readRows(data?.list).map((user) => [normalizePhone(user.phone), user]));
  return {
    access,
    items: items.map((item) => ({ ...item, user: users.get(item.normalizedPhone) })),
    failure:
      response.success || meansEmptyList(response) ? undefined : response.message || '暂时查不到哪些联系人已注册',
  };
}
