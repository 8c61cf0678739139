import { createElement } from 'react';

import { glyphs } from './glyphs';
import { vectorOf, type IconProps } from './vector';

/** The browser draws vectors by itself; the phone's vector library would only add to the download. */
export function Icon(props: IconProps) {
  return (
    <svg aria-hidden {...vectorOf(props)} style={{ flexShrink: 0 }}>
      {glyphs[props.name].map(([element, attributes], index) => createElement(element, { key: index, ...attributes }))}
    </svg>
  );
}
