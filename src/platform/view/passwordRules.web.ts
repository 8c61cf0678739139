import type { TextInputInstance } from 'react-native';

/** Safari reads them from an attribute, which React Native's own fields don't hand on in a browser. */
export function tellPasswordRules(field: TextInputInstance, rules?: string | null): void {
  if (rules) (field as unknown as HTMLInputElement).setAttribute('passwordrules', rules);
}
