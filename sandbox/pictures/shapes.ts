import { share } from '../core/share';

/** Small helpers for drawing on a canvas of 400 by 400 with its middle at (0, 0). */

export const circle = (x: number, y: number, r: number, fill: string, more = '') =>
  `<circle cx="${n(x)}" cy="${n(y)}" r="${n(r)}" fill="${fill}" ${more}/>`;

export const ellipse = (x: number, y: number, rx: number, ry: number, fill: string, turn = 0, more = '') =>
  `<ellipse rx="${n(rx)}" ry="${n(ry)}" fill="${fill}" transform="translate(${n(x)} ${n(y)}) rotate(${n(turn)})" ${more}/>`;

export const box = (x: number, y: number, width: number, height: number, r: number, fill: string, more = '') =>
  `<rect x="${n(x)}" y="${n(y)}" width="${n(width)}" height="${n(height)}" rx="${n(r)}" fill="${fill}" ${more}/>`;

export const path = (d: string, fill: string, more = '') => `<path d="${d}" fill="${fill}" ${more}/>`;

export const line = (d: string, colour: string, width: number, more = '') =>
  `<path d="${d}" fill="none" stroke="${colour}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round" ${more}/>`;

export const place = (x: number, y: number, turn: number, content: string, scale = 1) =>
  `<g transform="translate(${n(x)} ${n(y)}) rotate(${n(turn)}) scale(${n(scale)})">${content}</g>`;

export const n = (value: number) => String(Math.round(value * 10) / 10);

export const times = (count: number, draw: (index: number) => string) =>
  Array.from({ length: count }, (_, index) => draw(index)).join('');

interface Spot {
  x: number;
  y: number;
  turn: number;
  /** From 0 to 1, different for each spot. */
  chance: number;
}

/** Spreads things evenly over a round ground, each a little out of line. */
export const scatter = (seed: string, count: number, radius: number, draw: (spot: Spot, index: number) => string) =>
  times(count, (index) => {
    const away = radius * Math.sqrt((index + 0.5) / count);
    const angle = index * 2.39996 + share(seed, 'angle', index) * 0.5;
    const spot = {
      x: away * Math.cos(angle),
      y: away * Math.sin(angle),
      turn: share(seed, 'turn', index) * 360,
      chance: share(seed, index),
    };
    return draw(spot, index);
  });

/** A round picture of light: paler in the upper left. */
export const glow = (id: string, light: string, dark: string) =>
  `<radialGradient id="${id}" cx=".38" cy=".32" r=".85"><stop stop-color="${light}"/><stop offset="1" stop-color="${dark}"/></radialGradient>`;

export const fall = (id: string, top: string, bottom: string) =>
  `<linearGradient id="${id}" x2="0" y2="1"><stop stop-color="${top}"/><stop offset="1" stop-color="${bottom}"/></linearGradient>`;

export const SHADOW = 'filter="url(#soft)"';
export const softShadow =
  '<filter id="soft" x="-30%" y="-30%" width="160%" height="160%"><feGaussianBlur stdDeviation="9"/></filter>';
