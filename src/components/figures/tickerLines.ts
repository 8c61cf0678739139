interface TickerLine {
  id: string;
  userName: string;
  text: string;
}

interface Lot {
  /** How many lines there are at least and at most. */
  lines: readonly [fewest: number, most: number];
  /** How many of them, from 0 to 1, tell of an application; the others tell of a commission. */
  applications: number;
}

const SURNAMES = '张李王刘陈赵周吴黄孙马朱胡林何高郑罗梁宋唐许韩冯邓曹彭曾肖田';
const MORE = [0, 0.2, 0.5, 0.8];
const MOST = 10;

const among = (count: number) => Math.floor(Math.random() * count);

/** What might happen among talents, drawn by lot. It is shown as an example, never as news. */
export function makeTickerLines({ lines: [fewest, most], applications }: Lot): TickerLine[] {
  const lines = Array.from({ length: fewest + among(most - fewest + 1) }, (_line, index) => ({
    id: `n-${index}`,
    userName: `${SURNAMES.charAt(among(SURNAMES.length))}**`,
    text: Math.random() < applications ? '刚提交了加入申请' : `刚得到了一个${commission()}元的分佣`,
  }));
  for (let last = lines.length - 1; last > 0; last -= 1) {
    const other = among(last + 1);
    [lines[last], lines[other]] = [lines[other]!, lines[last]!];
  }
  return lines;
}

function commission(): string {
  const amount = Math.min(MOST, 0.1 + 9.9 * Math.random() + MORE[among(MORE.length)]!);
  return amount.toFixed(Number.isInteger(amount) ? 0 : 2);
}
