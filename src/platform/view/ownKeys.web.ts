/** A browser lets all of them write into any field but one whose passwords it offers to save. */
export { isByFinger as needsOwnKeys } from './enterKey.web';
