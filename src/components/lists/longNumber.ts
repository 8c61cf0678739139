import type { ViewStyle } from 'react-native';

import { FILLS } from '../tokens';

/** An order's number, which people read in one piece or not at all. */
export const isLongNumber = (text: string): boolean => /^[\w-]{12,}$/.test(text);

/** As wide as it is: where it finds no room beside its label, it takes the next line. */
export const UNBROKEN = { ...FILLS, flexBasis: 'auto' } satisfies ViewStyle;
