/*
 * Draws the search illustrations for shops, messages and people, each in a version with results
 * and one without. `SearchScene` supplies the ground, lantern, magnifying glass and stars, and
 * each illustration passes its own subject as children. `found` goes to both, so the subject turns
 * grey together with the stars. All coordinates belong to a canvas centred on 0,0, with the ground
 * slightly above y 74.
 */
import { Circle, Ellipse, G, Path, Rect } from 'react-native-svg';

import { Lantern } from './Lantern';
import { Line, Star } from './shapes';

/**
 * Draws the app's lantern with a magnifying glass, in front of its children. If nothing was `found`, the lantern looks
 * puzzled.
 */
function SearchScene({ found, children }: { found: boolean; children: React.ReactNode }) {
  // The order matters: the lantern covers the inner edges of the children, and the
  // half-transparent lens must come after whatever should show through it. Without a result the
  // lantern stays lit; only its face and tilt change.
  return (
    <>
      <Ellipse cx={0} cy={74} rx={108} ry={7} fill="rgba(74,50,32,0.1)" />
      {children}
      <Lantern x={26} y={2} scale={0.8} rotation={found ? 6 : -6} mood={found ? 'smile' : 'puzzled'} halo={63} />
      <G transform={`translate(${found ? 66 : 68} 22)`}>
        <Circle r={19} fill="#fff" fillOpacity={0.55} stroke="#5E1F08" strokeWidth={5} />
        <Line d="M14 14L30 31" color="#5E1F08" width={7} />
        <Line d="M-9-6Q-5-12 2-12" color="#fff" width={3} />
      </G>
      <Star x={-74} y={-52} size={14} color={found ? '#FFC24A' : '#E4DAD0'} />
      <Star x={92} y={-40} size={10} color={found ? '#FF9A5C' : '#E4DAD0'} />
      <Star x={-30} y={-66} size={8} color={found ? '#FFB08A' : '#E4DAD0'} />
    </>
  );
}

interface HouseProps {
  x: number;
  width: number;
  height: number;
  wall: string;
  awning: string;
  open: boolean;
}

/** A shop with a lit window, or with a closed shutter if it isn't `open`. */
function House({ x, width, height, wall, awning, open }: HouseProps) {
  // The y axis points down and the ground is at 72, so a house 66 high starts at y 6. Houses of
  // different heights stand on the same line.
  const top = 72 - height;
  // Five stripes are together 7.5 wider than the house, so the awning sticks out by 3 on the left
  // and 4.5 on the right. For a width of 50, a stripe is 11.5.
  const stripe = width / 5 + 1.5;
  // The slats of the shutter, 7 apart, start below the awning. A height of 66 gives floor(34 / 7)
  // = 4 slats, at y 39, 46, 53 and 60. Below a height of 39 there are none.
  const slats = Array.from({ length: Math.floor((height - 32) / 7) }, (_, index) => top + 33 + index * 7);
  // The awning is painted last, over the wall and the window. With an odd number of stripes, both
  // ends have the awning's colour.
  return (
    <>
      <Rect x={x} y={top} width={width} height={height} rx={4} fill={wall} />
      <Rect x={x + 6} y={top + 26} width={width - 12} height={height - 26} rx={3} fill={open ? '#FFE3A3' : '#C7BCB1'} />
      {open ? (
        <>
          <Rect x={x + width - 22} y={top + 32} width={12} height={height - 32} rx={2} fill="#B97F42" />
          <Circle cx={x + 14} cy={top + 40} r={4} fill="#fff" opacity={0.8} />
        </>
      ) : (
        <Line d={slats.map((y) => `M${x + 8} ${y}H${x + width - 8}`).join('')} color="#A99D91" width={1.5} />
      )}
      {[0, 1, 2, 3, 4].map((index) => (
        <Path
          key={index}
          d={`M${x - 3 + index * stripe} ${top + 10}h${stripe}v12a${stripe / 2} ${stripe / 2} 0 0 1-${stripe} 0z`}
          fill={index % 2 ? '#fff' : awning}
        />
      ))}
    </>
  );
}

