/*
 * Draws the named illustration on a 240 by 176 canvas with 0,0 at its centre.
 */
import { Svg } from 'react-native-svg';

import { illustrations, type IllustrationName } from './illustrations';

export const IllustrationSvg = ({ name, ...size }: { name: IllustrationName; width: number; height: number }) => (
  <Svg {...size} viewBox="-120 -88 240 176">
    {illustrations[name]}
  </Svg>
);
