import type { TextInput } from 'react-native';

/** For a field that takes only some of the passwords that are suggested. Phones read its `passwordRules` themselves. */
export const tellPasswordRules: (field: TextInput, rules?: string | null) => void = () => {};
