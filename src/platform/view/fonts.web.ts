export const MONOSPACE_FONT = 'monospace';

/** One font for Chinese and Latin text, so that a line doesn't move when its first Latin letter appears. */
export const TEXT_FONT = "'PingFang SC', 'Microsoft YaHei', 'Noto Sans CJK SC', system-ui, sans-serif";

/**
 * Avoids a single character in the last line of a paragraph. Not used in Safari, which would break all lines earlier.
 * The similar property `textWrap` isn't suitable, because it would also wrap single-line text.
 */
export const AVOID_SHORT_LAST_LINE = navigator.vendor.startsWith('Apple') ? {} : { textWrapStyle: 'pretty' };

/**
 * Returns a CSS font size for a number. The number shrinks if the window is narrower than any phone, for example at a
 * page zoom of 200 %, or if it would be wider than a card. `length` is its width as a multiple of the font size.
 */
export const fitFontSize = (size: number, length = 1): number =>
  `clamp(${Math.min(size, MIN_NUMBER_FONT_SIZE)}px, min(${(size / MIN_PHONE_WIDTH) * 100}vw, (100vw - ${CARD_MARGINS}px) / ${length}), ${size}px)` as unknown as number;

const MIN_PHONE_WIDTH = 320;
const MIN_NUMBER_FONT_SIZE = 14;
/** The space on both sides of a number: the margins of the page and of its card. */
const CARD_MARGINS = 72;

/**
 * Minimum font size of text fields. If the font of a field is smaller, Safari on iPhones zooms into the page when the
 * field gets the focus, and doesn't zoom out again.
 */
export const MIN_INPUT_FONT_SIZE = 16;

/** For single-line fields. Without this, the text is lower than the label beside it. */
export const CENTER_INPUT_TEXT = { lineHeight: 24 };

/** public/index.html loads this font before the first script. Until it has loaded, Arial is shown. */
export const NUMBER_FONT = 'LumoraFigures, Arial, sans-serif';

/**
 * For text that must never be cut off, such as an order number. Browsers can't shrink it, so it continues on the next
 * line.
 */
export const NEVER_TRUNCATE = { numberOfLines: undefined };

/** For smaller text within a line, such as "¥". Without this, browsers would make the line higher. */
export const KEEP_LINE_HEIGHT = { lineHeight: 0 };
