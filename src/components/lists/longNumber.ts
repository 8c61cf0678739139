import type { StyleProp, TextProps, TextStyle, ViewStyle } from 'react-native';

import { IN_ONE_PIECE } from '../../platform/view/fonts';
import { FILLS } from '../tokens';

/** An order's number, which people read in one piece or not at all. */
const isLongNumber = (text: string): boolean => /^[\w-]{12,}$/.test(text);

/** As wide as it is: where it finds no room beside its label, it takes the next line. */
const UNBROKEN = { ...FILLS, flexBasis: 'auto' } satisfies ViewStyle;

/** Of a text that may be such a number, over the style that it has otherwise. */
export const numberLook = (text: string, style: StyleProp<TextStyle>): TextProps =>
  isLongNumber(text) ? { ...IN_ONE_PIECE, style: [style, UNBROKEN] } : { style };
