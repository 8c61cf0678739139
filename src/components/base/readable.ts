import { colors, type Color } from '../tokens';

/** From 0 for black to 1 for white, as the eye sees it. Takes #RRGGBB. */
function brightness(color: string): number {
  const [red = 0, green = 0, blue = 0] = [1, 3, 5].map((start) => {
    const part = Number.parseInt(color.slice(start, start + 2), 16) / 255;
    return part <= 0.04045 ? part / 12.92 : ((part + 0.055) / 1.055) ** 2.4;
  });
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue;
}

const contrast = (one: number, other: number) => (Math.max(one, other) + 0.05) / (Math.min(one, other) + 0.05);

/** What small words need. */
const LEAST_CONTRAST = 4.5;

/** A colour under 40 % black. */
const darkened = (color: string) =>
  `#${[1, 3, 5]
    .map((start) => Math.round(Number.parseInt(color.slice(start, start + 2), 16) * 0.6))
    .map((part) => part.toString(16).padStart(2, '0'))
    .join('')}`;

/** As #RRGGBB, perhaps with its transparency behind it; nothing for colours that are written otherwise. */
function inFull(color: string): string[] {
  const full = color.replace(/^#(.)(.)(.)$/, '#$1$1$2$2$3$3');
  return /^#([\da-f]{2}){3,4}$/i.test(full) ? [full] : [];
}

/** For colours that came with the data: the ground, and words that can be read all over it. */
export function readable(written: string[]): { ground: string[]; words: Color } {
  const colours = written.flatMap(inFull);
  if (colours.length === 0) return { ground: [colors.ink], words: 'onAccent' };
  const worst = (words: Color) => Math.min(...colours.map((c) => contrast(brightness(colors[words]), brightness(c))));
  const words = worst('onGold') >= worst('onAccent') ? 'onGold' : 'onAccent';
  if (worst(words) >= LEAST_CONTRAST) return { ground: colours, words };
  return { ground: colours.map(darkened), words: 'onAccent' };
}
