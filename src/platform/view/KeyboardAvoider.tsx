import type { ViewProps } from 'react-native';
import { KeyboardAvoidingView, KeyboardProvider } from 'react-native-keyboard-controller';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

/** Wraps the whole app once, so that every `KeyboardAvoider` knows where the keyboard is. */
export const KeyboardObserver = ({ children }: { children: React.ReactNode }) => (
  <KeyboardProvider preload={false}>{children}</KeyboardProvider>
);

interface Props extends Pick<ViewProps, 'style' | 'children'> {
  /**
   * Set this if the content ends with space for the phone's navigation bar. Most of that space isn't needed above the
   * keyboard, and disappears behind it.
   */
  hasBottomInset?: boolean;
}

/** If `hasBottomInset` is set, at most this much space remains between the content and the keyboard. */
const GAP = 12;

/**
 * Keeps its content above the keyboard, also while the keyboard opens, closes or changes its height. It sets its own
 * bottom padding, so `style` can't contain any.
 */
export function KeyboardAvoider({ hasBottomInset, ...view }: Props) {
  const { bottom } = useSafeAreaInsets();
  const unusedInset = hasBottomInset ? Math.max(0, bottom - GAP) : 0;
  return <KeyboardAvoidingView behavior="padding" keyboardVerticalOffset={-unusedInset} {...view} />;
}
