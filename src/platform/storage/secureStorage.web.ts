import { storage } from './storage';

/** Browsers have no secure store. The page's storage is the most private place that they have. */
export const secureStorage = storage;
