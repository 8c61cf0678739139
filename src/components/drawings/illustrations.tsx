/*
 * Composes the illustrations from flat shapes, stars and the lantern, and maps a name to each
 * finished drawing. Coordinates run from -120 to 120 across and from -88 to 88 down, the view box
 * that `IllustrationSvg` sets. Later shapes cover earlier ones, so the order of the elements
 * decides what is in front. The three search subjects come from their own module, each as a pair
 * that differs only in `found`.
 */
import { Ellipse, G, Path, Rect } from 'react-native-svg';

import { Lantern } from './Lantern';
import { MessageSearchIllustration, PersonSearchIllustration, ShopSearchIllustration } from './searchIllustrations';
import { Line, Star } from './shapes';

/**
 * With `ry` 7, the ellipse reaches y 81 by default and y 85 when placed at 78, just inside the
 * canvas edge at 88.
 */
const Shadow = ({ x = 0, y = 74, rx }: { x?: number; y?: number; rx: number }) => (
  <Ellipse cx={x} cy={y} rx={rx} ry={7} fill="rgba(74,50,32,0.1)" />
);

/**
 * The first path fills the front of the box, then the dark opening and the lighter left side go
 * over it, and the flaps come last to hide the seams. The lantern's light has a radius of 72 ×
 * 0.82 = 59, so from x 60 it ends at 119, barely inside the edge at 120.
 */
const Parcel = () => (
  <>
    <Shadow rx={92} />
    <Path d="M-80 4L-26-6L28 4V66Q28 72 22 72H-74Q-80 72-80 66z" fill="#E9B878" />
    <Path d="M-80 4L-26-6L28 4L-26 15z" fill="#B97F42" />
    <Path d="M-80 4L-26 15V72H-74Q-80 72-80 66z" fill="#F2C88E" />
    <Path d="M-80 4L-98 24L-44 35L-26 15z" fill="#F8D9A8" />
    <Path d="M28 4L46 24L-8 35L-26 15z" fill="#FBE2BA" />
    <Lantern x={60} y={10} scale={0.82} rotation={8} />
    <Star x={-40} y={-44} size={20} color="#FFC24A" />
    <Star x={-66} y={-24} size={10} color="#FFB08A" />
    <Star x={-14} y={-62} size={8} color="#FFD9C4" />
  </>
);

/**
 * Only `x` can change: the bottom of the cup is fixed at y 62, where the board in `Tea` begins.
 */
const Cup = ({ x }: { x: number }) => (
  <>
    <Path d={`M${x - 22} 30h44q0 32-22 32t-22-32z`} fill="#fff" stroke="#E4D9CD" strokeWidth={2} />
    <Ellipse cx={x} cy={30} rx={22} ry={5} fill="#C98A52" />
    <Line d={`M${x - 6} 16q-6-8 0-15t0-15M${x + 8} 16q-6-8 0-15t0-15`} color="#E4D9CD" width={3} />
  </>
);

/**
 * The cups leave the space from x -40 to 40 free. At scale 0.74 the lantern is about 36 wide on
 * each side and ends near y 60, so it fits between them, just above the board.
 */
const Tea = () => (
  <>
    <Shadow rx={96} />
    <Rect x={-92} y={62} width={184} height={10} rx={5} fill="#C99B6B" />
    <Cup x={-62} />
    <Cup x={62} />
    <Lantern y={2} scale={0.74} />
    <Star x={-28} y={-66} size={12} color="#FFC24A" />
    <Star x={36} y={-58} size={8} color="#FFB08A" />
  </>
);

/**
 * The `v.5` at the end of the question mark is its dot: the round line ends turn such a short
 * stroke into a circle.
 */
const Puzzled = () => (
  <>
    <Shadow y={78} rx={54} />
    <Lantern y={4} lit={false} mood="puzzled" rotation={-7} />
    <Line d="M50-46q8-12 17-3t-5 17v5M62-9v.5" color="#B3A69A" width={5} />
    <Star x={-66} y={-38} size={12} color="#E4DAD0" />
    <Star x={-82} y={6} size={8} color="#E4DAD0" />
  </>
);

/**
 * One line draws both the cable and the two prongs, and the plug covers the place where they meet.
 * The prongs end at x 84 and the socket starts at 98; this gap is what shows the lost connection.
 */
