/*
 * Checks the pure functions of the identity form with tables of inputs and expected results,
 * without rendering a component.
 */
import { cleanIdNumber, EMPTY_FORM, findFormError, getRecognizedFields, yyyyMMddToDate } from './identityForm';

/**
 * Complete and valid, so each row below can break one field and get the message for that field
 * alone.
 */
const FILLED = {
  realName: '林晓雨',
  idCard: '11010519491231002X',
  sex: '女',
  nation: '汉',
  born: '19491231',
  address: '贵阳市',
  idCardFront: 'blob:1',
  idCardFrontUrl: 'https://host/1',
  idCardBack: 'blob:2',
  idCardBackUrl: 'https://host/2',
  idCardIssueDepartment: '公安局',
  idCardIssueDate: '20190612',
  idCardExpireDate: '长期',
  selfie: 'blob:3',
};

// 15 digits pass and 16 fail. An X passes only in place 18, and a leading space fails because the
// pattern sees the untrimmed text.
test.each([
  [{}, undefined],
  [{ idCard: '110105491231002' }, undefined],
  [{ idCard: '1101054912310021' }, '请输入正确的身份证号'],
  [{ idCard: '1101051949123100X2' }, '请输入正确的身份证号'],
  [{ idCard: ' 11010519491231002X' }, '请输入正确的身份证号'],
  [{ idCardFrontUrl: undefined }, '请上传身份证正面照片'],
  [{ address: '  ' }, '请填写住址'],
])('shows which field of the identity form is wrong or missing: %j → %s', (changes, mistake) => {
  expect(findFormError({ ...FILLED, ...changes })).toBe(mistake);
});

test.each([
  ['身份证号：110105 19491231 002x', '11010519491231002X'],
  ['１１０１０５194912310021', '110105194912310021'],
])('finds the ID number in a pasted text: "%s" → %s', (typed, idNumber) => expect(cleanIdNumber(typed)).toBe(idNumber));

// The empty address is left out of the result, so the typed one survives, while 汉 replaces 苗.
test("keeps typed values that the photo of the ID card doesn't contain", () => {
  const typed = { ...EMPTY_FORM, address: '观山湖区', nation: '苗' };
  expect({
    ...typed,
    ...getRecognizedFields('front', { realname: '林晓雨', nation: '汉', address: '' }),
  }).toMatchObject({
    realName: '林晓雨',
    nation: '汉',
    address: '观山湖区',
  });
});

// In 2023, Date turns February 29 into March 1, so the month no longer matches.
test.each([
  ['20240229', '2024-02-29'],
  ['20230229', undefined],
  ['2024-2-9', undefined],
  ['长期', undefined],
])('opens the calendar at the date in the field: %s → %s', (text, day) => {
  expect(yyyyMMddToDate(text)).toBe(day);
});
