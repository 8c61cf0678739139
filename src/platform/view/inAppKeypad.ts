/**
 * Whether the app needs its own keypad for passwords, because third-party keyboards could read them. Phones don't allow
 * such keyboards in password fields.
 */
export const needsInAppKeypad = false;
