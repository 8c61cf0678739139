import { createElement } from 'react';
import { Circle, Ellipse, Line, Path, Polygon, Polyline, Rect, Svg } from 'react-native-svg';

import { colors, type Color } from '../tokens';
import { glyphs } from './glyphs';
import type { IconProps } from './Icon.types';

const elements: Record<string, React.ElementType> = {
  circle: Circle,
  ellipse: Ellipse,
  line: Line,
  path: Path,
  polygon: Polygon,
  polyline: Polyline,
  rect: Rect,
};

export function Icon({ name, size = 24, color = 'text', filled, strokeWidth = 1.75 }: IconProps) {
  const paint = colors[color as Color] ?? color;
  return (
    <Svg
      width={size}
      height={size}
      viewBox="0 0 24 24"
      fill={filled ? paint : 'none'}
      stroke={paint}
      strokeWidth={strokeWidth}
      strokeLinecap="round"
      strokeLinejoin="round"
    >
      {glyphs[name].map(([element, attributes], index) =>
        createElement(elements[element]!, { key: index, ...attributes }),
      )}
    </Svg>
  );
}
