import { View, type ViewProps } from 'react-native';

export const KeyboardObserver = ({ children }: { children: React.ReactNode }) => children;

/** A plain view: browsers make room for the keyboard by themselves. */
export const KeyboardAvoider = (props: Pick<ViewProps, 'style' | 'children'> & { hasBottomInset?: boolean }) => (
  <View {...props} />
);
