import { colors, type Color } from '../tokens';

/** Returns the relative luminance of a colour in the form #RRGGBB, from 0 (black) to 1 (white). */
function getLuminance(color: string): number {
  const [red = 0, green = 0, blue = 0] = [1, 3, 5].map((start) => {
    const part = Number.parseInt(color.slice(start, start + 2), 16) / 255;
    return part <= 0.04045 ? part / 12.92 : ((part + 0.055) / 1.055) ** 2.4;
  });
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue;
}

const getContrast = (first: number, second: number) =>
  (Math.max(first, second) + 0.05) / (Math.min(first, second) + 0.05);

/** The lowest contrast at which small text is easy to read. */
const MIN_CONTRAST = 4.5;

/** Mixes a colour with 40 % black. */
const darken = (color: string) =>
  `#${[1, 3, 5]
    .map((start) => Math.round(Number.parseInt(color.slice(start, start + 2), 16) * 0.6))
    .map((part) => part.toString(16).padStart(2, '0'))
    .join('')}`;

/** Returns the colour as #RRGGBB or #RRGGBBAA, or an empty array if it has another format, such as `rgba(…)`. */
function toFullHex(color: string): string[] {
  const full = color.replace(/^#(.)(.)(.)$/, '#$1$1$2$2$3$3');
  return /^#([\da-f]{2}){3,4}$/i.test(full) ? [full] : [];
}

/**
 * Returns a background with the server's colours, and a light or dark text colour for it. If neither is readable, the
 * background is darkened.
 */
export function getReadableColors(serverColors: string[]): { background: string[]; text: Color } {
  const hexColors = serverColors.flatMap(toFullHex);
  if (hexColors.length === 0) return { background: [colors.ink], text: 'onAccent' };
  const getLowestContrast = (textColor: Color) =>
    Math.min(...hexColors.map((c) => getContrast(getLuminance(colors[textColor]), getLuminance(c))));
  const text = getLowestContrast('onGold') >= getLowestContrast('onAccent') ? 'onGold' : 'onAccent';
  if (getLowestContrast(text) >= MIN_CONTRAST) return { background: hexColors, text };
  return { background: hexColors.map(darken), text: 'onAccent' };
}
