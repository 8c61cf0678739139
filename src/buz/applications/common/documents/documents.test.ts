/*
 * Checks how text from documents, from the server and from the keyboard becomes form values:
 * dates, ID numbers, types of company and the fields recognized in photos. The date, number and
 * type functions are called directly. The recognition functions run against a mocked `apiService`,
 * so each of their tests must set the response before it calls them.
 */
import { apiService } from '../../../../api/ApiService';
import { findExpiryDay, normalizeDateToYYYYMMDD, normalizeExpiryDay, normalizeLegalIdValidToFromDb } from './days';
import {
  isValidChineseIdCardNumberForApply,
  sanitizeEditedIdNumber,
  sanitizeMainlandIdCardKeyboardInput,
} from './idNumbers';
import { recognizeBusinessLicense } from './recognizeBusinessLicense';
import { recognizeIdCardFront } from './recognizeIdCard';
import { detectSubjectType } from './subjectTypes';

// Jest moves this call above the imports, so the recognition modules get the mock when they load.
jest.mock('../../../../api/ApiService', () => ({
  apiService: { verifyBusinessLicenseOcr: jest.fn(), verifyIdCardOcr: jest.fn() },
}));

// Only the part after the last 至 counts, so 2012年05月11日至**** gives an empty string and not the
// start date. Without 至, the whole text is searched, as for 20400105. 2023年2月30日 matches the date
// pattern but is dropped because there is no such day.
test.each([
  ['2015年3月1日至2035年2月28日', '2035-02-28'],
  ['自2015-03-01至长期', '长期'],
  ['2012年05月11日至不约定期限', '长期'],
  ['2012年05月11日至无固定期限', '长期'],
  ['2012年05月11日至2999年12月31日', '长期'],
  ['29991231', '长期'],
  ['无期限', '长期'],
  ['2012年05月11日至****', ''],
  ['20400105', '2040-01-05'],
  ['2023年2月30日', ''],
  ['详见执照', ''],
])('reads the expiry date from the text on a document: %s → %s', (words, end) =>
  expect(findExpiryDay(words)).toBe(end),
);

// The first two values are the first and the last second of 5 March in China. 16:00 UTC on 4 March
// is already midnight there, so a conversion in UTC would return the wrong day.
test.each([
  ['2024-03-04T16:00:00Z', '2024-03-05'],
  ['2024-03-05T23:59:59+08:00', '2024-03-05'],
  ['2024-03-05', '2024-03-05'],
  ['无效', ''],
  [null, ''],
])('converts a time from the server to the date in China: %s → %s', (value, day) =>
  expect(normalizeDateToYYYYMMDD(value)).toBe(day),
);

// The year 9999 has to be found in the text before any conversion: in China, 9999-12-31T23:59:59Z
// already falls in the year 10000. The number is below 1e12 and so is read as seconds: 10:40 UTC,
// or 18:40 in China, on 28 December 2027.
test.each([
  ['9999-12-31', '长期'],
  ['9999-12-31T23:59:59Z', '长期'],
  ['2029-12-31 23:59:59.999999', '2029-12-31'],
  [1829990400, '2027-12-28'],
])('reads the expiry date of a document from the server: %s → %s', (value, end) =>
  expect(normalizeExpiryDay(value)).toBe(end),
);

test('shows 长期 (no expiry) for an ID card that expires in December 2099', () =>
  expect(['2099-12-30', '2099-11-30', '永久'].map(normalizeLegalIdValidToFromDb)).toEqual([
    '长期',
    '2099-11-30',
    '长期',
  ]));

// An X counts only in the last place, so one among the digits is dropped, as is whatever follows a
// complete number. Full-width characters become plain ones.
test('removes everything but digits and a final X from a pasted ID number', () => {
  expect(sanitizeMainlandIdCardKeyboardInput(' 5201 15x198506122517x9')).toBe('520115198506122517');
  expect(sanitizeMainlandIdCardKeyboardInput('52011519850612251x7')).toBe('52011519850612251X');
  expect(sanitizeMainlandIdCardKeyboardInput('５２０１１５１９８５０６１２２５１Ｘ')).toBe('52011519850612251X');
  // The phone number in front must not use up the first 11 of the 18 places.
  expect(sanitizeMainlandIdCardKeyboardInput('13800138000 52011519850612251x')).toBe('52011519850612251X');
  // Valid are 18 characters, also with a small x, and the older 15 digits. The last two start with
  // 0, and the third also has only 16 digits.
  const numbers = ['52011519850612251x', '520115850612251', '0201151985061225', '02011519850612251X'];
  expect(numbers.map(isValidChineseIdCardNumberForApply)).toEqual([true, true, false, false]);
});

