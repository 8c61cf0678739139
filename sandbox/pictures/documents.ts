/** This file draws photos of documents, such as licences. Grey bars stand for their text. */

const lines = (x: number, y: number, widths: number[], color: string) =>
  widths
    .map((width, index) => `<rect x="${x}" y="${y + index * 34}" width="${width}" height="12" rx="6" fill="${color}"/>`)
    .join('');

/**
 * The frame is inset by 14 on each side: 14 + 572 + 14 is 600, and 14 + 352 + 14 is 380. The
 * content comes last, so it can cover the frame, as the dark stripe of 'card-back' does.
 */
const paper = (ground: string, edge: string, content: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 600 380" width="600" height="380" font-family="system-ui,'PingFang SC','Noto Sans CJK SC',sans-serif"><rect width="600" height="380" fill="${ground}"/><rect x="14" y="14" width="572" height="352" rx="16" fill="none" stroke="${edge}" stroke-width="6"/>${content}</svg>`;

/**
 * The six bars start at 112 and step by 34, so the last is at 282. It ends at x 440, clear of the
 * red ring, whose left edge is near 473.
 */
const titled = (title: string) =>
  paper(
    '#FFF9EC',
    '#D9A441',
    `<text x="300" y="76" font-size="36" font-weight="700" text-anchor="middle" fill="#8A2A12">${title}</text>${lines(60, 112, [360, 460, 300, 420, 470, 380], '#D8C7A6')}<circle cx="510" cy="310" r="34" fill="none" stroke="#D4301F" stroke-width="6" opacity=".7"/>`,
  );

/**
 * These are finished strings, built once on loading, not functions that take a seed. Every lookup
 * of a name gives the same picture.
 */
export const documentDrawings: Record<string, string> = {
  licence: titled('营业执照'),
  permit: titled('经营许可证'),
  'id-front': paper(
    '#DCEBFA',
    '#A9C8EA',
    `${lines(50, 70, [190, 240, 160, 260], '#8FB2D8')}${lines(50, 300, [420], '#8FB2D8')}<rect x="410" y="60" width="140" height="180" rx="12" fill="#B9D3EE"/><circle cx="480" cy="130" r="36" fill="#7D9CC0"/><path d="M420 240c0-80 120-80 120 0z" fill="#7D9CC0"/>`,
  ),
  'id-back': paper(
    '#FBE3DF',
    '#EDBBB3',
    `<circle cx="110" cy="110" r="44" fill="#E2685A"/>${lines(190, 90, [300, 240], '#DDA299')}${lines(150, 270, [330, 260], '#DDA299')}`,
  ),
  'card-front': paper(
    '#2E7791',
    '#1F5A70',
    `<rect x="60" y="80" width="80" height="60" rx="12" fill="#F2C76B"/>${lines(60, 210, [440, 300], '#D9EDF4')}`,
  ),
  'card-back': paper(
    '#2E7791',
    '#1F5A70',
    `<rect y="60" width="600" height="70" fill="#16323D"/>${lines(60, 200, [360], '#D9EDF4')}`,
  ),
};
