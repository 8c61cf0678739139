import { Contact, ContactField, getPermissionsAsync, requestPermissionsAsync } from 'expo-contacts';

import { getOrRequestPermission } from '../media/permission';

export interface PhoneBookEntry {
  name: string;
  phones: string[];
}

export interface PhoneBook {
  /**
   * `limited`: only the contacts that the user has selected. `denied`: the app may ask again. `blocked`: the user can
   * only allow it in the phone's settings. `unavailable`: there is no phone book, as in browsers.
   */
  access: 'granted' | 'limited' | 'denied' | 'blocked' | 'unavailable';
  contacts: PhoneBookEntry[];
}

/** Whether the user has already allowed access to the phone book. Doesn't ask them. */
export const hasPhoneBookPermission = async () => (await getPermissionsAsync()).granted;

/** Asks the user for access if the phone still allows that, and returns the contacts that have a phone number. */
export async function requestPhoneBook(): Promise<PhoneBook> {
  const { granted, canAskAgain, accessPrivileges } = await getOrRequestPermission(
    '通讯录权限：联系人的手机号会发送给平台，用于查找已注册的好友',
    getPermissionsAsync,
    requestPermissionsAsync,
  );
  if (!granted) return { access: canAskAgain ? 'denied' : 'blocked', contacts: [] };
  const entries = await Contact.getAllDetails([ContactField.FULL_NAME, ContactField.PHONES]);
  const contacts = entries.map(({ fullName, phones }) => ({
    name: fullName ?? '',
    phones: (phones ?? []).flatMap(({ number }) => number ?? []),
  }));
  return {
    access: accessPrivileges === 'limited' ? 'limited' : 'granted',
    contacts: contacts.filter(({ phones }) => phones.length > 0),
  };
}
