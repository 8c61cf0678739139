/**
 * All amounts are numbers in yuan. Use these functions to round, add and subtract them. They calculate in whole cents,
 * so that the parts of an amount always add up to it.
 */

/**
 * Multiplies by a power of ten, and rounds to an integer. Moves the decimal point in the text, because 1.005 * 100 is
 * slightly less than 100.5 and would be rounded down.
 */
function scaleAndRound(value: number, decimals: number): number {
  const [digits, exponent = '0'] = String(value).split('e');
  return Math.round(Number(`${digits}e${Number(exponent) + decimals}`));
}

export const toCents = (yuan: number): number => scaleAndRound(yuan, 2);

/** Removes floating-point errors, such as in 30.299999999999997. The server's amounts may have them, too. */
export const removeFloatError = (yuan: number): number => Number(yuan.toFixed(6));

/** Rounds a balance down to whole cents, because a fraction of a cent can't be paid or withdrawn. */
export const floorToCents = (yuan: number): number => Math.floor(removeFloatError(yuan * 100)) / 100;

/** Subtracts two amounts without floating-point errors. */
export const subtractYuan = (yuan: number, taken: number): number => (toCents(yuan) - toCents(taken)) / 100;

/** Adds amounts without floating-point errors. Ignores null, which stands for an unknown amount. */
export const sumYuan = (amounts: (number | null)[]): number =>
  amounts.reduce<number>((cents, amount) => cents + toCents(amount ?? 0), 0) / 100;

export const roundToCents = (yuan: number): number => toCents(yuan) / 100;

/** Returns a rounded number with a fixed number of decimals: 36.4 becomes "36" or "36.40". */
export const formatDecimals = (value: number, decimals: number): string =>
  (scaleAndRound(value, decimals) / 10 ** decimals).toFixed(decimals);

/** Returns an amount such as "12.50", without a currency sign. */
export const formatTwoDecimals = (yuan: number): string => formatDecimals(yuan, 2);

/** Turns "1280" into "1,280". Expects digits without a decimal point. */
export const addThousandsSeparators = (digits: string): string => digits.replace(/\B(?=(\d{3})+$)/g, ',');

/** Returns an amount such as "1,280.00", without a currency sign. */
export const formatAmountWithSeparators = (yuan: number): string =>
  formatTwoDecimals(yuan).replace(/^\d+/, addThousandsSeparators);

/** Returns the total of a whole region, such as "¥186,420.5". Adds no zeros at the end. */
export const formatYuanWithSeparators = (yuan: number): string =>
  `¥${yuan.toLocaleString('zh-CN', { maximumFractionDigits: 3 })}`;

/** Returns an amount such as "¥12.50". */
export const formatYuan = (yuan: number): string => `¥${formatTwoDecimals(yuan)}`;

/**
 * Corrects the text of an amount field while the user types. Keeps only the digits, the first decimal point and the
 * permitted number of decimals.
 */
export function cleanAmountText(text: string, maxDecimals = 2): string {
  const plain = text.normalize('NFKC').replaceAll('。', '.');
  const [whole = '', ...decimals] = plain.replace(/[^\d.]/g, '').split('.');
  return decimals.length > 0 ? `${whole}.${decimals.join('').slice(0, maxDecimals)}` : whole;
}

/** Returns the amount in a text from `cleanAmountText`, or 0 if it contains no digits. */
export const parseAmount = (text: string): number => Number.parseFloat(text) || 0;
