/*
 * Provides the round-ended stroke and the filled star that the drawings are built from.
 */
import { G, Path } from 'react-native-svg';

import { iconShapes } from '../icons/iconShapes';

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
 * `x` and `y` are the centre. Size 12 at 36, -58 scales the 24-unit icon by 0.5 and moves its
 * corner to 30, -64.
 */
export const Star = ({ x, y, size, color }: { x: number; y: number; size: number; color: string }) => (
  <G transform={`translate(${x - size / 2} ${y - size / 2}) scale(${size / 24})`}>
    <Path d={String(iconShapes.light[0]?.[1].d)} fill={color} />
  </G>
);
