/**
 * Money travels and is kept as numbers in yuan. Whatever is rounded, added or taken off is worked out here, in whole
 * cents, so that the parts of a sum always add up to it.
 */

/** Half a unit counts as one. Goes by the digits that were written, not by the binary number that lies next to them. */
function inUnits(value: number, decimals: number): number {
  const [digits, exponent = '0'] = String(value).split('e');
  return Math.round(Number(`${digits}e${Number(exponent) + decimals}`));
}

export const toCents = (yuan: number): number => inUnits(yuan, 2);

/** A sum as it was meant: one that a platform has added up in binary numbers may lie a hair beside it. */
export const withoutDust = (yuan: number): number => Number(yuan.toFixed(6));

/** What can be paid or withdrawn of a balance: parts of a cent can't. */
export const wholeCents = (yuan: number): number => Math.floor(withoutDust(yuan * 100)) / 100;

/** What is left of an amount, to the cent. */
export const minus = (yuan: number, taken: number): number => (toCents(yuan) - toCents(taken)) / 100;

/** All of them, to the cent; what is no number doesn't count. */
export const addUp = (amounts: (number | null)[]): number =>
  amounts.reduce<number>((cents, amount) => cents + toCents(amount ?? 0), 0) / 100;

export const roundToCents = (yuan: number): number => toCents(yuan) / 100;

/** 36.4 with none is "36", with one "36.4". */
export const withDecimals = (value: number, decimals: number): string =>
  (inUnits(value, decimals) / 10 ** decimals).toFixed(decimals);

/** "12.50" */
export const twoDecimals = (yuan: number): string => withDecimals(yuan, 2);

/** The whole part of a number that may be long: "1,280". */
export const inThousands = (digits: string): string => digits.replace(/\B(?=(\d{3})+$)/g, ',');

/** "1,280.00": for columns of sums that may be long. */
export const withThousands = (yuan: number): string => twoDecimals(yuan).replace(/^\d+/, inThousands);

/** "¥186,420.5": what a whole region has spent is told without cents that it doesn't have. */
export const groupedYuan = (yuan: number): string => `¥${yuan.toLocaleString('zh-CN', { maximumFractionDigits: 3 })}`;

/** "¥12.50" */
export const formatYuan = (yuan: number): string => `¥${twoDecimals(yuan)}`;

/** What stays of a text typed or pasted into an amount field: digits and the first point, to the cent or as said. */
export function cleanAmountText(text: string, mostDecimals = 2): string {
  const plain = text.normalize('NFKC').replaceAll('。', '.');
  const [whole = '', ...decimals] = plain.replace(/[^\d.]/g, '').split('.');
  return decimals.length > 0 ? `${whole}.${decimals.join('').slice(0, mostDecimals)}` : whole;
}

/** The amount in a cleaned text; 0 while there is no digit in it. */
export const readAmount = (text: string): number => Number.parseFloat(text) || 0;
