import type { RefObject } from 'react';
import type { ViewInstance } from 'react-native';

/** Does nothing: phones keep the focus out of a view by `aria-hidden`. */
export const useAllowFocus = (_view: RefObject<ViewInstance | null>, _isAllowed: boolean): void => {};
