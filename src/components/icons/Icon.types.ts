import type { Color } from '../tokens';
import type { GlyphName } from './glyphs';

export interface IconProps {
  name: GlyphName;
  size?: number;
  /** A colour of the palette, or one that came with the data (an icon grid's tint). */
  color?: Color | (string & {});
  filled?: boolean;
  strokeWidth?: number;
}
