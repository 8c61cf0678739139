/*
 * Composes SVG fragments around (0, 0) from the shared shape helpers, each a function that returns
 * markup without an <svg> element. Every drawing starts with the gradients it needs, followed by
 * the blurred ground and then the object from back to front. The ground's filter is only
 * referenced here, so the document that embeds a fragment must also contain softShadow. Gradient
 * ids are fixed words and must stay distinct from others in the same document. Only cinema and
 * flowers use their seed; the others look the same for any shop.
 */
import type { DrawFunction } from './food';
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

/** This file draws pictures for shops that don't sell food. */

const ground = ellipse(0, 142, 130, 20, 'rgba(40,30,40,.26)', 0, SHADOW);

/**
 * The two blades mirror each other in x and cross near the pivot. The rings have no fill, and
 * their stroke of 20 lies half outside the radius of 40, so they reach 50 points. The 13 teeth of
 * the comb start at x 12, inside the spine that ends at x 16, which leaves no seam.
 */
const hair: DrawFunction = () =>
  linearGradient('steel', '#F4F7FA', '#AEBBC8') +
  ground +
  place(
    -6,
    6,
    18,
    path('M-10-150L14-20L-6 30L-26 12z', 'url(#steel)') +
      path('M10-150L-14-20L6 30L26 12z', 'url(#steel)', 'opacity=".95"') +
      circle(0, 6, 9, '#7B8794') +
      circle(-40, 92, 40, 'none', 'stroke="#FF6B3D" stroke-width="20"') +
      circle(40, 92, 40, 'none', 'stroke="#FF6B3D" stroke-width="20"') +
      line('M-6 26L-24 58M6 26L24 58', '#FF6B3D', 18),
  ) +
  place(
    104,
    -20,
    10,
    box(-16, -92, 32, 190, 12, '#3F4A63') + repeat(13, (index) => box(12, -82 + index * 13, 34, 7, 3, '#3F4A63')),
  );

/**
 * One end of the bar is drawn twice, the second time turned by 180 degrees, so a change to the
 * weights applies to both sides. The bar comes first because the plates have to cover its ends.
 */
const gym: DrawFunction = () =>
  linearGradient('iron', '#56627A', '#2B3244') +
  ground +
  place(
    0,
    10,
    -24,
    box(-110, -11, 220, 22, 11, '#C9D1DC') +
      repeat(2, (side) =>
        place(
          0,
          0,
          side * 180,
          box(62, -66, 34, 132, 13, 'url(#iron)') +
            box(98, -48, 28, 96, 12, '#FF6B3D') +
            box(128, -16, 22, 32, 8, 'url(#iron)') +
            line('M72-48V30', 'rgba(255,255,255,.25)', 6),
        ),
      ),
  );

/**
 * The grid lines get shorter away from the middle to stay within the round head. Columns 0 and 2
 * start at y -102 and -118, and rows 0 and 2 reach 30 and 46 points to each side. The minus signs
 * written in the path text also separate the numbers.
 */
const karaoke: DrawFunction = () =>
  linearGradient('grip', '#5B4B8A', '#2E2450') +
  radialGradient('grid', '#FFFFFF', '#9AA0B8') +
  ground +
  place(
    10,
    0,
    32,
    path('M-30-30H30L19 138Q17 152 0 152Q-17 152-19 138z', 'url(#grip)') +
      box(-37, -44, 74, 24, 10, '#FFB02E') +
      circle(0, -84, 56, 'url(#grid)') +
      repeat(
        5,
        (index) =>
          line(`M${-40 + index * 20}-${118 - Math.abs(index - 2) * 8}V-50`, 'rgba(70,70,110,.35)', 4) +
          line(
            `M-${46 - Math.abs(index - 2) * 8} ${-118 + index * 17}H${46 - Math.abs(index - 2) * 8}`,
            'rgba(70,70,110,.35)',
            4,
          ),
      ),
  ) +
  [
    [-110, -70, 1],
    [-128, 40, 0.7],
    [118, 86, 0.8],
  ]
    .map(([x, y, size]) =>
      place(
        x!,
        y!,
        0,
        ellipse(0, 0, 17, 12, '#FF6B8B', -18) +
          line('M14-3V-62L42-72V-16', '#FF6B8B', 7) +
          ellipse(28, -14, 17, 12, '#FF6B8B', -18),
        size,
      ),
    )
    .join('');

/**
 * The stones are stacked from the bottom up, each covering part of the one below. The petals share
 * the point (0, 0) and fan out from -84 to 84 degrees in steps of 24.
 */
