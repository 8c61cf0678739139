import { Contact, ContactField, getPermissionsAsync, requestPermissionsAsync } from 'expo-contacts';

import { askOnce } from '../media/permission';

export interface PhoneBookEntry {
  name: string;
  phones: string[];
}

export interface PhoneBook {
  /**
   * `limited` holds only the people that the user has chosen. `denied` may be asked again, `blocked` can only be
   * changed in the phone's settings, and `unavailable` says that there is no phone book here.
   */
  access: 'granted' | 'limited' | 'denied' | 'blocked' | 'unavailable';
  people: PhoneBookEntry[];
}

/** Whether people have allowed it by now, without asking them. */
export const mayReadPhoneBook = async () => (await getPermissionsAsync()).granted;

/** Asks for leave where that is still open, and reads those who have a number. */
export async function readPhoneBook(): Promise<PhoneBook> {
  const { granted, canAskAgain, accessPrivileges } = await askOnce(
    '通讯录权限：联系人的手机号会发送给平台，用于查找已注册的好友',
    getPermissionsAsync,
    requestPermissionsAsync,
  );
  if (!granted) return { access: canAskAgain ? 'denied' : 'blocked', people: [] };
  const entries = await Contact.getAllDetails([ContactField.FULL_NAME, ContactField.PHONES]);
  const people = entries.map(({ fullName, phones }) => ({
    name: fullName ?? '',
    phones: (phones ?? []).flatMap(({ number }) => number ?? []),
  }));
  return {
    access: accessPrivileges === 'limited' ? 'limited' : 'granted',
    people: people.filter(({ phones }) => phones.length > 0),
  };
}
