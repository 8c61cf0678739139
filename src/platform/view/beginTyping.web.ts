import type { HostInstance, View } from 'react-native';

export const beginTyping = (field: Pick<HostInstance, 'focus'> | null): void => field?.focus();

export const goOnTyping = (_layer: View | null): void => {};
