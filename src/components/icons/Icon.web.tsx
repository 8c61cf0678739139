import { createElement } from 'react';

import { getSvgProps, type IconProps } from './getSvgProps';
import { iconShapes } from './iconShapes';

/** Uses the browser's own SVG elements, so that the web app doesn't have to load `react-native-svg` for its icons. */
export function Icon(props: IconProps) {
  return (
    <svg aria-hidden {...getSvgProps(props)} style={{ flexShrink: 0 }}>
      {iconShapes[props.name].map(([element, attributes], index) =>
        createElement(element, { key: index, ...attributes }),
      )}
    </svg>
  );
}
