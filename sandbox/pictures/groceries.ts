/*
 * Draws groceries as SVG text around 0 0, from the same helpers as the dishes and with some of
 * their pieces. Two helpers set the scene: `plate` puts its content on top of a dish, while
 * `crate` paints the box last, so that it hides the lower part of what is inside. Small pieces
 * such as `carrot` or `bottle` are finished strings, made once and placed several times.
 * `groceryDrawings` collects the results by name.
 */
import { chilli, fruitSlice, leaf, strawberry, type DrawFunction } from './food';
import {
  box,
  circle,
  ellipse,
  line,
  linearGradient,
  path,
  place,
  radialGradient,
  repeat,
  scatter,
  SHADOW,
} from './shapes';

/** This file draws groceries in boxes, bottles and bags, or on a plate. */

const ground = ellipse(0, 150, 130, 18, 'rgba(60,30,10,.28)', 0, SHADOW);

/**
 * Defines the gradient `dish`, so content must not use that id for something else. Content should
 * stay near the inner disc of 122 to look as if it lies on the plate.
 */
const plate = (content: string) =>
  radialGradient('dish', '#FFFFFF', '#E6DED4') +
  circle(6, 16, 160, 'rgba(60,30,10,.26)', SHADOW) +
  circle(0, 0, 160, 'url(#dish)') +
  circle(0, 0, 122, '#F7F2EB', 'stroke="#E0D8CD" stroke-width="3"') +
  content;

/** Draws a wooden box with `content` looking out of it. */
const crate = (content: string) =>
  ground +
  content +
  box(-150, 30, 300, 112, 10, '#C99558') +
  repeat(3, (index) => box(-150, 36 + index * 36, 300, 28, 6, index % 2 ? '#D6A468' : '#DDB078')) +
  repeat(2, (index) => box(-140 + index * 258, 30, 22, 112, 5, '#B07D43'));

/**
 * Carries its own gradient, so it can be used anywhere. Several oranges in one picture repeat the
 * same definition, which does no harm as the copies are equal.
 */
export const orange =
  radialGradient('orange', '#FFC04A', '#EE7F12') +
  circle(0, 0, 44, 'url(#orange)') +
  circle(-14, -16, 7, 'rgba(255,255,255,.45)') +
  place(4, -42, 60, leaf('#4F9A3B'), 1.6);

/**
 * The order of the spots is the order of painting, so spots further back have to come first. The
 * index lets `draw` vary single pieces.
 */
const placeAll = (spots: [x: number, y: number][], draw: (index: number) => string) =>
  spots.map(([x, y], index) => place(x, y, 0, draw(index))).join('');

/**
 * The two oranges at the back come first. The front ones reach down to 32 or more, while the box
 * starts at 30, so its edge hides their lowest part. The fourth spot, index 3, shows a cut orange.
 */
const oranges: DrawFunction = () =>
  crate(
    placeAll(
      [
        [-50, -66],
        [46, -70],
        [-98, -6],
        [-2, -12],
        [94, -8],
      ],
      (index) => (index === 3 ? fruitSlice('#F28A1C', '#FFB347', '#FFDC9A') : orange),
    ),
  );

/**
 * Every third piece is whole, starting with the first: of eight, indexes 0, 3 and 6 are whole and
 * five are cut.
 */
const cutOranges: DrawFunction = (seed) =>
  plate(
    scatter(seed, 8, 96, ({ x, y, turn }, index) =>
      place(x, y, turn, index % 3 ? fruitSlice('#F28A1C', '#FFB347', '#FFDC9A') : orange, 0.95),
    ),
  );

/**
 * The remainder keeps the berries nearly upright, from -35 up to 35 degrees: a turn of 200 leaves
 * 60 and becomes 25. Heights are squeezed by 0.84, so that the centres stay within about 97 of the
 * middle, inside the tray.
 */
const strawberries: DrawFunction = (seed) =>
  box(-146, -122, 300, 268, 34, 'rgba(60,30,10,.26)', SHADOW) +
  box(-150, -136, 300, 268, 34, '#FFFFFF') +
  box(-134, -120, 268, 236, 24, '#F3E6DC') +
  scatter(seed, 16, 116, ({ x, y, turn }) => place(x, y * 0.84, (turn % 70) - 35, strawberry, 1.02));

/**
 * Nine slices in a grid of three by three. Index 5 is in column 2 and row 1, at 62, -6. A slice is
 * a shifted shadow, the meat and its pale streaks, and the single leaf is added after the grid.
 */
