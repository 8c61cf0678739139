import { KeyboardAvoidingView, type ViewProps } from 'react-native';

/** What is in it ends where the keyboard begins. */
export const AboveKeyboard = (props: Pick<ViewProps, 'style' | 'children'>) => (
  <KeyboardAvoidingView behavior="padding" {...props} />
);
