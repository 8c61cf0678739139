/*
 * Leaves loading and the placeholder to `Picture`; `size` sets both width and height, while
 * `square` picks the glyph and the corner radius.
 */
import { Picture } from './Picture';
import { radius } from './tokens';

interface Props {
  uri?: string | null;
  name?: string;
  size?: number;
  /** People are round, shops and groups have corners. */
  square?: boolean;
}

export function Avatar({ uri, name, size = 44, square }: Props) {
  return (
    <Picture
      uri={uri}
      label={name}
      placeholder={square ? 'xdianpu' : 'xwode'}
      style={{ width: size, height: size, borderRadius: square ? radius.m : radius.full }}
    />
  );
}
