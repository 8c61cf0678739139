import { Line, Svg } from 'react-native-svg';

import { colors, type Color } from '../tokens';

interface Props {
  color?: Color;
  /** Draws a vertical line of this height instead of a horizontal one. */
  verticalLength?: number;
}

/** A dashed line between two parts of a card. `TicketDivider` is the same line with notches at its ends. */
export const DashedLine = ({ color = 'line', verticalLength }: Props) => (
  <Svg width={verticalLength ? 2 : '100%'} height={verticalLength ?? 2}>
    <Line
      x1={verticalLength ? 1 : 0}
      y1={verticalLength ? 0 : 1}
      x2={verticalLength ? 1 : '100%'}
      y2={verticalLength ?? 1}
      stroke={colors[color]}
      strokeWidth={2}
      strokeDasharray="6 5"
    />
  </Svg>
);
