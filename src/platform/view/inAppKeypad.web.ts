/**
 * On touch screens, passwords need the app's own keypad: browsers allow third-party keyboards in all fields, except
 * where they offer to save the password.
 */
export { isTouchDevice as needsInAppKeypad } from './enterKey.web';
