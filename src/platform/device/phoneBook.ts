import { Contact, ContactField, requestPermissionsAsync } from 'expo-contacts';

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

/** Asks for leave where that is still open, and reads those who have a number. */
export async function readPhoneBook(): Promise<PhoneBook> {
  const { granted, canAskAgain, accessPrivileges } = await requestPermissionsAsync();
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
