/*
 * Checks the random sample news over 200 runs, because a single run could miss a rare length or
 * amount, and the cutting of previews.
 */
import { plainTextPreview } from './plainTextPreview';
import { sampleTalentNews } from './talentNews';

test('6 to 9 samples, with commissions up to 10 yuan', () => {
  for (let run = 0; run < 200; run += 1) {
    const news = sampleTalentNews();
    expect(news.length).toBeGreaterThanOrEqual(6);
    expect(news.length).toBeLessThanOrEqual(9);
    for (const { userName, text } of news) {
      expect(`${userName}${text}`).toMatch(/^.\*\*刚(提交了加入申请|得到了一个(\d\.\d\d|10(\.00)?|\d)元的分佣)$/);
    }
  }
});

test('a preview is cut after 72 characters', () => {
  expect(plainTextPreview('<p> 你好，\n<b>朋友</b> </p>')).toBe('你好， 朋友');
  expect(plainTextPreview('字'.repeat(72))).toHaveLength(72);
  // The ellipsis comes on top of the 72 characters, so this preview has 73.
  expect(plainTextPreview('字'.repeat(73))).toBe(`${'字'.repeat(72)}…`);
});
