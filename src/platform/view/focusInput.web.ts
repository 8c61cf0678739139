/*
 * Passes the focus straight to the field; opening a layer needs no further step.
 */
import type { HostInstance, ViewInstance } from 'react-native';

export const focusInput = (field: Pick<HostInstance, 'focus'> | null): void => field?.focus();

export const openKeyboardInLayer = (_layer: ViewInstance | null): void => {};
