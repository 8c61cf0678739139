import { View, type ViewProps } from 'react-native';

export const KeyboardWatch = ({ children }: { children: React.ReactNode }) => children;

/** A browser makes room for the keyboard by itself. */
export const AboveKeyboard = (props: Pick<ViewProps, 'style' | 'children'> & { clearsBar?: boolean }) => (
  <View {...props} />
);
