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

/** The words that can be read all over a gradient that came with the data: dark ones, or white ones. */
export function wordsOn(gradient: string[]): Color {
  const worst = (words: Color) => Math.min(...gradient.map((c) => contrast(brightness(colors[words]), brightness(c))));
  return worst('onGold') >= worst('onAccent') ? 'onGold' : 'onAccent';
}
