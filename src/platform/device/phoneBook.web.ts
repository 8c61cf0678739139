import type { PhoneBook } from './phoneBook';

/** A page sees no phone book: people type the number. */
export const readPhoneBook = async (): Promise<PhoneBook> => ({ access: 'unavailable', people: [] });
