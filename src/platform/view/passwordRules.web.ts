import type { TextInputInstance } from 'react-native';

/** Safari reads the rules from an HTML attribute, which React Native's fields don't set in browsers. */
export function setPasswordRules(field: TextInputInstance, rules?: string | null): void {
  if (rules) (field as unknown as HTMLInputElement).setAttribute('passwordrules', rules);
}