const beef: DrawFunction = () =>
  plate(
    repeat(9, (index) =>
      place(
        -62 + (index % 3) * 62,
        -64 + Math.floor(index / 3) * 58,
        -18,
        path(
          'M-50-8C-44-34 36-36 50-10C56 16 22 28-10 26C-40 26-54 12-50-8z',
          'rgba(80,20,20,.25)',
          'transform="translate(3 6)"',
        ) +
          path('M-50-8C-44-34 36-36 50-10C56 16 22 28-10 26C-40 26-54 12-50-8z', '#C8333A') +
          line('M-40-4Q-20-22 2-14T40-12M-34 12Q-8-2 14 8T42 2', '#F6C9C2', 5),
      ),
    ) + place(98, 78, 30, leaf('#3F9142'), 2.6),
  );

const dumplings: DrawFunction = () =>
  plate(
    repeat(9, (index) => {
      // Eight dumplings stand 45 degrees apart on a ring, and the ninth goes to the middle.
      const angle = (index / 8) * 2 * Math.PI;
      const [x, y] = index === 8 ? [0, 0] : [84 * Math.cos(angle), 84 * Math.sin(angle)];
      // The added 90 degrees turn the arched back outwards. The first dumpling lies to the right
      // of the middle, and a quarter turn makes its upper edge point right. The pleats start at 13
      // in the middle and 7 at the ends, following the arch; the path writes the minus sign
      // itself, so these numbers must stay positive.
      return place(
        x,
        y,
        index === 8 ? 0 : index * 45 + 90,
        path('M-42 14C-40-30 40-30 42 14Q0 34-42 14z', 'rgba(90,60,30,.22)', 'transform="translate(2 6)"') +
          path('M-42 14C-40-30 40-30 42 14Q0 34-42 14z', '#FFFBF2') +
          line('M-42 14C-40-30 40-30 42 14', '#E4D5BE', 5) +
          repeat(5, (fold) => line(`M${-24 + fold * 12}-${13 - Math.abs(fold - 2) * 3}v14`, '#DCCBB0', 3)),
      );
    }),
  );

/**
 * The cap comes before the bottle, whose neck covers the cap's lower edge. The bubbles follow the
 * white label, or it would hide them.
 */
const detergent: DrawFunction = () =>
  linearGradient('bottle', '#4FA6F0', '#1F62C4') +
  ground +
  box(-28, -168, 56, 50, 10, '#FF7A45') +
  path('M-34-122H34Q92-104 92-50V122Q92 148 66 148H-66Q-92 148-92 122V-50Q-92-104-34-122z', 'url(#bottle)') +
  path('M44-78Q70-68 70-38V-6Q70 8 58 8T46-6V-50z', '#DDEBFA') +
  box(-70, 22, 140, 92, 16, '#FFFFFF') +
  circle(-28, 68, 22, '#9FD3FF') +
  circle(14, 56, 14, '#CBE7FF') +
  circle(36, 82, 18, '#7CC0FA') +
  line('M-72-40V100', 'rgba(255,255,255,.35)', 9);

/**
 * The three leaves share one point above the root and fan out by 26 degrees to both sides.
 */
const carrot =
  path('M-20-50Q0-62 20-50L4 62Q0 68-4 62z', '#F58A2C') +
  line('M-12-30h12M2-6h10M-6 16h8', '#D96F14', 4) +
  repeat(3, (index) => place(0, -74, -26 + index * 26, leaf('#4F9A3B'), 2.2));

/**
 * Leaves, carrots and tomato go from back to front. The carrots reach below 30, where the boards
 * of the crate hide their tips.
 */
const vegetables: DrawFunction = () =>
  crate(
    repeat(5, (index) => place(-104 + index * 20, -34, -30 + index * 15, leaf(index % 2 ? '#5DAE4C' : '#7DC45F'), 6)) +
      place(10, -30, -8, carrot, 1.25) +
      place(50, -26, 12, carrot, 1.1) +
      circle(104, -8, 42, '#E8402E') +
      path('M84-46Q104-62 124-46Q104-34 84-46z', '#4F9A3B') +
      circle(90, -22, 8, 'rgba(255,255,255,.4)'),
  );

/**
 * The colour marks the cap, the band and the drop. The translucent strip comes last and darkens
 * the right side over both the white and the band.
 */
const carton = (colour: string) =>
  path('M-52-70L-36-116H36L52-70z', '#F4F8FB') +
  box(-38, -140, 76, 28, 5, colour) +
  box(-52, -72, 104, 214, 4, '#FFFFFF') +
  box(-52, 34, 104, 76, 0, colour) +
  path('M0-50C20-18 26-6 26 6A26 26 0 0 1-26 6C-26-6-20-18 0-50z', colour) +
  box(34, -72, 18, 214, 4, 'rgba(30,60,90,.08)');

