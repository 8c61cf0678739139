import { withoutDust } from '../../../services/formats/money';

/** Whoever writes "500元" where 万元 are asked for means those. From here on, 元 are meant. */
const YUAN_FROM = 10_000;

/** So many 万元 are in each. */
const UNITS: Record<string, number> = { 亿: 10_000, 千万: 1_000, 百万: 100 };

/** In 万元: "1,000", "１００万", "1000000元" and "1亿5千万" as numbers; nothing where none stands at the beginning. */
export function capitalOf(text: string): number | undefined {
  const plain = text.normalize('NFKC').replace(/[\s,]/g, '');
  const number = Number.parseFloat(plain);
  if (!Number.isFinite(number)) return undefined;
  const [, unit = '', rest = ''] = /^[-+.\d]+(亿|千万|百万|[元圆])零?(.*)/.exec(plain) ?? [];
  const large = UNITS[unit];
  if (large) return withoutDust(number * large + (capitalOf(rest) ?? 0));
  return unit && number >= YUAN_FROM ? withoutDust(number / 10_000) : number;
}
