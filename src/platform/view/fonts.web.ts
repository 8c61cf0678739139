export const MONOSPACE = 'monospace';

/** One face for Chinese and Latin words: a line doesn't shift with the first letter of another face. */
export const WORDS = "'PingFang SC', 'Microsoft YaHei', 'Noto Sans CJK SC', system-ui, sans-serif";

/**
 * No single sign stands alone in the last line of a paragraph. Safari would break all of its lines early for that.
 * `textWrap` itself would also wrap what has one line only.
 */
export const LAST_LINE = navigator.vendor.startsWith('Apple') ? {} : { textWrapStyle: 'pretty' };

/**
 * The size of a figure: smaller in a window that is narrower than any phone, as a page at twice its size has it, and where
 * one of this length, in its own sizes, would be wider than a card.
 */
export const fitting = (size: number, length = 1): number =>
  `clamp(${Math.min(size, SMALLEST_FIGURE)}px, min(${(size / NARROWEST_PHONE) * 100}vw, (100vw - ${CARD_MARGINS}px) / ${length}), ${size}px)` as unknown as number;

const NARROWEST_PHONE = 320;
const SMALLEST_FIGURE = 14;
/** On both sides of a figure: those of the page and of its card. */
const CARD_MARGINS = 72;

/** An iPhone's browser enlarges the whole page for a field with smaller words, and leaves it so. */
export const SMALLEST_TYPED = 16;

/** For fields of one line: otherwise what is typed stands lower than the label beside it. */
export const TYPED_LINE = { lineHeight: 24 };

/** The page loads the face before the first script (public/index.html); until it is there, another one holds its place. */
export const FIGURES = 'LumoraFigures, Arial, sans-serif';

/** Of what is read in one piece. No browser writes it smaller by itself: it takes another line before it would be cut. */
export const IN_ONE_PIECE = { numberOfLines: undefined };

/** For smaller signs within a line: a browser would make the line higher for them. */
export const IN_LINE = { lineHeight: 0 };
