/**
 * On touch screens, passwords that must not be saved need the app's own keypad: browsers allow third-party keyboards in
 * all fields, except where they offer to save the password.
 */
export { isTouchDevice as needsInAppKeypad } from './enterKey.web';
