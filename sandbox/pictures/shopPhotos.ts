/*
 * Paints three square scenes for a shop, each as a complete SVG document. Unlike the fragments
 * made for the centred canvas, these use a canvas of 600 by 600 points with (0, 0) in the upper
 * left corner. Each exported function picks one set of main, pale and dark colours, then lists its
 * shapes from back to front and wraps them with picture(). Front, room and counter use the shop's
 * name as the key, so they match unless drawStorefront gets a seed of its own.
 */
import { seededPick } from '../core/seededRandom';
import { box, circle, ellipse, line, linearGradient, path, place, repeat } from './shapes';

/** This file draws photos of a shop: the front with its name, the room inside, and the counter. */

const SHOP_COLOURS = [
  ['#E4512B', '#FFF3E6', '#7A3A22'],
  ['#2F7D62', '#EEF7EF', '#27493D'],
  ['#35589B', '#EDF2FC', '#2A3B63'],
  ['#C08A2D', '#FFF7E3', '#6B4A1B'],
  ['#8E4A8B', '#F8EEF8', '#4F2C50'],
] as const;

const picture = (content: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 600 600" width="600" height="600" font-family="system-ui,'PingFang SC','Noto Sans CJK SC',sans-serif">${content}</svg>`;

/**
 * The name ends up inside a <text> element, where a raw < or & would break the XML. The characters
 * are dropped, not escaped: "A&B" becomes "AB".
 */
const removeMarkup = (text: string) => text.replace(/[<>&"]/g, '');

/**
 * The point (x, y) is the middle of the pot's upper edge, and the pot reaches 44 points below it.
 * To stand a plant on something, subtract 44 from that height.
 */
const plant = (x: number, y: number) =>
  place(
    x,
    y,
    0,
    path('M-26 0H26L20 44H-20z', '#C97A4B') +
      repeat(7, (index) =>
        path(
          'M0 0C-16-22-12-56 0-76C12-56 16-22 0 0z',
          index % 2 ? '#4F9A55' : '#6DB36B',
          `transform="rotate(${-66 + index * 22})"`,
        ),
      ),
  );

/**
 * A separate seed lets shops without a name still differ in colour, as they would otherwise all
 * share the empty key.
 */
export function drawStorefront(name: string, seed = name): string {
  const [main, pale, dark] = seededPick(SHOP_COLOURS, seed);
  // Shares about 400 points among the characters: up to 6 keep the full size of 58, while 10 get
  // 40. Spreading the name counts a character outside the basic range once, where `length` would
  // count two.
  const size = Math.min(58, 400 / Math.max(1, [...name].length));
  // Ten strips of 48 points fill the 480 points of the sign board, from x 60 to 540. Their round
  // ends reach y 290, just above the windows and the door at 300 and 292.
  const awning = repeat(10, (index) =>
    path(`M${60 + index * 48} 218h48v48a24 24 0 0 1-48 0z`, index % 2 ? '#FFFFFF' : main),
  );
  // The frame is drawn again without a fill after the lamp and the table, so that it covers their
  // edges. Only the streak of light lies above it.
  const window = (x: number) =>
    box(x, 300, 150, 170, 8, '#FFE9B5') +
    circle(x + 75, 330, 40, '#FFF8DF') +
    line(`M${x + 75} 300v14`, dark, 4) +
    path(`M${x + 55} 330a20 16 0 0 1 40 0z`, main) +
    box(x + 18, 412, 114, 10, 5, '#B7814F') +
    box(x + 38, 422, 10, 48, 2, '#B7814F') +
    box(x + 102, 422, 10, 48, 2, '#B7814F') +
    box(x, 300, 150, 170, 8, 'none', `stroke="${dark}" stroke-width="9"`) +
    line(`M${x + 112} 312L${x + 66} 460`, 'rgba(255,255,255,.5)', 12);
  // The paving lines are 100 points apart at the lower edge and 80 at the wall, which suggests
  // depth. The sign's text sits on a baseline 0.36 of its size below the board's middle at y 164,
  // so it stays centred at any size. The plants come last because they stand in front of the wall.
  return picture(
    linearGradient('sky', '#CBE6F5', '#FBF3E4') +
      box(0, 0, 600, 600, 0, 'url(#sky)') +
      ellipse(130, 62, 62, 16, '#FFFFFF') +
      ellipse(470, 44, 76, 18, '#FFFFFF') +
      box(0, 496, 600, 104, 0, '#D8D0C4') +
      repeat(7, (index) => line(`M${index * 100} 600L${60 + index * 80} 496`, '#C9C0B2', 3)) +
      box(36, 96, 528, 404, 10, pale) +
      repeat(8, (index) => line(`M36 ${290 + index * 28}H564`, 'rgba(120,80,40,.07)', 3)) +
      box(60, 116, 480, 96, 14, dark) +
      box(68, 124, 464, 80, 10, main) +
      `<text x="300" y="${164 + size * 0.36}" text-anchor="middle" font-size="${size}" font-weight="700" fill="#FFFFFF" letter-spacing="3">${removeMarkup(name)}</text>` +
      window(70) +
      window(380) +
      box(240, 292, 120, 208, 8, dark) +
      box(252, 304, 96, 196, 5, '#FFF1CC') +
      line('M300 304V500', dark, 7) +
      circle(290, 406, 5, main) +
      circle(310, 406, 5, main) +
      box(262, 330, 76, 28, 6, '#FFFFFF') +
      `<text x="300" y="350" text-anchor="middle" font-size="17" font-weight="700" fill="${main}">营业中</text>` +
      awning +
      plant(64, 470) +
      plant(536, 470),
  );
}

/**
 * The cord hangs from the picture's upper edge. The shade's top is 4 points above the cord's end,
 * so the two always join.
 */
const lamp = (x: number, length: number, colour: string) =>
  line(`M${x} 0V${length}`, '#6B5646', 4) +
  circle(x, length + 36, 62, 'rgba(255,226,150,.35)') +
  path(`M${x - 40} ${length + 30}a40 34 0 0 1 80 0z`, colour) +
  ellipse(x, length + 30, 16, 8, '#FFF4CF');

export function drawInterior(name: string): string {
  const [main, pale, dark] = seededPick(SHOP_COLOURS, name);
  // The origin is near the table top, and the legs reach about 100 points below it before scaling.
  const table = (x: number, y: number, scale: number) =>
    place(
      x,
      y,
      0,
      ellipse(0, 104, 120, 15, 'rgba(60,35,20,.2)') +
        box(-118, 20, 44, 82, 12, main) +
        box(74, 20, 44, 82, 12, main) +
        box(-8, 6, 16, 96, 4, '#8A5B3A') +
        box(-96, -8, 192, 20, 10, '#B7814F') +
        ellipse(-36, -14, 26, 8, '#FFFFFF') +
        ellipse(34, -14, 26, 8, '#FFFFFF') +
        box(-7, -44, 14, 32, 5, '#4F9A55'),
      scale,
    );
  // The wall reaches 10 points below the floor's upper edge, so no gap shows. The squared index
  // widens the gaps between floor lines towards the viewer: 404, 413, 440, 485. The second table
  // is larger, lower and painted later, so it seems nearer.
  return picture(
    linearGradient('wall', pale, '#F3E3CB') +
      box(0, 0, 600, 390, 0, 'url(#wall)') +
      box(0, 380, 600, 220, 0, '#C99B6B') +
      repeat(6, (index) => line(`M0 ${404 + index * index * 9}H600`, '#B98A5B', 3)) +
      box(60, 110, 190, 170, 10, '#CBE6F5', `stroke="${dark}" stroke-width="10"`) +
      line(`M155 110V280M60 195H250`, dark, 7) +
      ellipse(110, 250, 34, 20, '#9CCB94') +
      box(330, 130, 90, 110, 8, '#FFFFFF', `stroke="${dark}" stroke-width="7"`) +
      circle(375, 185, 26, main) +
      box(448, 150, 90, 76, 8, '#FFFFFF', `stroke="${dark}" stroke-width="7"`) +
      line('M462 206l22-28 18 20 12-12 14 20', main, 7) +
      lamp(150, 24, main) +
      lamp(320, 50, dark) +
      lamp(480, 24, main) +
      table(176, 360, 1.05) +
      table(448, 400, 1.25) +
      plant(560, 350),
  );
}

export function drawCounter(name: string): string {
  const [main, pale, dark] = seededPick(SHOP_COLOURS, name);
  // The same remainder makes an item taller and moves its top up, so every item stands on its
  // shelf. In row 0, item 1 gets 7 % 4 = 3, so it is 68 high and starts at y 42, ending at the
  // shelf's 110. Adding the row to the colour index keeps equal colours from standing above each
  // other.
  return picture(
    box(0, 0, 600, 600, 0, pale) +
      repeat(
        2,
        (row) =>
          box(50, 110 + row * 110, 500, 14, 5, '#B7814F') +
          repeat(9, (index) =>
            box(
              76 + index * 52,
              110 + row * 110 - 44 - ((index * 7 + row * 3) % 4) * 8,
              28,
              44 + ((index * 7 + row * 3) % 4) * 8,
              7,
              [main, '#FFD784', dark, '#9CCB94'][(index + row) % 4]!,
            ),
          ),
      ) +
      lamp(180, 10, main) +
      lamp(420, 10, main) +
      box(0, 520, 600, 80, 0, '#D8D0C4') +
      box(50, 350, 500, 190, 12, dark) +
      box(34, 332, 532, 28, 12, '#B7814F') +
      repeat(9, (index) => line(`M${94 + index * 52} 376V520`, 'rgba(255,255,255,.12)', 5)) +
      box(118, 256, 120, 76, 10, '#39424E') +
      box(128, 266, 100, 56, 5, '#BFE3F2') +
      box(166, 330, 24, 8, 2, '#39424E') +
      box(390, 262, 66, 70, 8, '#FFFFFF') +
      repeat(9, (index) =>
        box(401 + (index % 3) * 16, 273 + Math.floor(index / 3) * 16, 11, 11, 2, index === 4 ? main : '#2B2320'),
      ) +
      plant(510, 286),
  );
}
