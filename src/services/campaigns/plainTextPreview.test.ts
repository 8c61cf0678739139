import { plainTextPreview } from './plainTextPreview';

test('a preview is cut after 72 characters', () => {
  expect(plainTextPreview('<p> 你好，\n<b>朋友</b> </p>')).toBe('你好， 朋友');
  expect(plainTextPreview('字'.repeat(72))).toHaveLength(72);
  expect(plainTextPreview('字'.repeat(73))).toBe(`${'字'.repeat(72)}…`);
});
