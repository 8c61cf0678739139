import type { PhoneBook } from './phoneBook';

export const hasPhoneBookPermission = async () => false;

/** Browsers have no phone book: the user types the number instead. */
export const requestPhoneBook = async (): Promise<PhoneBook> => ({ access: 'unavailable', contacts: [] });
