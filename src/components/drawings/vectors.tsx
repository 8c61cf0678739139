/*
 * Provides a star path and two components, one for unfilled strokes and one for that star in any
 * size and colour.
 */
import { G, Path } from 'react-native-svg';

/** The four-pointed light of the logo, on a field of 24 by 24. */
export const LIGHT =
  'M12 0C13.2 7.6 16.4 10.8 24 12C16.4 13.2 13.2 16.4 12 24C10.8 16.4 7.6 13.2 0 12C7.6 10.8 10.8 7.6 12 0Z';

interface LineProps {
  d: string;
  color: string;
  width: number;
  opacity?: number;
}

export const Line = ({ d, color, width, opacity }: LineProps) => (
  <Path
    d={d}
    fill="none"
    stroke={color}
    strokeWidth={width}
    strokeLinecap="round"
    strokeLinejoin="round"
    opacity={opacity}
  />
);

/**
 * The move stands before the scale, so it is in the units of the parent: size 12 shifts by 6, not
 * 3.
 */
export const Star = ({ x, y, size, color }: { x: number; y: number; size: number; color: string }) => (
  <G transform={`translate(${x - size / 2} ${y - size / 2}) scale(${size / 24})`}>
    <Path d={LIGHT} fill={color} />
  </G>
);
