import { privateStorage } from './privateStorage';

/** For what people have begun to fill in when the app closes under their hands. */
export const unfinishedStorage = privateStorage;