// Single words can mislead: 民办非企业单位（个体） contains both 企业 and 个体 but is neither type. Empty text
// gives no type, rather than the one for others.
test.each([
  ['个人独资企业', 'SUBJECT_TYPE_INDIVIDUAL'],
  ['事业单位法人', 'SUBJECT_TYPE_INSTITUTIONS'],
  ['有限责任公司', 'SUBJECT_TYPE_ENTERPRISE'],
  ['社会团体法人', 'SUBJECT_TYPE_OTHERS'],
  ['民办非企业单位（个体）', 'SUBJECT_TYPE_OTHERS'],
  ['合伙', 'SUBJECT_TYPE_OTHERS'],
  ['', ''],
])('recognizes the type of company on a business licence: %s → %s', (words, type) =>
  expect(detectSubjectType(words)).toBe(type),
);

// An undefined result means that no fields were returned. Once something was recognized, a missing
// date or 无 counts as 长期, while text that can't be read as a date leaves the field empty for the
// user.
test.each([
  ['nothing was recognized', [], undefined],
  [
    'every field says 无',
    [
      { name: '单位名称', value: '无' },
      { name: '有效期', value: '无' },
    ],
    undefined,
  ],
  ['the licence has no expiry date', [{ name: '单位名称', value: '面馆' }], '长期'],
  [
    'the expiry date says 无',
    [
      { name: '单位名称', value: '面馆' },
      { name: '有效期', value: '无' },
    ],
    '长期',
  ],
  ['the expiry date is another text', [{ name: '有效期', value: '见副本' }], ''],
])('fills in the expiry date from a photo of the business licence: %s', async (_what, res, end) => {
  const response = { success: true, data: { error_code: 0, result: { res } } };
  jest.mocked(apiService.verifyBusinessLicenseOcr).mockResolvedValue(response);
  expect((await recognizeBusinessLicense('https://cdn/licence.jpg')).fields?.businessLicenseValidTo).toBe(end);
});

// Only a value that is 无 as a whole counts as empty. The address 无名路1号 merely starts with that
// character and must be kept.
test('leaves a field empty if the business licence says 无 or *** there', async () => {
  const res = [
    { name: '单位名称', value: '***' },
    { name: '法人', value: '无' },
    { name: '地址', value: '无名路1号' },
  ];
  const response = { success: true, data: { error_code: 0, result: { res } } };
  jest.mocked(apiService.verifyBusinessLicenseOcr).mockResolvedValue(response);
  expect((await recognizeBusinessLicense('https://cdn/licence.jpg')).fields).toMatchObject({
    subjectName: '',
    businessLicenseLegalRepresentative: '',
    businessLicenseRegisteredAddress: '无名路1号',
  });
});

test.each([
  ['张　伟', '张伟'],
  ['JOHN SMITH', 'JOHN SMITH'],
])('removes spaces only from Chinese names on a business licence: %s → %s', async (value, name) => {
  const response = { success: true, data: { error_code: 0, result: { res: [{ name: '法人', value }] } } };
  jest.mocked(apiService.verifyBusinessLicenseOcr).mockResolvedValue(response);
  expect((await recognizeBusinessLicense('https://cdn/licence.jpg')).fields?.businessLicenseLegalRepresentative).toBe(
    name,
  );
});

// The cast only satisfies the type checker. At run time the code is still the text '0', which a
// strict comparison with the number 0 would reject.
test('fills in fields from a photo if the server sends the success code 0 as text', async () => {
  // The server sends some numbers as text.
  const error_code = '0' as unknown as number;
  const licence = { success: true, data: { error_code, result: { res: [{ name: '单位名称', value: '面馆' }] } } };
  jest.mocked(apiService.verifyBusinessLicenseOcr).mockResolvedValue(licence);
  const card = { success: true, data: { error_code, result: { realname: '周哲', idcard: '520115199302071131' } } };
  jest.mocked(apiService.verifyIdCardOcr).mockResolvedValue(card);
  expect((await recognizeBusinessLicense('https://cdn/licence.jpg')).fields?.subjectName).toBe('面馆');
  expect((await recognizeIdCardFront('https://cdn/front.jpg')).fields?.name).toBe('周哲');
});

test('keeps the X at the end of an ID number while the user corrects a digit', () => {
  const texts = ['5201151950612251X', '52011519850612251X', '52011519850612251', '52'];
  // Each text is an edit of the one before it, and the first is an edit of 52011519950612251X.
  // Deleting a 9 moves the X to place 17, where it must stay until the user has typed the 8.
  // Deleting the X itself must work too.
  const numbers = texts.map((text, index) => sanitizeEditedIdNumber(texts[index - 1] ?? '52011519950612251X', text));
  expect(numbers).toEqual(texts);
});