const spa: DrawFunction = () =>
  radialGradient('stone', '#7C8790', '#3D454D') +
  ground +
  ellipse(0, 116, 112, 34, 'url(#stone)') +
  ellipse(6, 62, 86, 30, '#59636C') +
  ellipse(-4, 16, 60, 24, 'url(#stone)') +
  place(
    0,
    -42,
    0,
    repeat(8, (index) =>
      path(
        'M0 0C-26-26-20-70 0-86C20-70 26-26 0 0z',
        index % 2 ? '#FFC2D4' : '#FF9DBA',
        `transform="rotate(${-84 + index * 24})"`,
      ),
    ) + circle(0, -8, 13, '#FFC93D'),
  ) +
  place(-120, 60, -24, path('M0 60C-34 20-26-40 0-70C26-40 34 20 0 60z', '#6DB36B') + line('M0 52V-54', '#B8E0B0', 4));

/**
 * The popcorn is squeezed to about half its height around y -62, and the tub painted over it hides
 * the lower pieces. The stripes narrow from 27 to 21 points to follow the tub's slanted sides.
 */
const cinema: DrawFunction = (seed) =>
  ground +
  scatter(
    seed,
    26,
    84,
    ({ x, y, chance }) =>
      circle(x, -62 + y * 0.52, 23, chance > 0.5 ? '#FFF3C9' : '#FFE08A') + circle(x - 6, -69 + y * 0.52, 9, '#FFFDF2'),
  ) +
  path('M-96-42H96L72 146H-72z', '#FFFFFF') +
  repeat(4, (index) => path(`M${-96 + index * 54}-42h27L${-72 + index * 41 + 21} 146h-21z`, '#F0443A')) +
  ellipse(0, 52, 48, 34, '#FFFFFF') +
  path('M-14 34L22 52L-14 70z', '#F0443A');

const hotel: DrawFunction = () =>
  linearGradient('cover', '#5E8BFF', '#3559C7') +
  ground +
  path('M70-150A42 42 0 1 0 138-92A44 44 0 0 1 70-150z', '#FFD76A') +
  box(-146, -60, 22, 200, 9, '#A9744A') +
  box(124, 10, 22, 130, 9, '#A9744A') +
  box(-140, 66, 280, 44, 8, '#C48D5E') +
  box(-128, 24, 256, 54, 18, '#FFFFFF') +
  box(-118, -12, 92, 46, 20, '#FFFFFF', 'stroke="#DDE4F5" stroke-width="4"') +
  path('M-30 14Q40-14 128 16V76H-40z', 'url(#cover)') +
  line('M-26 30Q40 4 124 34', '#A9C0FF', 7);

/**
 * The handle and the goods come before the basket, whose front and rim then hide their lower ends.
 */
const market: DrawFunction = () =>
  linearGradient('basket', '#FF8A4C', '#E4501F') +
  ground +
  line('M-92-10C-92-150 92-150 92-10', '#C23F15', 15) +
  circle(-44, -34, 38, '#E8332E') +
  line('M-44-66q4-16 16-20', '#5B3A1D', 6) +
  circle(36, -36, 36, '#FFB02E') +
  place(-2, -58, 12, box(-16, -52, 32, 90, 12, '#6DB36B') + box(-9, -68, 18, 22, 5, '#3F7F42')) +
  path('M-128-12H128L104 128Q101 142 86 142H-86Q-101 142-104 128z', 'url(#basket)') +
  box(-138, -24, 276, 30, 15, '#FF9D66') +
  repeat(5, (index) => line(`M${-76 + index * 38} 28V112`, 'rgba(255,255,255,.5)', 10));

const flowers: DrawFunction = (seed) =>
  linearGradient('wrap', '#FFF4E4', '#F0CFA6') +
  ground +
  repeat(7, (index) => line(`M${-18 + index * 6} 60L${-84 + index * 28}-60`, '#4F9A55', 7)) +
  scatter(seed, 11, 92, ({ x, y, turn }, index) => {
    // The four colour pairs take turns by index, so the seed moves the flowers but doesn't change
    // their colours.
    const [petal, heart] = [
      ['#FF8FAB', '#FFE28A'],
      ['#FFB765', '#8C4B1F'],
      ['#FFFFFF', '#FFC93D'],
      ['#B79CF2', '#FFE28A'],
    ][index % 4]!;
    // Each petal's style replaces the transform attribute that ellipse() writes. It turns the
    // petal by a multiple of 60 degrees first and then pushes it 20 points outwards, which forms
    // the ring around the heart.
    return place(
      x,
      -58 + y * 0.7,
      turn,
      repeat(6, (part) =>
        ellipse(0, -20, 13, 20, petal!, 0, `style="transform:rotate(${part * 60}deg) translate(0,-20px)"`),
      ) + circle(0, 0, 11, heart!),
    );
  }) +
  path('M-108 0L0 152L108 0Q60 34 0 22Q-60 34-108 0z', 'url(#wrap)') +
  path('M-40 76Q0 60 40 76L34 96Q0 84-34 96z', '#FF6B3D');

/**
 * The check with satisfies keeps the exact keys in the type, which a Record<string, DrawFunction>
 * annotation would lose.
 */
export const serviceDrawings = { hair, gym, karaoke, spa, cinema, hotel, market, flowers } satisfies Record<
  string,
  DrawFunction
>;
