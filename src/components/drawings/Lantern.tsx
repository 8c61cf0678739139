import { useId } from 'react';
import { Circle, Defs, Ellipse, G, Path, RadialGradient, Rect, Stop, Svg } from 'react-native-svg';

import { Line } from './shapes';

const MOUTHS = {
  smile: 'M-9 9Q0 18 9 9',
  small: 'M-5 12Q0 15 5 12',
  puzzled: 'M-7 14Q-3 10 1 13T8 12',
  sleep: 'M-3 13h6',
};

const LIT_COLORS = {
  pale: '#FF9A55',
  full: '#F8450A',
  gold: '#FFC24A',
  rim: '#B4560A',
  face: '#5E1F08',
  rib: 'rgba(140,30,0,0.22)',
  cheek: 'rgba(255,225,190,0.5)',
};
const GREY_COLORS: typeof LIT_COLORS = {
  pale: '#EAE2DA',
  full: '#C2B5AA',
  gold: '#D9CEC3',
  rim: '#8C8078',
  face: '#5C534C',
  rib: 'rgba(70,55,45,0.14)',
  cheek: 'rgba(255,255,255,0.3)',
};

interface LanternLook {
  mood?: keyof typeof MOUTHS;
  /** Whether the lantern glows. If not, it is grey. */
  lit?: boolean;
}

interface Props extends LanternLook {
  x?: number;
  y?: number;
  scale?: number;
  /** In degrees, clockwise. */
  rotation?: number;
  /**
   * Radius of the light around the lantern. If it extends beyond the illustration, it is cut off in a straight line.
   */
  halo?: number;
}

/** Draws the app's lantern with its face, centred at `x` and `y`. At `scale` 1 it is 96 wide and 136 high. */
export function Lantern({ x = 0, y = 0, scale = 1, rotation = 0, lit = true, mood = 'smile', halo = 72 }: Props) {
  // Give each lantern its own gradients: browsers lose a shared gradient when the lantern that defines it is hidden.
  const id = useId().replace(/\W/g, '');
  const palette = lit ? LIT_COLORS : GREY_COLORS;
  const renderCap = (top: number) => (
    <>
      <Rect x={-24} y={top} width={48} height={10} rx={4} fill={palette.gold} />
      <Path d={`M-24 ${top + 6.5}H24V${top + 7}a3 3 0 0 1-3 3H-21a3 3 0 0 1-3-3z`} fill={palette.rim} opacity={0.35} />
    </>
  );
  return (
    <G transform={`translate(${x} ${y}) rotate(${rotation}) scale(${scale})`}>
      <Defs>
        <RadialGradient id={id} cx="0.4" cy="0.36" r="0.75">
          <Stop offset="0" stopColor={palette.pale} />
          <Stop offset="1" stopColor={palette.full} />
        </RadialGradient>
        <RadialGradient id={`${id}light`}>
          <Stop offset="0" stopColor="#FFC27A" stopOpacity={0.6} />
          <Stop offset="1" stopColor="#FFC27A" stopOpacity={0} />
        </RadialGradient>
      </Defs>
      {lit && <Circle r={halo} fill={`url(#${id}light)`} />}
      <Line d="M0-46V-58M0 46V54" color={palette.rim} width={3} />
      <Rect x={-6} y={52} width={12} height={6} rx={2} fill={palette.rim} />
      <Path d="M-6 58H6L9 78H-9z" fill={palette.gold} />
      <Line d="M-3 60L-4.5 77M3 60L4.5 77M0 60V77" color={palette.rim} width={1.2} opacity={0.45} />
      <Path d="M-48 0C-48-29-27-39 0-39S48-29 48 0 27 39 0 39-48 29-48 0z" fill={`url(#${id})`} />
      <Line
        d="M-13-38C-21-18-21 18-13 38M13-38C21-18 21 18 13 38M-25-35C-39-17-39 17-25 35M25-35C39-17 39 17 25 35"
        color={palette.rib}
        width={2}
      />
      {renderCap(-46)}
      {renderCap(36)}
      <Line d="M-39-13Q-36-23-28-28" color="rgba(255,255,255,0.6)" width={4.5} />
      {mood === 'sleep' ? (
        <Line d="M-19 0Q-14 4-9 0M9 0Q14 4 19 0" color={palette.face} width={3.4} />
      ) : (
        <>
          <Circle cx={-14} cy={0} r={4} fill={palette.face} />
          <Circle cx={14} cy={0} r={4} fill={palette.face} />
        </>
      )}
      <Ellipse cx={-25} cy={11} rx={6} ry={4} fill={palette.cheek} />
      <Ellipse cx={25} cy={11} rx={6} ry={4} fill={palette.cheek} />
      <Line d={MOUTHS[mood]} color={palette.face} width={3.4} />
    </G>
  );
}

/** The lantern as a small image of its own, such as for each member of a group. */
export const LanternIcon = ({ size, ...lanternProps }: LanternLook & { size: number }) => (
  <Svg width={size} height={size} viewBox="-64 -64 128 148" aria-hidden>
    <Lantern halo={63} {...lanternProps} />
  </Svg>
);
