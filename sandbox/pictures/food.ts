/*
 * Builds pictures of dishes by joining pieces of SVG text. Later pieces are painted over earlier
 * ones, so the order of the terms is the order of the layers. A drawing is centred on 0 0, because
 * `drawOnBackground` shows -200 to 200 both ways. Gradients are defined in the same text and used
 * through `url(#id)`, so one picture must not give an id two meanings. Drawings that scatter
 * pieces pass the seed on; the others ignore it and look the same each time.
 */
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

/** Returns an SVG drawing with the gradients that it uses. Another `seed` varies the details. */
export type DrawFunction = (seed: string) => string;

/**
 * Lies centred on 0 0, 22 units long, so that `place` can turn and scale it about its middle. The
 * pale vein comes second, or the blade would hide it.
 */
export const leaf = (colour: string) =>
  path('M0-11C8-6 8 6 0 11C-8 6-8-6 0-11z', colour) + line('M0-8V8', 'rgba(255,255,255,.35)', 1.5);

/**
 * A finished string without a gradient, so it can be repeated in a picture without defining an id
 * again.
 */
export const chilli =
  ellipse(0, 0, 5, 13, '#D6281B') + ellipse(-1.5, -2, 1.5, 7, '#F47A5F') + line('M0-13v-6', '#4C8A3A', 3);

/**
 * A pale disc of 2.5 on a green one of 5.5 leaves a green ring, like a cut stalk.
 */
const scallion = circle(0, 0, 5.5, '#7DBB4B') + circle(0, 0, 2.5, '#E9F5D6');

/**
 * The caller must define the gradient that it names in `ground` or in its own `rim`. The rim is 22
 * wide, from 158 in to 136, and the last ring, 7 wide, shades the line where it meets the soup.
 * Contents should stay within 136 to look as if they lie in the bowl.
 */
const bowl = (ground: string, rim = 'url(#rim)') =>
  radialGradient('rim', '#FFFFFF', '#E3DCD2') +
  circle(6, 16, 158, 'rgba(60,30,10,.28)', SHADOW) +
  circle(0, 0, 158, rim) +
  circle(0, 0, 136, ground) +
  circle(0, 0, 136, 'none', 'stroke="rgba(70,30,10,.22)" stroke-width="7"');

/**
 * The layers are soup, strands, meat, egg and herbs. The meat is moved up and left, which leaves
 * room for the egg at 70, 44. The herbs use the seed with a 'g' added, so their places don't
 * follow those of the meat.
 */
const noodles: DrawFunction = (seed) =>
  radialGradient('soup', '#F2B45A', '#C9742A') +
  bowl('url(#soup)') +
  repeat(13, (index) => {
    // Thirteen rows, from -78 to 78.
    const y = -78 + index * 13;
    // Half the width of a circle of radius 118 at this height, a little shortened, so the strands
    // follow the round bowl: about 111 in the middle row and 83 in the outer ones.
    const half = Math.sqrt(118 ** 2 - y ** 2) * 0.94;
    // The `q` part bends the left half upwards, and `t` mirrors it for the right half, which gives
    // a wave. The bend goes through 16, 23 and 30, so that neighbouring rows differ.
    const d = `M${-half} ${y}q${half / 2}-${16 + (index % 3) * 7} ${half} 0t${half} 0`;
    // The wider, darker line below leaves an edge of 1.5 on both sides of the strand.
    return line(d, '#D9B878', 12) + line(d, '#FFF4DB', 9);
  }) +
  scatter(seed, 7, 66, ({ x, y, turn }) =>
    place(
      x - 20,
      y - 8,
      turn,
      ellipse(0, 3, 34, 21, 'rgba(70,25,10,.3)') +
        ellipse(0, 0, 34, 21, '#8E4A2C') +
        line('M-20-4q18-9 38 2M-16 8q16-6 30 0', '#BD7650', 4),
    ),
  ) +
  place(70, 44, 20, ellipse(0, 0, 34, 27, '#FFFDF6') + circle(3, 0, 15, '#FFB52E') + ellipse(-2, -5, 5, 3, '#FFDB87')) +
  scatter(`${seed}g`, 22, 104, ({ x, y, turn, chance }) =>
    place(x, y, turn, chance > 0.72 ? chilli : chance > 0.36 ? scallion : leaf('#3F9142'), 0.95),
  );

