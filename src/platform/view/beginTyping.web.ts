import type { HostInstance } from 'react-native';

export const beginTyping = (field: Pick<HostInstance, 'focus'> | null): void => field?.focus();
