/*
 * Checks the random ticker lines for their number, unique ids and wording.
 */
import { makeSampleTickerLines } from './tickerLines';

test.each([
  [8, 12],
  [6, 9],
])('the ticker of made-up news shows commissions of 0.1 to 10 yuan: %i to %i lines', (fewest, most) => {
  // The lines are random, so one round could miss a rare amount or line count.
  for (let round = 0; round < 200; round += 1) {
    const lines = makeSampleTickerLines({ lineCount: [fewest, most], applicationShare: 0.45 });
    expect(lines.length).toBeGreaterThanOrEqual(fewest);
    expect(lines.length).toBeLessThanOrEqual(most);
    expect(new Set(lines.map(({ id }) => id)).size).toBe(lines.length);
    for (const { text } of lines) {
      // Without a match `amount` is undefined, so a badly formatted commission fails the
      // comparison with the application text.
      const [, amount] = /^刚得到了一个(10|\d\.\d\d|10\.00)元的分佣$/.exec(text) ?? [];
      if (amount) expect(Number(amount)).toBeGreaterThanOrEqual(0.1);
      else expect(text).toBe('刚提交了加入申请');
    }
  }
});
