import { storage } from './storage';

/** A browser has no place for a key that the page's storage isn't. */
export const privateStorage = storage;
