/*
 * Focuses the field directly, without blurring it first; `null` is ignored.
 */
import type { HostInstance, ViewInstance } from 'react-native';

export const beginTyping = (field: Pick<HostInstance, 'focus'> | null): void => field?.focus();

export const goOnTyping = (_layer: ViewInstance | null): void => {};
