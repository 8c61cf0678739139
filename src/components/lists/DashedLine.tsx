import { Line, Svg } from 'react-native-svg';

import { colors, type Color } from '../tokens';

interface Props {
  color?: Color;
  /** Stands upright, this high, between two columns. */
  upright?: number;
}

/** Parts what belongs to two matters; with notches at its ends it is a `TearLine`. */
export const DashedLine = ({ color = 'line', upright }: Props) => (
  <Svg width={upright ? 2 : '100%'} height={upright ?? 2}>
    <Line
      x1={upright ? 1 : 0}
      y1={upright ? 0 : 1}
      x2={upright ? 1 : '100%'}
      y2={upright ?? 1}
      stroke={colors[color]}
      strokeWidth={2}
      strokeDasharray="6 5"
    />
  </Svg>
);