/**
 * The cartons are about 100 and 104 wide, and their centres are 126 apart, so a gap stays between
 * them.
 */
const milk: DrawFunction = () =>
  ground + place(-64, -4, 0, carton('#2F7DD1'), 0.96) + place(62, 4, 0, carton('#55B4E8'));

/**
 * The bone comes first, so that the meat covers its upper end. It points down to the right at 45
 * degrees, which `friedChicken` relies on. The crumbs form a grid of three by three, where odd and
 * even indexes alternate like a chessboard.
 */
const drumstick =
  line('M30 30L64 64', '#FFF6E6', 15) +
  circle(68, 58, 10, '#FFF6E6') +
  circle(58, 70, 10, '#FFF6E6') +
  path('M-46-10C-50-52 6-64 34-30C54-4 46 34 34 36C4 44-42 26-46-10z', '#D98226') +
  path('M-34-14C-36-42 4-50 24-26', 'none', 'stroke="#F6BC5F" stroke-width="9" stroke-linecap="round"') +
  repeat(9, (index) =>
    circle(-22 + (index % 3) * 20, -14 + Math.floor(index / 3) * 15, 3, index % 2 ? '#FFDF9C' : '#B4611A'),
  );

/**
 * 1.257 radians are about 72 degrees, a fifth of a turn. Taking 45 from the turn makes up for the
 * slant of the bone, so that it points away from the middle: the first piece lies to the right,
 * and its bone points right.
 */
const friedChicken: DrawFunction = () =>
  plate(
    repeat(5, (index) =>
      place(62 * Math.cos(index * 1.257), 62 * Math.sin(index * 1.257), index * 72 - 45, drumstick, 1.12),
    ),
  );

/** As in the real dish (辣子鸡), there are more chillies than chicken. */
const chilliChicken: DrawFunction = (seed) =>
  plate(
    scatter(seed, 58, 112, ({ x, y, turn, chance }) =>
      place(
        x,
        y,
        turn,
        chance > 0.42
          ? place(0, 0, 0, chilli, 1.35)
          : box(-17, -14, 34, 28, 9, '#A9561F') + box(-14, -13, 27, 19, 8, '#DE9238') + circle(-4, -5, 3, '#FFE3A6'),
      ),
    ) + scatter(`${seed}s`, 26, 108, ({ x, y }) => circle(x, y, 2.6, '#FFF3D2')),
  );

/**
 * The cup has the same outline as in `milkTea`. Straw, cup and tea come first, then the lemon and
 * the pale ice, so that these seem to float in the tea.
 */
const lemonTea: DrawFunction = () =>
  linearGradient('lemon', '#FFE37A', '#E9A12C') +
  ellipse(0, 158, 92, 16, 'rgba(60,30,10,.3)', 0, SHADOW) +
  line('M22-70L52-186', '#3F9A55', 13) +
  path('M-84-96H84L62 150Q60 160 48 160H-48Q-60 160-62 150z', 'rgba(255,255,255,.72)') +
  path('M-76-62H76L57 144Q56 152 46 152H-46Q-56 152-57 144z', 'url(#lemon)') +
  place(-26, 4, 0, fruitSlice('#F2C230', '#FFEE9C', '#FFFBE2')) +
  place(22, 84, 20, fruitSlice('#F2C230', '#FFEE9C', '#FFFBE2'), 0.85) +
  place(34, -26, 18, box(-18, -18, 36, 36, 8, 'rgba(255,255,255,.55)')) +
  place(-24, 100, -14, box(-15, -15, 30, 30, 7, 'rgba(255,255,255,.5)')) +
  box(-92, -108, 184, 18, 9, '#FFFFFF') +
  line('M-66-40L-50 120', 'rgba(255,255,255,.5)', 7);

/**
 * The grains are narrowed by 0.74, so their centres stay within about 67 of the middle, inside the
 * sauce, which reaches 76. The label is painted over them, and the chilli over the label.
 */
const sauce: DrawFunction = (seed) =>
  linearGradient('sauce', '#E2452B', '#99190F') +
  ground +
  box(-84, -96, 168, 244, 38, 'rgba(255,255,255,.8)') +
  box(-76, -76, 152, 216, 32, 'url(#sauce)') +
  scatter(seed, 30, 90, ({ x, y, chance }) => circle(x * 0.74, 32 + y, 4, chance > 0.5 ? '#FFC766' : '#F47A5F')) +
  box(-76, -4, 152, 92, 6, '#FFF4DF') +
  place(0, 42, 62, chilli, 2.3) +
  box(-74, -146, 148, 54, 14, '#C9962F') +
  line('M-60-128H60M-60-112H60', 'rgba(255,255,255,.35)', 4);

