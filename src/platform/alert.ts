import { Alert } from 'react-native';

export interface AlertButton {
  text: string;
  style?: 'default' | 'cancel' | 'destructive';
  onPress?: () => void;
}

export interface AlertOptions {
  /** Off when one of the buttons must be chosen. */
  cancelable?: boolean;
  /** It was closed without any of its buttons. */
  onDismiss?: () => void;
}

/** The phone's own alert, with a single "好的" where no buttons are given. */
export function showAlert(title: string, message?: string, buttons?: AlertButton[], options?: AlertOptions): void {
  Alert.alert(title, message, buttons ?? [{ text: '好的' }], options);
}