/**
 * The gap from x -4 to 62 is for the lantern, whose body covers about -12 to 64 and so overlaps
 * the houses beside it slightly.
 */
export const ShopSearchIllustration = ({ found }: { found: boolean }) => (
  <SearchScene found={found}>
    <House
      x={-102}
      width={50}
      height={66}
      wall={found ? '#F2C88E' : '#E4DBD1'}
      awning={found ? '#F8450A' : '#BDB1A6'}
      open={found}
    />
    <House
      x={-46}
      width={42}
      height={52}
      wall={found ? '#CFE2F7' : '#DDD5CC'}
      awning={found ? '#2F7F73' : '#B3A79B'}
      open={found}
    />
    <House
      x={62}
      width={42}
      height={60}
      wall={found ? '#E2D6F6' : '#E4DBD1'}
      awning={found ? '#FFAA1D' : '#BDB1A6'}
      open={found}
    />
  </SearchScene>
);

/**
 * Translucent, so that the same colour suits both the coloured and the grey bubbles.
 */
const TEXT_LINE_COLOR = 'rgba(42,33,27,0.28)';

/**
 * The tail of the upper bubble ends at y 19 and the lower bubble starts at 22, so moving either
 * one by more than 3 makes them touch.
 */
export const MessageSearchIllustration = ({ found }: { found: boolean }) => (
  <SearchScene found={found}>
    <Path
      d="M-104-24a12 12 0 0 1 12-12h50a12 12 0 0 1 12 12v20a12 12 0 0 1-12 12H-78l-12 11v-11h-2a12 12 0 0 1-12-12z"
      fill={found ? '#D6E8FF' : '#E4DBD1'}
    />
    <Line d="M-91-22h46M-91-11h30" color={TEXT_LINE_COLOR} width={4} />
    <Path
      d="M-92 34a12 12 0 0 1 12-12h58a12 12 0 0 1 12 12v16a12 12 0 0 1-12 12H-66l-12 11v-11h-2a12 12 0 0 1-12-12z"
      fill={found ? '#FFD3B8' : '#DDD5CC'}
    />
    <Line d="M-79 36h52M-79 47h34" color={TEXT_LINE_COLOR} width={4} />
  </SearchScene>
);

interface PersonProps {
  x: number;
  y: number;
  scale?: number;
  shirt: string;
  hair: string;
  skin: string;
}

/**
 * The origin is the centre of the head, and the body ends 56 below it, before scaling. A smaller
 * person therefore needs a larger `y` to stay on the ground.
 */
const Person = ({ x, y, scale = 1, shirt, hair, skin }: PersonProps) => (
  <G transform={`translate(${x} ${y}) scale(${scale})`}>
    <Path d="M-26 56Q-26 24 0 24T26 56z" fill={shirt} />
    <Circle r={19} fill={skin} />
    <Path d="M-20 2Q-22-22 0-22T20 2Q14-10 0-10T-20 2z" fill={hair} />
    <Circle cx={-6} cy={3} r={1.8} fill="#3A2A22" />
    <Circle cx={6} cy={3} r={1.8} fill="#3A2A22" />
    <Line d="M-5 9Q0 13 5 9" color="#3A2A22" width={1.8} />
  </G>
);

/**
 * The bodies end at 16 + 56 = 72 and 26 + 0.86 × 56 ≈ 74. They overlap by about 4, with the second
 * person in front.
 */
export const PersonSearchIllustration = ({ found }: { found: boolean }) => (
  <SearchScene found={found}>
    <Person
      x={-78}
      y={16}
      shirt={found ? '#2F7F73' : '#CFC5BB'}
      hair={found ? '#3A2A22' : '#A99D91'}
      skin={found ? '#F2C3A0' : '#E9E1D9'}
    />
    <Person
      x={-34}
      y={26}
      scale={0.86}
      shirt={found ? '#8B6FC6' : '#C2B5AA'}
      hair={found ? '#8A5E38' : '#B3A79B'}
      skin={found ? '#F6D3B4' : '#E9E1D9'}
    />
  </SearchScene>
);
