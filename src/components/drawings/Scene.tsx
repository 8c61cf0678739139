/*
 * Draws the named scene on a 240 by 176 canvas centred on 0,0.
 */
import { Svg } from 'react-native-svg';

import { scenes, type SceneName } from './scenes';

export const Scene = ({ name, ...size }: { name: SceneName; width: number; height: number }) => (
  <Svg {...size} viewBox="-120 -88 240 176">
    {scenes[name]}
  </Svg>
);
