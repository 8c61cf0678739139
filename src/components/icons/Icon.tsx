import { createElement } from 'react';
import { Circle, Ellipse, Line, Path, Polygon, Polyline, Rect, Svg } from 'react-native-svg';

import { glyphs } from './glyphs';
import { vectorOf, type IconProps } from './vector';

const elements: Record<string, React.ElementType> = {
  circle: Circle,
  ellipse: Ellipse,
  line: Line,
  path: Path,
  polygon: Polygon,
  polyline: Polyline,
  rect: Rect,
};

export function Icon(props: IconProps) {
  return (
    <Svg {...vectorOf(props)}>
      {glyphs[props.name].map(([element, attributes], index) =>
        createElement(elements[element]!, { key: index, ...attributes }),
      )}
    </Svg>
  );
}