/**
 * A pot with two broths, divided by an S of two half circles of radius 68. The red broth fills the
 * bowl, the white shape covers its part, and the grey line follows the border. The same curve is
 * worked out again below to choose the pieces, so the three must change together.
 */
const hotpot: DrawFunction = (seed) =>
  radialGradient('red', '#EE5A2C', '#A81C10') +
  radialGradient('white', '#FFF6E0', '#EAD3A2') +
  radialGradient('pot', '#D9D6D2', '#8D8781') +
  bowl('url(#red)', 'url(#pot)') +
  path('M0-136A136 136 0 0 1 0 136A68 68 0 0 0 0 0A68 68 0 0 1 0-136z', 'url(#white)') +
  line('M0-136A68 68 0 0 0 0 0A68 68 0 0 1 0 136', '#A8A29B', 8) +
  scatter(seed, 26, 122, ({ x, y, turn, chance }) => {
    // The border lies left of the middle in the upper half and right of it in the lower half. At y
    // -68 it is at x -68, so a piece at -50 is in the white broth; at y 68 it is at 68, so a piece
    // at 50 is in the red one. `Math.max` keeps the root from becoming NaN beyond the circles.
    const spicy =
      x < (y < 0 ? -Math.sqrt(Math.max(0, 68 ** 2 - (y + 68) ** 2)) : Math.sqrt(Math.max(0, 68 ** 2 - (y - 68) ** 2)));
    // The red side gets chillies and drops of oil.
    if (spicy)
      return place(
        x,
        y,
        turn,
        chance > 0.35 ? chilli : circle(0, 0, 11, 'rgba(255,190,90,.55)') + circle(-3, -3, 3, '#FFE3B0'),
        1.1,
      );
    // The white side gets red slices above 0.6, scallions down to 0.3, and brown ovals below that.
    return place(
      x,
      y,
      turn,
      chance > 0.6
        ? ellipse(0, 0, 13, 9, '#B3312A') + ellipse(-3, -3, 4, 2, '#E08C7E')
        : chance > 0.3
          ? scallion
          : ellipse(0, 0, 18, 13, '#D9A871') + line('M-9 0h18M-5-6h10', '#8A5A30', 2.5),
      1.1,
    );
  });

/**
 * The board, its grain, the skewers and the crumbs are inside one `place`, so they share the tilt
 * of -12.
 */
const skewers: DrawFunction = (seed) =>
  linearGradient('board', '#8A5B3A', '#6B4128') +
  place(
    0,
    6,
    -12,
    box(-160, -118, 320, 250, 26, 'rgba(50,25,10,.35)', SHADOW) +
      box(-162, -130, 324, 250, 26, 'url(#board)') +
      repeat(4, (index) => line(`M-150 ${-90 + index * 56}h300`, 'rgba(255,255,255,.07)', 3)) +
      repeat(5, (index) => {
        // Five rows, 44 apart, from -92 to 84.
        const y = -92 + index * 44;
        const pieces = repeat(6, (piece) => {
          // A step of 34 with pieces 31 wide leaves gaps of 3, where the stick shows.
          const x = -100 + piece * 34;
          // The sum of both indexes shifts the pattern from row to row. The first test wins: sums
          // 1, 4 and 7 are red, 3 and 8 are green, the others brown. The top row is thus brown,
          // red, brown, green, red, brown.
          const colour =
            (piece + index) % 3 === 1
              ? ['#E2452B', '#F68A5C']
              : (piece + index) % 5 === 3
                ? ['#5DA545', '#A5D67C']
                : ['#9A4B24', '#CB7A41'];
          return box(x, y - 15, 31, 30, 9, colour[0]!) + line(`M${x + 7} ${y - 7}h14`, colour[1]!, 5);
        });
        // The stick comes first, so that the pieces cover it.
        return line(`M-140 ${y}H150`, '#E8CFA2', 5) + pieces;
      }) +
      scatter(seed, 60, 120, ({ x, y, chance }) => circle(x, y * 0.8, 2.2, chance > 0.5 ? '#FFE9BC' : '#D93B22')),
  );

/**
 * The slats take their length from the circle of radius 140. Their x runs from -132 to 132, so the
 * root stays real; the outermost reach about 47 up and down.
 */