/**
 * The leaf is moved up by 26 before the outer `place` turns it. The three leaves thus swing about
 * their lower end and fan out from one point, at -36, 0 and 36 degrees.
 */
const tea: DrawFunction = () =>
  linearGradient('tin', '#3F8A5C', '#1F5A3B') +
  ground +
  box(-124, -140, 140, 286, 18, 'url(#tin)') +
  box(-130, -150, 152, 52, 14, '#2A6B48') +
  box(-100, -62, 92, 140, 8, '#F6F1DC') +
  repeat(3, (index) => place(-54, 14, -36 + index * 36, place(0, -26, 0, leaf('#5DA545'), 2.5))) +
  place(
    88,
    92,
    0,
    path('M-64-40H64Q60 52 0 54T-64-40z', '#FFFFFF') +
      ellipse(0, -40, 64, 19, '#F1EDE4') +
      ellipse(0, -37, 54, 14, '#BFD071') +
      place(-12, -38, 70, leaf('#4F9A3B')),
  );

/**
 * Twelve rays, 30 degrees apart, surround the disc at 0, 42. `translate` must stand before
 * `rotate`: the other way round, the rays would turn about the middle of the bottle instead of the
 * disc.
 */
const bottle =
  box(-16, -136, 32, 34, 6, '#C9962F') +
  path('M-15-104H15V-74Q40-56 40-26V130Q40 144 26 144H-26Q-40 144-40 130V-26Q-40-56-15-74z', '#F0A32A') +
  box(-40, -4, 80, 92, 0, '#FFF6DF') +
  circle(0, 42, 25, '#F7C23C') +
  repeat(12, (index) => line('M0-25V-33', '#C98A16', 4, `transform="translate(0 42) rotate(${index * 30})"`)) +
  line('M-28-20V120', 'rgba(255,255,255,.5)', 6);

/**
 * The middle bottle stands 10 lower and so looks nearer. Bottles about 82 wide, 96 apart, don't
 * touch.
 */
const juice: DrawFunction = () =>
  ground + repeat(3, (index) => place(-96 + index * 96, index === 1 ? 6 : -4, 0, bottle, 1.02));

/** Draws a batik pattern: white lines on blue cloth. */
const batik = (size: number) =>
  box(-size, -size, 2 * size, 2 * size, size * 0.16, '#24407F') +
  box(-size * 0.86, -size * 0.86, size * 1.72, size * 1.72, size * 0.1, 'none', 'stroke="#E9EEF8" stroke-width="4"') +
  repeat(8, (index) =>
    path(
      `M0 ${-size * 0.16}C${size * 0.2}-${size * 0.4} ${size * 0.12}-${size * 0.66} 0-${size * 0.72}C-${size * 0.12}-${size * 0.66}-${size * 0.2}-${size * 0.4} 0-${size * 0.16}z`,
      index % 2 ? '#8FA8DC' : '#F4F7FD',
      `transform="rotate(${index * 45})"`,
    ),
  ) +
  circle(0, 0, size * 0.13, '#F4F7FD');

/**
 * The shadow has the size of the cloth, 164 for `batik(82)`, but lies 2 to the right and 12 lower.
 * A change of the size has to be made in both. Later coasters overlap earlier ones.
 */
const coasters: DrawFunction = () =>
  [
    [-62, -52, -14],
    [70, -34, 12],
    [-4, 66, 4],
  ]
    .map(([x, y, turn]) => place(x!, y!, turn!, box(-80, -70, 164, 164, 14, 'rgba(30,30,60,.28)', SHADOW) + batik(82)))
    .join('');

/**
 * The sides of the cushion bend inwards, to about 120 at the top. The pattern ends at 108, so a
 * dark border stays visible around it.
 */
const cushion: DrawFunction = () =>
  ground +
  path('M-146-136Q0-104 146-136Q116 0 146 136Q0 108-146 136Q-116 0-146-136z', '#1D3569') +
  place(0, 0, 0, batik(108));

/**
 * `satisfies` checks that each entry takes a seed and returns text, while the names stay exact for
 * the code that uses them.
 */
export const groceryDrawings = {
  oranges,
  cutOranges,
  strawberries,
  beef,
  dumplings,
  detergent,
  vegetables,
  milk,
  friedChicken,
  chilliChicken,
  lemonTea,
  sauce,
  tea,
  juice,
  coasters,
  cushion,
} satisfies Record<string, DrawFunction>;
