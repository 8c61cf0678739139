import { colors, type Color } from '../tokens';
import type { GlyphName } from './glyphs';

export interface IconProps {
  name: GlyphName;
  size?: number;
  /** A colour of the palette, or one that came with the data (an icon grid's tint). */
  color?: Color | (string & {});
  filled?: boolean;
  strokeWidth?: number;
}

/** How every glyph is drawn, on phones and in browsers: lines on a field of 24 by 24. */
export function vectorOf({ size = 24, color = 'text', filled, strokeWidth = 1.75 }: IconProps) {
  const paint = colors[color as Color] ?? color;
  return {
    width: size,
    height: size,
    viewBox: '0 0 24 24',
    fill: filled ? paint : 'none',
    stroke: paint,
    strokeWidth,
    strokeLinecap: 'round',
    strokeLinejoin: 'round',
  } as const;
}
