import { removeFloatError } from '../../../services/formats/money';

/**
 * An amount with 元 only counts as yuan if it is at least this large. The field asks for 万元 (10,000 yuan), so a user who
 * types 500元 means 500万元.
 */
const MIN_AMOUNT_IN_YUAN = 10_000;

/** How many 万 (10,000) each unit contains. */
const WAN_PER_UNIT: Record<string, number> = { 亿: 10_000, 千万: 1_000, 百万: 100 };

/**
 * Parses an amount such as "1,000", "１００万", "1000000元" or "1亿5千万". Returns it in 万元 (10,000 yuan), or undefined if the
 * text doesn't start with a number.
 */
export function parseCapitalInWan(text: string): number | undefined {
  const normalized = text.normalize('NFKC').replace(/[\s,]/g, '');
  const number = Number.parseFloat(normalized);
  if (!Number.isFinite(number)) return undefined;
  const [, unit = '', rest = ''] = /^[-+.\d]+(亿|千万|百万|[元圆])零?(.*)/.exec(normalized) ?? [];
  const wanPerUnit = WAN_PER_UNIT[unit];
  if (wanPerUnit) return removeFloatError(number * wanPerUnit + (parseCapitalInWan(rest) ?? 0));
  return unit && number >= MIN_AMOUNT_IN_YUAN ? removeFloatError(number / 10_000) : number;
}
