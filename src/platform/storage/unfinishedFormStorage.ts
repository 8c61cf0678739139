import { privateStorage } from './privateStorage';

/** Stores what the user has typed into a form, in case the app is closed before they send it. */
export const unfinishedFormStorage = privateStorage;