const steamer: DrawFunction = () =>
  radialGradient('bamboo', '#E9C48A', '#B98546') +
  radialGradient('bun', '#FFFFFF', '#EADFCF') +
  circle(6, 16, 160, 'rgba(60,30,10,.28)', SHADOW) +
  circle(0, 0, 160, 'url(#bamboo)') +
  circle(0, 0, 140, '#D9AE6C') +
  repeat(13, (index) =>
    line(
      `M${-132 + index * 22}-${Math.sqrt(140 ** 2 - (-132 + index * 22) ** 2)}V${Math.sqrt(140 ** 2 - (-132 + index * 22) ** 2)}`,
      '#C7985A',
      5,
    ),
  ) +
  repeat(7, (index) => {
    // Indexes 0 to 5 are 60 degrees apart on a ring, and index 6 goes to the middle.
    const angle = (index / 6) * Math.PI * 2;
    // On a ring of six, neighbours are as far apart as the radius. With 88 between centres and
    // buns 84 wide, a gap of 4 remains.
    const [x, y] = index === 6 ? [0, 0] : [88 * Math.cos(angle), 88 * Math.sin(angle)];
    // Nine folds, 40 degrees apart, close the full turn. The small disc comes last and covers the
    // spot where they meet.
    return place(
      x,
      y,
      index * 40,
      circle(3, 6, 42, 'rgba(80,45,15,.3)') +
        circle(0, 0, 42, 'url(#bun)') +
        repeat(9, (fold) => line('M0-7Q7-18 3-32', '#D9CAB5', 3, `transform="rotate(${fold * 40})"`)) +
        circle(0, 0, 5, '#E3D6C4'),
    );
  });

/**
 * Tomato slices lie under the fish and herbs on top of it. The body's outline is used twice, first
 * moved by 3 and 8 as a shadow; the grey back shares its upper edge. A change of shape has to be
 * made in all three paths.
 */
const fish: DrawFunction = (seed) =>
  radialGradient('sour', '#FF8A3D', '#D63E1C') +
  bowl('url(#sour)') +
  scatter(
    seed,
    9,
    110,
    ({ x, y }) =>
      circle(x, y, 21, '#E23B24') +
      circle(x, y, 16, '#F5694A') +
      repeat(4, (seedlet) => circle(x + 8 * Math.cos(seedlet * 1.57), y + 8 * Math.sin(seedlet * 1.57), 3, '#FFD9A0')),
  ) +
  place(
    0,
    4,
    -22,
    path(
      'M-108 0C-70-58 34-56 78-6L116-40C108-14 108 14 116 40L78 6C34 56-70 58-108 0z',
      'rgba(90,25,10,.3)',
      'transform="translate(3 8)"',
    ) +
      path('M-108 0C-70-58 34-56 78-6L116-40C108-14 108 14 116 40L78 6C34 56-70 58-108 0z', '#F7EBDD') +
      path('M-108 0C-70-58 34-56 78-6C30-30-50-30-108 0z', '#B9C1C0') +
      repeat(4, (index) => line(`M${-40 + index * 28}-26q12 26 0 52`, '#D9C3AE', 4)) +
      circle(-78, -8, 7, '#FFF') +
      circle(-78, -8, 3.5, '#2B2320'),
  ) +
  scatter(`${seed}h`, 18, 112, ({ x, y, turn, chance }) =>
    place(x, y, turn, chance > 0.5 ? leaf('#3F9142') : scallion, 1.05),
  );

/**
 * The pieces stay within 104 of the middle, inside the inner disc of 118.
 */
const stirFry: DrawFunction = (seed) =>
  radialGradient('plate', '#FFFFFF', '#E8E2DA') +
  circle(6, 16, 160, 'rgba(60,30,10,.26)', SHADOW) +
  circle(0, 0, 160, 'url(#plate)') +
  circle(0, 0, 118, '#F6F1EA', 'stroke="#E0D8CD" stroke-width="3"') +
  scatter(seed, 52, 104, ({ x, y, turn, chance }) => {
    // One random number picks the kind, tested from the highest limit down. If it is spread evenly
    // from 0 to 1, 52 pieces give about 13 red, 13 green, 16 brown and 10 yellow.
    const piece =
      chance > 0.75
        ? box(-15, -9, 30, 18, 7, '#E5482D') + line('M-8-3h14', '#FF9273', 4)
        : chance > 0.5
          ? box(-15, -8, 30, 16, 7, '#57A33F') + line('M-8-2h14', '#A6D77C', 4)
          : chance > 0.2
            ? ellipse(0, 0, 20, 13, '#A65A2D') + line('M-10-3q10-6 20 1', '#D68E55', 4)
            : ellipse(0, 0, 11, 7, '#F6C463');
    return place(x, y, turn, piece, 1.25);
  });

