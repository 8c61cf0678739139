import { storage } from './storage';

/** Browsers have no safer place for a key than the page's storage itself, so encryption would be useless. */
export const privateStorage = storage;
