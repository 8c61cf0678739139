/*
 * Puts the drawing of one side of a bank card on a shared gradient ground and returns the SVG as
 * text.
 */
import { box } from './shapes';

/**
 * Both drawings use the units of the 400 by 252 view box. A name without an entry gives undefined,
 * which `drawBankCard` returns instead of a picture.
 */
const SIDES: Record<string, string> = {
  front:
    '<text x="24" y="56" font-size="22" font-weight="600" fill="#fff">山城银行</text>' +
    box(24, 92, 52, 38, 6, '#F2C766') +
    '<text x="24" y="184" font-size="26" fill="#fff">6228 4800 7654 1236 021</text>',
  back:
    box(0, 28, 400, 54, 0, 'rgba(0,0,0,.5)') +
    box(24, 116, 230, 36, 4, '#E9EFF2') +
    box(24, 184, 300, 8, 4, 'rgba(255,255,255,.35)'),
};

/** Draws the "front" or "back" of a bank card. Returns undefined for other names. */
export const drawBankCard = (side: string): string | undefined =>
  SIDES[side] &&
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 400 252" width="800" height="504" font-family="sans-serif"><defs><linearGradient id="card" x2="1" y2="1"><stop stop-color="#28799A"/><stop offset="1" stop-color="#1A4A60"/></linearGradient></defs><rect width="400" height="252" fill="url(#card)"/>${SIDES[side]}</svg>`;
