import { Platform } from 'react-native';

export const MONOSPACE_FONT = Platform.OS === 'ios' ? 'ui-monospace' : 'monospace';

/** `undefined` means the phone's default font. */
export const TEXT_FONT = undefined;

/** Empty: phones avoid a very short last line by themselves. */
export const AVOID_SHORT_LAST_LINE = {};

/** Returns the size unchanged: on phones, a number that is too long shrinks by itself. */
export const fitFontSize = (size: number, _length?: number): number => size;

/** Minimum font size of text fields. Phone apps need none, unlike web pages. */
export const MIN_INPUT_FONT_SIZE = 0;

/** Empty: on phones, the text of a single-line field is centred by itself. */
export const CENTER_INPUT_TEXT = {};

/**
 * The font for amounts and counts. The build includes it in the app (see app.json), so it is available from the start.
 */
export const NUMBER_FONT = 'LumoraFigures';

/** For text that must never be cut off, such as an order number. It shrinks until it fits on one line. */
export const NEVER_TRUNCATE = { numberOfLines: 1, adjustsFontSizeToFit: true };

/** For smaller text within a line, such as "¥". Empty: on phones, the line keeps its height by itself. */
export const KEEP_LINE_HEIGHT = {};
