import type { RefObject } from 'react';
import type { ViewInstance } from 'react-native';

/** Phones move the focus of those who hear the screen to each page that comes. */
export const usePageFocus = (_inPage: RefObject<ViewInstance | null>, _inFront: boolean): void => {};
