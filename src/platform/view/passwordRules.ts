import type { TextInputInstance } from 'react-native';

/**
 * For a field that accepts only some of the passwords that the system suggests. Does nothing on phones, which read the
 * field's `passwordRules`.
 */
export const setPasswordRules: (field: TextInputInstance, rules?: string | null) => void = () => {};
