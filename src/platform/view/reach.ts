import type { RefObject } from 'react';
import type { ViewInstance } from 'react-native';

/** Whether keys get to what is in there. Phones go by what they are told about listeners (`aria-hidden`). */
export const useReach = (_view: RefObject<ViewInstance | null>, _reachable: boolean): void => {};