const Unplugged = () => (
  <>
    <Shadow x={-20} y={78} rx={50} />
    <Lantern x={-24} y={8} lit={false} mood="sleep" rotation={4} />
    <Path d="M34-34a17 17 0 0 1 32-9a14 14 0 0 1 20 13a12 12 0 0 1-4 23H42a14 14 0 0 1-8-27z" fill="#DCE6EE" />
    <Line d="M10 62C34 74 40 50 58 56M76 52h8M76 60h8" color="#8C8078" width={4} />
    <Rect x={57} y={47} width={18} height={18} rx={5} fill="#8C8078" />
    <Rect x={98} y={44} width={12} height={24} rx={5} fill="#D8CDC3" />
  </>
);

/**
 * There is no shadow, so the lantern seems to float. Its light has a radius of about 76 here and
 * reaches y -80, so a larger scale or a higher position would soon cut it off at -88.
 */
const Rising = () => (
  <>
    <Lantern y={-4} scale={1.06} />
    <Star x={-72} y={-34} size={22} color="#FFC24A" />
    <Star x={74} y={-48} size={16} color="#FF9A5C" />
    <Star x={86} y={8} size={10} color="#FFC24A" />
    <Star x={-90} y={18} size={9} color="#FF9A5C" />
    <Star x={-50} y={-72} size={8} color="#FFD9C4" />
  </>
);

/**
 * The smaller `halo` keeps the light between the posts: 63 × 0.82 is about 52, while the posts
 * begin at 58.5 from the centre. The default of 72 would give 59 and touch them. The bucket and
 * the brush are drawn around their own origins, so each can be moved by its `transform` alone.
 */
const Building = () => (
  <>
    <Shadow y={78} rx={96} />
    <Line d="M-62-60V76M62-60V76" color="#C99B6B" width={7} />
    <Line d="M-62 40L-30 72M62 40L30 72" color="#E0BC8E" width={5} />
    <Rect x={-78} y={-64} width={156} height={10} rx={4} fill="#E9B878" />
    <Rect x={-78} y={52} width={156} height={11} rx={4} fill="#E9B878" />
    <Path d="M-78 59h156v1a3 3 0 0 1-3 3H-75a3 3 0 0 1-3-3z" fill="#B97F42" opacity={0.5} />
    <Lantern y={-7} scale={0.82} halo={63} />
    <G transform="translate(-99 57)">
      <Path d="M-12-4h24l-3 22h-18z" fill="#7FB8C6" />
      <Ellipse cx={0} cy={-4} rx={12} ry={3.5} fill="#FF8A4C" />
      <Line d="M-12-4Q0-24 12-4" color="#5C7A86" width={2} />
    </G>
    <G transform="translate(92 49) rotate(22)">
      <Rect x={-3} y={-2} width={6} height={30} rx={3} fill="#B97F42" />
      <Rect x={-7} y={-10} width={14} height={9} rx={2} fill="#8C8078" />
      <Path d="M-7-10h14l-2-14q-5 4-10 0z" fill="#FF8A4C" />
    </G>
    <Star x={-92} y={-36} size={14} color="#FFC24A" />
    <Star x={92} y={-46} size={18} color="#FFC24A" />
    <Star x={98} y={-12} size={8} color="#FFB08A" />
  </>
);

/**
 * The elements are created once, when the module loads, and take nothing from the caller but their
 * place in the `Svg`.
 */
export const illustrations = {
  /** For an empty list, such as orders or favourites. */
  parcel: <Parcel />,
  /** For a conversation without messages, or content that needs a sign-in. */
  tea: <Tea />,
  /** For content that doesn't exist or failed to load. */
  puzzled: <Puzzled />,
  /** For a missing network connection. */
  unplugged: <Unplugged />,
  /** For a success, such as a completed payment. */
  rising: <Rising />,
  /** For a feature that isn't available yet. */
  building: <Building />,
  /** For a search for shops. `closedStreet` is for a search without results. */
  street: <ShopSearchIllustration found />,
  closedStreet: <ShopSearchIllustration found={false} />,
  /** For a search for chat messages. `noTalks` is for a search without results. */
  talks: <MessageSearchIllustration found />,
  noTalks: <MessageSearchIllustration found={false} />,
  /** For a search for people. `nobody` is for a search without results. */
  people: <PersonSearchIllustration found />,
  nobody: <PersonSearchIllustration found={false} />,
};

/**
 * Derived from the keys, so a new drawing needs only an entry above, and the compiler finds uses
 * of a removed name.
 */
export type IllustrationName = keyof typeof illustrations;
