/*
 * Turns numbers and colours into SVG markup strings, which callers join with + in painting order,
 * the last one on top. Nothing is escaped, so arguments must already be valid attribute text. The
 * `more` parameter adds attributes, but repeating one that the helper writes itself makes the XML
 * invalid.
 */
import { seededRandom } from '../core/seededRandom';

/** This file draws SVG shapes. The canvas is 400 by 400 points, with (0, 0) in its middle. */

export const circle = (x: number, y: number, r: number, fill: string, more = '') =>
  `<circle cx="${formatToTenth(x)}" cy="${formatToTenth(y)}" r="${formatToTenth(r)}" fill="${fill}" ${more}/>`;

/**
 * The centre is in the transform instead of cx and cy, so `turn` rotates the ellipse around its
 * own middle.
 */
export const ellipse = (x: number, y: number, rx: number, ry: number, fill: string, turn = 0, more = '') =>
  `<ellipse rx="${formatToTenth(rx)}" ry="${formatToTenth(ry)}" fill="${fill}" transform="translate(${formatToTenth(x)} ${formatToTenth(y)}) rotate(${formatToTenth(turn)})" ${more}/>`;

export const box = (x: number, y: number, width: number, height: number, r: number, fill: string, more = '') =>
  `<rect x="${formatToTenth(x)}" y="${formatToTenth(y)}" width="${formatToTenth(width)}" height="${formatToTenth(height)}" rx="${formatToTenth(r)}" fill="${fill}" ${more}/>`;

export const path = (d: string, fill: string, more = '') => `<path d="${d}" fill="${fill}" ${more}/>`;

export const line = (d: string, colour: string, width: number, more = '') =>
  `<path d="${d}" fill="none" stroke="${colour}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round" ${more}/>`;

/**
 * SVG applies these from right to left: the content is scaled, then turned, then moved, so x and y
 * are not scaled. The scale is rounded to a tenth as well: 1.25 becomes 1.3.
 */
export const place = (x: number, y: number, turn: number, content: string, scale = 1) =>
  `<g transform="translate(${formatToTenth(x)} ${formatToTenth(y)}) rotate(${formatToTenth(turn)}) scale(${formatToTenth(scale)})">${content}</g>`;

/**
 * Keeps the markup short: 12.34 becomes "12.3".
 */
export const formatToTenth = (value: number) => String(Math.round(value * 10) / 10);

export const repeat = (count: number, draw: (index: number) => string) =>
  Array.from({ length: count }, (_, index) => draw(index)).join('');

interface Spot {
  x: number;
  y: number;
  turn: number;
  /** A number from 0 to 1, different for each spot. */
  chance: number;
}

/** Draws items spread evenly over a circle, each moved a little at random. */
export const scatter = (seed: string, count: number, radius: number, draw: (spot: Spot, index: number) => string) =>
  repeat(count, (index) => {
    // The square root gives each spot an equal share of the area; without it they would crowd the
    // middle. With 4 spots and a radius of 100, the first lies 35 points out and the last 94.
    const away = radius * Math.sqrt((index + 0.5) / count);
    // Each spot is about 137.5 degrees further round than the one before, so neighbours in the
    // list land far apart.
    const angle = index * 2.39996 + seededRandom(seed, 'angle', index) * 0.5;
    const spot = {
      x: away * Math.cos(angle),
      y: away * Math.sin(angle),
      turn: seededRandom(seed, 'turn', index) * 360,
      chance: seededRandom(seed, index),
    };
    return draw(spot, index);
  });

/** Defines a radial gradient that is lighter in the upper left. */
export const radialGradient = (id: string, light: string, dark: string) =>
  `<radialGradient id="${id}" cx=".38" cy=".32" r=".85"><stop stop-color="${light}"/><stop offset="1" stop-color="${dark}"/></radialGradient>`;

export const linearGradient = (id: string, top: string, bottom: string) =>
  `<linearGradient id="${id}" x2="0" y2="1"><stop stop-color="${top}"/><stop offset="1" stop-color="${bottom}"/></linearGradient>`;

/**
 * Works only in a document that also contains softShadow, which defines the id "soft".
 */
export const SHADOW = 'filter="url(#soft)"';
export const softShadow =
  '<filter id="soft" x="-30%" y="-30%" width="160%" height="160%"><feGaussianBlur stdDeviation="9"/></filter>';
