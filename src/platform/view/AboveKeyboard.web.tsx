import { View, type ViewProps } from 'react-native';

/** A browser makes room for the keyboard by itself. */
export const AboveKeyboard = (props: Pick<ViewProps, 'style' | 'children'>) => <View {...props} />;
