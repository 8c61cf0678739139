import { createElement } from 'react';

import { colors, type Color } from '../tokens';
import { glyphs } from './glyphs';
import type { IconProps } from './Icon.types';

/** The browser draws vectors by itself; the phone's vector library would only add to the download. */
export function Icon({ name, size = 24, color = 'text', filled, strokeWidth = 1.75 }: IconProps) {
  const paint = colors[color as Color] ?? color;
  return (
    <svg
      aria-hidden
      width={size}
      height={size}
      viewBox="0 0 24 24"
      fill={filled ? paint : 'none'}
      stroke={paint}
      strokeWidth={strokeWidth}
      strokeLinecap="round"
      strokeLinejoin="round"
      style={{ flexShrink: 0 }}
    >
      {glyphs[name].map(([element, attributes], index) => createElement(element, { key: index, ...attributes }))}
    </svg>
  );
}
