/*
 * Draws counter equipment as SVG fragments, which are joined as plain strings. Later parts cover
 * earlier ones, so each drawing begins with its gradient, if any, and the shared ground shadow,
 * then works from back to front. Small parts centre on 0,0, so that `place` can move them into
 * position.
 */
import type { DrawFunction } from './food';
import { box, circle, ellipse, line, linearGradient, path, place, repeat, SHADOW } from './shapes';

/** This file draws equipment that merchants buy for their counter. */

const ground = ellipse(0, 142, 120, 18, 'rgba(40,30,40,.3)', 0, SHADOW);

const SPARK = 'M0-16C2-5 5-2 16 0C5 2 2 5 0 16C-2 5-5 2-16 0C-5-2-2-5 0-16z';

/** Draws a pattern that looks like a QR code, but can't be scanned. */
const code = (seed: string) =>
  box(-62, -62, 124, 124, 12, '#fff') +
  repeat(81, (index) => {
    // The 81 cells form 9 rows of 9: index 24 is column 6, row 2, inside the top right corner
    // mark.
    const [x, y] = [index % 9, Math.floor(index / 9)];
    const isCorner = (x < 3 || x > 5) && y < 3 ? true : x < 3 && y > 5;
    // A corner mark is 3 by 3 cells, dark except for its middle, where both remainders are 1, as
    // at column 7, row 1.
    const isDark = isCorner ? x % 3 !== 1 || y % 3 !== 1 : (x * 7 + y * 13 + seed.length * 3 + x * y) % 3 === 0;
    // Cells are 0.1 larger than their step of 11.2, so neighbours overlap and leave no light
    // seams.
    return isDark ? box(-50 + x * 11.2, -50 + y * 11.2, 11.3, 11.3, 0, '#17120F') : '';
  });

const codePlate: DrawFunction = (seed) =>
  ground +
  path('M-92 112H92L112 136H-112z', '#DCE7EC') +
  box(-112, 134, 224, 8, 4, '#B9C7CE') +
  box(-88, -138, 176, 250, 20, '#FF5000') +
  place(0, -108, 0, path(SPARK, '#fff')) +
  place(0, -18, 0, code(seed)) +
  box(-52, 62, 104, 12, 6, '#FFE0D0') +
  box(-34, 84, 68, 9, 4.5, '#FFB694');

/**
 * The gradient's id must match `url(#shell)`. The holes form 5 rows of 8: index 9 lands at -45,
 * -34.
 */
const speaker: DrawFunction = () =>
  linearGradient('shell', '#5A4B41', '#31261F') +
  ground +
  box(-94, -132, 188, 268, 36, 'url(#shell)') +
  box(-36, -102, 72, 24, 12, '#1D1612') +
  circle(-18, -90, 5, '#8A7C72') +
  circle(0, -90, 5, '#2BD576') +
  circle(18, -90, 5, '#8A7C72') +
  repeat(40, (index) => circle(-63 + (index % 8) * 18, -52 + Math.floor(index / 8) * 18, 5, '#1D1612')) +
  place(0, 84, 0, circle(0, 0, 26, '#FF5000') + path(SPARK, '#fff')) +
  line('M-126-60C-146-30-146 10-126 40M126-60C146-30 146 10 126 40', '#6BAA8C', 8);

/**
 * The paper comes before the case, which starts at -40 and so hides the paper's lower end at 0.
 */
const printer: DrawFunction = () =>
  linearGradient('case', '#4F423A', '#33281F') +
  ground +
  path('M-52-130Q-39-120-26-130Q-13-140 0-130Q13-120 26-130Q39-140 52-130V0H-52z', '#fff') +
  line('M-34-94H34M-34-72H34M-34-50H14', '#CFC2B4', 7) +
  box(-122, -40, 244, 176, 30, 'url(#case)') +
  box(-84, -20, 168, 16, 8, '#1D1612') +
  line('M-122 48H122', '#2A2019', 3) +
  box(-92, 80, 74, 20, 10, '#5F5147') +
  circle(42, 90, 8, '#2BD576') +
  circle(84, 90, 18, '#FF5000');

const roll = (x: number, y: number) =>
  place(
    x,
    y,
    0,
    circle(0, 0, 64, '#FBFAF8', 'stroke="#DDD5CB" stroke-width="3"') +
      repeat(3, (index) => circle(0, 0, 34 + index * 9, 'none', 'stroke="#E4DDD4" stroke-width="2"')) +
      circle(0, 0, 24, '#C99E6E') +
      circle(0, 0, 13, '#77573A'),
  );

const paperRolls: DrawFunction = () => ground + roll(-66, 72) + roll(66, 72) + roll(0, -40);

export const terminalDrawings = { codePlate, speaker, printer, paperRolls } satisfies Record<string, DrawFunction>;
