import type { RefObject } from 'react';
import type { View } from 'react-native';

/** Whether keys get to what is in there. Phones go by what they are told about listeners (`aria-hidden`). */
export const useReach = (_view: RefObject<View | null>, _reachable: boolean): void => {};
