import { ClipPath, Defs, G, Path, Rect, Svg } from 'react-native-svg';

import { colors, type Color } from '../tokens';
import { Line } from './shapes';

interface Props {
  /** Which parts are coloured: upper left, upper right, lower left, lower right. */
  quarters: boolean[];
  color: Color;
}

const OUTLINE = 'M48 4C62 15 76 18 90 19V54C90 80 72 98 48 108C24 98 6 80 6 54V19C20 18 34 15 48 4z';

const PLACES = [
  { x: 0, y: 0, height: 50, tick: 'M23 38l5 5 10-11' },
  { x: 50, y: 0, height: 50, tick: 'M60 38l5 5 10-11' },
  { x: 0, y: 54, height: 58, tick: 'M23 72l5 5 10-11' },
  { x: 50, y: 54, height: 58, tick: 'M60 72l5 5 10-11' },
];

/** A shield in four parts. Each part stands for one security setting of the account, such as the password. */
export const SecurityShield = ({ quarters, color }: Props) => (
  <Svg width={88} height={103} viewBox="0 0 96 112">
    <Defs>
      <ClipPath id="shield">
        <Path d={OUTLINE} />
      </ClipPath>
    </Defs>
    <G clipPath="url(#shield)">
      {PLACES.map(({ tick, ...place }, index) => (
        <Rect key={tick} width={46} fill={colors[quarters[index] ? color : 'sunken']} {...place} />
      ))}
    </G>
    {PLACES.map(({ tick }, index) => quarters[index] && <Line key={tick} d={tick} width={4} color={colors.onGold} />)}
  </Svg>
);
