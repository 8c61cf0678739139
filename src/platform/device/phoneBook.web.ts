import type { PhoneBook } from './phoneBook';

export const mayReadPhoneBook = async () => false;

/** A page sees no phone book: people type the number. */
export const readPhoneBook = async (): Promise<PhoneBook> => ({ access: 'unavailable', people: [] });
