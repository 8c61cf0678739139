/*
 * Draws an icon with `react-native-svg`: `getSvgProps` supplies size and colours for the outer
 * element, `iconShapes` the shapes inside it.
 */
import { createElement } from 'react';
import { Circle, Ellipse, Line, Path, Polygon, Polyline, Rect, Svg } from 'react-native-svg';

import { getSvgProps, type IconProps } from './getSvgProps';
import { iconShapes } from './iconShapes';

/**
 * The shapes name their elements by SVG tag. A drawing that uses another tag needs an entry here,
 * or `createElement` gets undefined and rendering fails.
 */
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
    <Svg {...getSvgProps(props)}>
      {iconShapes[props.name].map(([element, attributes], index) =>
        createElement(elements[element]!, { key: index, ...attributes }),
      )}
    </Svg>
  );
}
