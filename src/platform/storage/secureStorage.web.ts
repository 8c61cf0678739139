import { storage } from './storage';

/** A browser has no secure store of its own: the page's storage is as private as it gets. */
export const secureStorage = storage;
