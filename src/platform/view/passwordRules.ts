import type { TextInputInstance } from 'react-native';

/**
 * Tells the browser which passwords a field accepts, so that it suggests a valid one. Does nothing on phones, which
 * read the field's `passwordRules` prop.
 */
export const setPasswordRules: (field: TextInputInstance, rules?: string | null) => void = () => {};
