import { seededPick } from '../core/seededRandom';
import { foodDrawings, type DrawFunction } from './food';
import { serviceDrawings } from './services';
import { softShadow } from './shapes';
import { terminalDrawings } from './terminals';

/** Drawings that are also used as pictures of shops. */
export const shopDrawings: Record<string, DrawFunction> = { ...foodDrawings, ...serviceDrawings };

export type Subject = keyof typeof foodDrawings | keyof typeof serviceDrawings | keyof typeof terminalDrawings;

/** Background gradients from a light to a darker colour: tablecloths for food, walls for services. */
const BACKGROUNDS = {
  food: [
    ['#FFE7D1', '#FFC799'],
    ['#FFF0CC', '#FFD784'],
    ['#E3F1DC', '#B9DDB0'],
    ['#FFE1DA', '#FFB9A8'],
    ['#E8E4DC', '#CFC5B4'],
  ],
  services: [
    ['#E4EAFF', '#BFCBFA'],
    ['#FFE3EA', '#FFBFD0'],
    ['#DFF3F1', '#AFDEDA'],
    ['#EFE6FB', '#D2BEF2'],
    ['#FFEEDB', '#FFD3A8'],
  ],
} satisfies Record<string, [string, string][]>;

export function drawSubject(name: string, seed: string): string | undefined {
  const draw = shopDrawings[name] ?? (terminalDrawings as Record<string, DrawFunction>)[name];
  if (!draw) return undefined;
  return drawOnBackground(`${name}|${seed}`, draw(seed), name in foodDrawings ? 'food' : 'services');
}

/** Draws a subject on a background. The `seed` chooses the colour. */
export function drawOnBackground(seed: string, drawing: string, ground: keyof typeof BACKGROUNDS = 'food'): string {
  const [pale, full] = seededPick(BACKGROUNDS[ground], seed);
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="-200 -200 400 400" width="400" height="400"><defs>${softShadow}<radialGradient id="ground" cx=".35" cy=".25" r="1"><stop stop-color="${pale}"/><stop offset="1" stop-color="${full}"/></radialGradient></defs><rect x="-200" y="-200" width="400" height="400" fill="url(#ground)"/>${drawing}</svg>`;
}
