import type { TextInputInstance } from 'react-native';

/** For a field that takes only some of the passwords that are suggested. Phones read its `passwordRules` themselves. */
export const tellPasswordRules: (field: TextInputInstance, rules?: string | null) => void = () => {};
