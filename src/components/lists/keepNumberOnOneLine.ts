import type { StyleProp, TextProps, TextStyle, ViewStyle } from 'react-native';

import { NEVER_TRUNCATE } from '../../platform/view/fonts';
import { FILL_ROW } from '../tokens';

/** Whether the text is a long number or code, such as an order number. */
const isLongNumber = (text: string): boolean => /^[\w-]{12,}$/.test(text);

/** The text takes its full width: if it doesn't fit next to its label, it moves to the next line. */
const FULL_WIDTH = { ...FILL_ROW, flexBasis: 'auto' } satisfies ViewStyle;

/** Returns the text props for a value. They keep a long number, such as an order number, on one line. */
export const keepNumberOnOneLine = (text: string, style: StyleProp<TextStyle>): TextProps =>
  isLongNumber(text) ? { ...NEVER_TRUNCATE, style: [style, FULL_WIDTH] } : { style };
