/*
 * Builds an SVG face from a seed string, so no picture has to be stored. drawPortrait supplies the
 * document, its view box and a coloured ground, while drawHeadAndShoulders returns only the
 * shapes, which lets another drawing embed the person. Both pass the same seed on, and a gender
 * only shortens the list of haircuts to choose from.
 */
import { seededPick, seededRandom } from '../core/seededRandom';
import { circle, ellipse, line, path } from './shapes';

const SKINS = ['#FFD9BD', '#F9C9A4', '#EFB48C'];
const HAIRS = ['#2E2622', '#4A3527', '#6B4A33', '#1F2430'];
const SHIRTS = ['#FF7A45', '#3E8E7E', '#5B7DD8', '#F2B33D', '#B06BC9', '#E2586E'];
const BACKGROUNDS = ['#FFE3D3', '#DDEFE8', '#E1E8FB', '#FFF0CF', '#F1E3F7', '#FCE0E4'];

/**
 * Each cut fits a head with radii of 60 and 62 around (0, 0). HAIRCUTS_BY_GENDER picks from this
 * list by position, so a new order here also changes who gets which cut.
 */
const HAIRCUTS = [
  (colour: string) => path('M-62 0C-74-92 74-92 62 0C52-34 20-44-10-40C-34-38-54-26-62 0z', colour),
  (colour: string) =>
    path('M-66 62C-92-132 92-132 66 62C56 40 62-20 40-34C10-30-30-30-44-34C-60-14-52 40-66 62z', colour),
  (colour: string) =>
    circle(0, -74, 26, colour) + path('M-62 4C-70-84 70-84 62 4C46-30 22-42 0-42S-46-30-62 4z', colour),
  (colour: string) => path('M-62-4C-80-80 10-104 62-56C74-40 68-12 62 2C54-20 46-32 30-38C0-24-40-28-62-4z', colour),
];

/** For users whose profile contains their gender. */
const HAIRCUTS_BY_GENDER = { male: [HAIRCUTS[0]!, HAIRCUTS[3]!], female: [HAIRCUTS[1]!, HAIRCUTS[2]!] };

/** Draws a friendly face, always the same one for the same `seed`. */
export const drawPortrait = (seed: string, gender?: keyof typeof HAIRCUTS_BY_GENDER) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="-120 -120 240 240" width="240" height="240">
<rect x="-120" y="-120" width="240" height="240" fill="${seededPick(BACKGROUNDS, 'ground', seed)}"/>${drawHeadAndShoulders(seed, gender && HAIRCUTS_BY_GENDER[gender])}</svg>`;

/** Draws a person without a background. The drawing reaches 120 points from its centre on each side. */
export function drawHeadAndShoulders(seed: string, haircuts = HAIRCUTS): string {
  const skin = seededPick(SKINS, 'skin', seed);
  const hair = seededPick(HAIRS, 'hair', seed);
  const glasses = seededRandom('glasses', seed) > 0.72;
  // Later shapes cover earlier ones, so the hair has to follow the head. The neck starts at y 34,
  // inside the head, and the shirt runs to y 130, past the portrait's edge at 120, so neither
  // leaves a gap.
  return `${path('M-96 130C-92 66-44 58 0 58S92 66 96 130z', seededPick(SHIRTS, 'shirt', seed))}
${path('M-22 34H22V62Q0 82-22 62z', skin)}${circle(-60, 6, 11, skin)}${circle(60, 6, 11, skin)}${ellipse(0, 0, 60, 62, skin)}
${seededPick(haircuts, 'cut', seed)(hair)}
${circle(-22, 4, 5, '#2B2320')}${circle(22, 4, 5, '#2B2320')}${ellipse(-36, 22, 10, 6, 'rgba(240,110,90,.3)')}${ellipse(36, 22, 10, 6, 'rgba(240,110,90,.3)')}
${line('M-13 28Q0 40 13 28', '#A5492F', 5)}
${glasses ? `<g fill="none" stroke="#3F4A63" stroke-width="4"><circle cx="-22" cy="4" r="15"/><circle cx="22" cy="4" r="15"/><path d="M-7 4h14"/></g>` : ''}`;
}
