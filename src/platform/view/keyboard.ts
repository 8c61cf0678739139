import { Platform } from 'react-native';

/** iOS lays the keyboard over the page; Android and browsers make room for it themselves. */
export const keyboardBehavior = Platform.OS === 'ios' ? 'padding' : undefined;