/**
 * The handle is painted before the cup, which hides its inner end. The pattern in the coffee is
 * three hearts of shrinking size, light, brown and light, so each must follow the larger one.
 */
const coffee: DrawFunction = () =>
  radialGradient('saucer', '#FFFFFF', '#DDE4E6') +
  radialGradient('crema', '#C98B55', '#7A4523') +
  circle(6, 16, 150, 'rgba(40,30,25,.26)', SHADOW) +
  circle(0, 0, 150, 'url(#saucer)') +
  circle(0, 0, 108, '#EDF1F2') +
  place(0, 0, 38, box(84, -17, 70, 34, 17, '#FFFFFF', 'stroke="#D5DCDE" stroke-width="3"')) +
  circle(0, 0, 102, '#FFFFFF', 'stroke="#D5DCDE" stroke-width="3"') +
  circle(0, 0, 88, 'url(#crema)') +
  path('M0 56C-64 14-58-38-26-38C-10-38 0-24 0-14C0-24 10-38 26-38C58-38 64 14 0 56z', '#FFF3DF') +
  path('M0 34C-36 8-34-20-17-20C-7-20 0-12 0-5C0-12 7-20 17-20C34-20 36 8 0 34z', '#C98B55') +
  path('M0 16C-15 4-14-8-7-8C-3-8 0-4 0-1C0-4 3-8 7-8C14-8 15 4 0 16z', '#FFF3DF') +
  place(-112, 96, 30, ellipse(0, 0, 19, 13, '#5B3219') + line('M-15 0q15-8 30 0', '#2F1709', 3)) +
  place(-84, 122, -25, ellipse(0, 0, 19, 13, '#6B3D20') + line('M-15 0q15 8 30 0', '#2F1709', 3));

/**
 * The straw comes before the see-through cup and the lid, so it seems to pass through them. The
 * heights of the pearls are squeezed by 0.72, which keeps their centres between about 76 and 140,
 * above the bottom of the tea at 152.
 */
const milkTea: DrawFunction = (seed) =>
  linearGradient('tea', '#F8E3C6', '#C98A52') +
  ellipse(0, 158, 92, 16, 'rgba(60,30,10,.3)', 0, SHADOW) +
  line('M22-70L52-186', '#FF7A45', 13) +
  path('M-84-96H84L62 150Q60 160 48 160H-48Q-60 160-62 150z', 'rgba(255,255,255,.72)') +
  path('M-76-62H76L57 144Q56 152 46 152H-46Q-56 152-57 144z', 'url(#tea)') +
  path('M-76-62H76L72-24Q40-4 8-22T-72-24z', '#FFF6E8') +
  scatter(
    seed,
    20,
    44,
    ({ x, y }) =>
      circle(x * 1.02, 108 + y * 0.72, 10.5, '#3A2117') + circle(x * 1.02 - 3, 105 + y * 0.72, 3, '#8C6149'),
  ) +
  box(-92, -108, 184, 18, 9, '#FFFFFF') +
  box(-50, 12, 100, 46, 12, 'rgba(255,255,255,.82)') +
  line('M-26 35h52', '#FF7A45', 7) +
  line('M-66-40L-50 120', 'rgba(255,255,255,.5)', 7);

/**
 * The sponge is one shape, and the cream and red bands are laid on its cut side with nearly the
 * same slant. The white top follows with its wavy edge, then the fruit.
 */
const cake: DrawFunction = () =>
  radialGradient('dish', '#FFFFFF', '#E8E2DA') +
  ellipse(0, 124, 150, 34, 'rgba(60,30,10,.26)', 0, SHADOW) +
  ellipse(0, 110, 152, 36, 'url(#dish)') +
  path('M-112-30L96-62V84L-112 104z', '#F8D9A8') +
  path('M-112 10L96-20V4L-112 36z', '#FFF7EE') +
  path('M-112 56L96 30V50L-112 78z', '#F26D6D') +
  path('M-112-30L-16-86Q90-98 96-62z', '#FFFDF8') +
  path('M-112-30L96-62V-40Q82-24 68-38T36-32T4-26T-28-20T-60-14T-112-8z', '#FFFDF8') +
  place(
    2,
    -92,
    8,
    path('M0 34C-30 16-32-18-12-20Q0-20 0-14Q0-20 12-20C32-18 30 16 0 34z', '#E5322D') +
      repeat(6, (index) => circle(-12 + (index % 3) * 12, -6 + Math.floor(index / 3) * 13, 2, '#FFD2A0')) +
      path('M-17-20Q0-34 17-20Q0-13-17-20z', '#58A043'),
  ) +
  place(-54, -50, -10, circle(0, 0, 13, '#4A5AA8') + circle(-4, -4, 4, '#8E9CDC'));

