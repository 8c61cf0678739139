interface TickerLine {
  id: string;
  userName: string;
  text: string;
}

interface TickerOptions {
  lineCount: readonly [fewest: number, most: number];
  /**
   * Share of the lines about users who have applied to join, from 0 (none) to 1 (all). The other lines are about
   * commissions.
   */
  applicationShare: number;
}

const SURNAMES = '张李王刘陈赵周吴黄孙马朱胡林何高郑罗梁宋唐许韩冯邓曹彭曾肖田';
const EXTRA_AMOUNTS = [0, 0.2, 0.5, 0.8];
const MAX_COMMISSION = 10;

const randomInteger = (count: number) => Math.floor(Math.random() * count);

/**
 * Returns random, made-up activities of 达人 (users who recommend shops). They are only shown as examples, never as real
 * news.
 */
export function makeSampleTickerLines({ lineCount: [fewest, most], applicationShare }: TickerOptions): TickerLine[] {
  const lines = Array.from({ length: fewest + randomInteger(most - fewest + 1) }, (_line, index) => ({
    id: `n-${index}`,
    userName: `${SURNAMES.charAt(randomInteger(SURNAMES.length))}**`,
    text: Math.random() < applicationShare ? '刚提交了加入申请' : `刚得到了一个${commission()}元的分佣`,
  }));
  for (let last = lines.length - 1; last > 0; last -= 1) {
    const other = randomInteger(last + 1);
    [lines[last], lines[other]] = [lines[other]!, lines[last]!];
  }
  return lines;
}

function commission(): string {
  const amount = Math.min(
    MAX_COMMISSION,
    0.1 + 9.9 * Math.random() + EXTRA_AMOUNTS[randomInteger(EXTRA_AMOUNTS.length)]!,
  );
  return amount.toFixed(Number.isInteger(amount) ? 0 : 2);
}
