import { pick } from '../core/share';
import { food, type Drawing } from './food';
import { services } from './services';
import { softShadow } from './shapes';
import { terminals } from './terminals';

/** Those that may stand in for a shop, too. */
export const subjects: Record<string, Drawing> = { ...food, ...services };

export type Subject = keyof typeof food | keyof typeof services | keyof typeof terminals;

/** Table cloths and walls: a pale and a fuller tone of one colour. */
const GROUNDS = {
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
  const draw = subjects[name] ?? (terminals as Record<string, Drawing>)[name];
  if (!draw) return undefined;
  return paint(`${name}|${seed}`, draw(seed), name in food ? 'food' : 'services');
}

/** Lays something on a cloth, or before a wall, that its seed chooses. */
export function paint(seed: string, drawing: string, ground: keyof typeof GROUNDS = 'food'): string {
  const [pale, full] = pick(GROUNDS[ground], seed);
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="-200 -200 400 400" width="400" height="400"><defs>${softShadow}<radialGradient id="ground" cx=".35" cy=".25" r="1"><stop stop-color="${pale}"/><stop offset="1" stop-color="${full}"/></radialGradient></defs><rect x="-200" y="-200" width="400" height="400" fill="url(#ground)"/>${drawing}</svg>`;
}