/**
 * The seeds form two rows of four: the remainder gives the column and the quotient the row. Seed 5
 * is in column 1 and row 1, at -5, 10. The leaves come last and cover the top.
 */
export const strawberry =
  path('M0 42C-38 20-40-22-15-26Q0-26 0-18Q0-26 15-26C40-22 38 20 0 42z', '#E8332E') +
  repeat(8, (part) => circle(-16 + (part % 4) * 11, -6 + Math.floor(part / 4) * 16, 2.3, '#FFD9A0')) +
  path('M-20-26Q0-42 20-26Q0-17-20-26z', '#4F9A3B');

/**
 * The flesh leaves 6 units of skin. Eight segments, 45 degrees apart, run from 8 to 28, so they
 * stay inside the flesh at 35.
 */
export const fruitSlice = (skin: string, flesh: string, light: string) =>
  circle(2, 5, 41, 'rgba(60,60,20,.2)') +
  circle(0, 0, 41, skin) +
  circle(0, 0, 35, flesh) +
  repeat(8, (part) => line('M0-8V-28', light, 6, `transform="rotate(${part * 45})"`)) +
  circle(0, 0, 6, light);

/**
 * The index chooses the kind, not chance, so the twelve pieces are four of each whatever the seed.
 */
const fruit: DrawFunction = (seed) =>
  radialGradient('plate', '#FFFFFF', '#DDEBE3') +
  circle(6, 16, 160, 'rgba(40,50,30,.24)', SHADOW) +
  circle(0, 0, 160, 'url(#plate)') +
  scatter(seed, 12, 112, ({ x, y, turn }, index) => {
    // The second kind adds ten dark seeds, 36 degrees apart, over the pale segments.
    const kinds = [
      fruitSlice('#F28A1C', '#FFB347', '#FFDC9A'),
      fruitSlice('#7A5A2E', '#8CC63F', '#D9F0A8') +
        repeat(10, (part) => circle(0, -15, 2.2, '#2F2A1C', `transform="rotate(${part * 36})"`)),
      strawberry,
    ];
    return place(x, y, turn, kinds[index % 3]!);
  });

/**
 * Built from the bottom bun upwards, so that each filling overlaps the one below it. The seeds
 * step right by 17 and go through three heights, -48, -61 and -74.
 */
const burger: DrawFunction = () =>
  linearGradient('bread', '#F6BE6B', '#D98733') +
  ellipse(0, 128, 140, 22, 'rgba(60,30,10,.3)', 0, SHADOW) +
  path('M-122 74H122V88Q122 122 88 122H-88Q-122 122-122 88z', 'url(#bread)') +
  box(-130, 36, 260, 42, 20, '#7A3D1F') +
  path('M-128 24H128L70 62L28 30z', '#FFC53A') +
  path('M-134 16Q-112-8-88 12T-44 12T0 12T44 12T88 12T134 16L126 32H-126z', '#72B944') +
  box(-118, -14, 236, 20, 10, '#E8432E') +
  path('M-124-14C-124-120 124-120 124-14z', 'url(#bread)') +
  path('M-92-50Q-60-92 0-92', 'none', 'stroke="#FFE2AE" stroke-width="9" stroke-linecap="round"') +
  repeat(9, (index) => place(-66 + index * 17, -48 - (index % 3) * 13, index * 37, ellipse(0, 0, 6.5, 3.5, '#FFF1CE')));

/**
 * The keys are the names that `drawSubject` accepts. `satisfies` checks the functions but keeps
 * the exact keys, from which `Subject` is made. Being listed here also gives a picture the food
 * backgrounds.
 */
export const foodDrawings = {
  noodles,
  hotpot,
  skewers,
  steamer,
  fish,
  stirFry,
  coffee,
  milkTea,
  cake,
  fruit,
  burger,
} satisfies Record<string, DrawFunction>;
