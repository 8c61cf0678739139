import type { ViewProps } from 'react-native';
import { KeyboardAvoidingView, KeyboardProvider } from 'react-native-keyboard-controller';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

/** Stands around the app once, and watches the keyboard for all that is above it. */
export const KeyboardWatch = ({ children }: { children: React.ReactNode }) => (
  <KeyboardProvider preload={false}>{children}</KeyboardProvider>
);

interface Props extends Pick<ViewProps, 'style' | 'children'> {
  /** It ends with room for the phone's own bar at the lower edge. Above the keyboard there is no bar. */
  clearsBar?: boolean;
}

/** What is left of that room above the keyboard. */
const AIR = 12;

/**
 * What is in it ends where the keyboard begins, also while that comes, goes or changes its height. It makes room by its
 * own padding below, so `style` can have none there.
 */
export function AboveKeyboard({ clearsBar, ...view }: Props) {
  const { bottom } = useSafeAreaInsets();
  const spare = clearsBar ? Math.max(0, bottom - AIR) : 0;
  return <KeyboardAvoidingView behavior="padding" keyboardVerticalOffset={-spare} {...view} />;
}
