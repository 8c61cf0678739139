/*
 * Turns the props of an icon into attributes for the outer SVG element, shared by the native and
 * the web `Icon`.
 */
import { colors, type Color } from '../tokens';
import type { IconName } from './iconShapes';

export interface IconProps {
  name: IconName;
  size?: number;
  /** A colour of the app, or a colour code from the server. */
  color?: Color | (string & {});
  filled?: boolean;
  strokeWidth?: number;
}

/**
 * `strokeWidth` counts in units of the 24-unit view box, so lines grow with the icon: the default
 * 1.75 is 3.5 wide at size 48.
 */
export function getSvgProps({ size = 24, color = 'text', filled, strokeWidth = 1.75 }: IconProps) {
  // A name in `colors` wins; another string, such as '#ff0000', is passed on unchanged.
  const svgColor = colors[color as Color] ?? color;
  return {
    width: size,
    height: size,
    viewBox: '0 0 24 24',
    fill: filled ? svgColor : 'none',
    stroke: svgColor,
    strokeWidth,
    strokeLinecap: 'round',
    strokeLinejoin: 'round',
  } as const;
}
