/*
 * Draws small flags from SVG shapes on a canvas of 36 by 24, choosing one by language code. Later
 * shapes cover earlier ones, so the background comes first in each flag.
 */
import { Circle, Path, Rect, Svg } from 'react-native-svg';

import { colors } from '../tokens';

const SIZE = { width: 36, height: 24 };

/**
 * Returns a closed path for a five-pointed star around (x, y). Because each path starts with M and
 * ends with z, several can be joined into one `d`.
 */
const star = (x: number, y: number, radius: number) => {
  const points = Array.from({ length: 10 }, (_, index) => {
    // Even points are tips, odd ones the notches between them.
    const reach = index % 2 === 0 ? radius : radius * 0.4;
    const angle = (index * Math.PI) / 5;
    // Angle 0 points straight up, as y grows downwards in SVG: `star(7, 7, 4)` starts at 7 3.
    return `${x + reach * Math.sin(angle)} ${y - reach * Math.cos(angle)}`;
  });
  return `M${points.join('L')}z`;
};

/**
 * Indexes of the light stripes among 13 equal ones, counted from 0; the background shows through
 * as the others.
 */
const STRIPES = [1, 3, 5, 7, 9, 11];

const FLAGS = {
  'zh-CN': (
    <>
      <Rect {...SIZE} fill={colors.danger} />
      <Path d={star(7, 7, 4)} fill={colors.gold} />
      <Path d={star(13, 3, 1.5) + star(15.5, 6, 1.5) + star(15.5, 9.5, 1.5) + star(13, 12.5, 1.5)} fill={colors.gold} />
    </>
  ),
  'zh-TW': (
    <>
      <Rect {...SIZE} fill={colors.danger} />
      <Rect width={18} height={12} fill={colors.info} />
      <Circle cx={9} cy={6} r={3} fill={colors.card} />
    </>
  ),
  'en-US': (
    <>
      <Rect {...SIZE} fill={colors.danger} />
      {STRIPES.map((stripe) => (
        <Rect
          key={stripe}
          y={(stripe * SIZE.height) / 13}
          width={SIZE.width}
          height={SIZE.height / 13}
          fill={colors.card}
        />
      ))}
      <Rect width={16} height={(7 * SIZE.height) / 13} fill={colors.info} />
      <Path d={[3, 8, 13].map((x) => star(x, 3.5, 1.5) + star(x, 9, 1.5)).join('')} fill={colors.card} />
    </>
  ),
};

/** Drawn, since not every phone and browser has the letters for it. */
export const Flag = ({ of }: { of: keyof typeof FLAGS }) => (
  <Svg {...SIZE} aria-hidden>
    {FLAGS[of]}
  </Svg>
);
