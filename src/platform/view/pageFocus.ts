import type { RefObject } from 'react';
import type { ViewInstance } from 'react-native';

/** Does nothing: phones move the screen reader's focus to each new page by themselves. */
export const useMoveFocusToPage = (_viewRef: RefObject<ViewInstance | null>, _isScreenVisible: boolean): void => {};
