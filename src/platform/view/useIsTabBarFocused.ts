/**
 * Whether a keyboard user has focused a tab of the tab bar. Always `false` on phones, which don't report where the
 * screen reader's focus is.
 */
export const useIsTabBarFocused = (): boolean => false;
