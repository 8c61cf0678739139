/*
 * Checks the message for each broken password rule. Except in the last test, both arguments are
 * equal, so a mismatch can't be the reason for a message.
 */
import { findPasswordProblem, findPaymentPasswordProblem, PASSWORD_RULES } from './newPassword';

// The two length cases lie just outside the range, with 7 and 21 characters. The single space
// counts as no password, not as a short one.
test.each([
  [' ', '请输入新密码'],
  ['abc1234', '密码长度为8-20位'],
  ['abcd1234abcd1234abcd1', '密码长度为8-20位'],
  ['abcd-1234', '密码只能包含数字和字母'],
  ['12345678', '密码需包含至少一个字母'],
  ['abcdefgh', '密码需包含至少一个数字'],
  ['lumora123', undefined],
])('accepts only 8 to 20 letters and digits as a login password: "%s"', (password, problem) => {
  expect(findPasswordProblem(password, password)).toBe(problem);
});

test('accepts the login password that an iPhone suggests', () => {
  const characters: Record<string, string> = { lower: 'hyzgxu', upper: 'QBMDKT', digit: '407318' };
  // Joins one sample for each required kind: three times 6 characters make 18, so the cut at 20
  // removes nothing.
  const required = [...PASSWORD_RULES.matchAll(/required: (\w+)/g)].map(([, kind]) => characters[kind!]);
  const suggested = required.join('').slice(0, Number(/maxlength: (\d+)/.exec(PASSWORD_RULES)![1]));
  expect(findPasswordProblem(suggested, suggested)).toBeUndefined();
});

test.each([
  ['', '请输入支付密码'],
  ['12345', '支付密码为6位纯数字'],
  ['12345a', '支付密码为6位纯数字'],
  ['123456', undefined],
])('accepts only six digits as a payment password: "%s"', (password, problem) => {
  expect(findPaymentPasswordProblem(password, password)).toBe(problem);
});

test('refuses a new password if the repeated one differs', () => {
  expect(findPasswordProblem('lumora123', 'lumora124')).toBe('两次输入的密码不一致');
  expect(findPaymentPasswordProblem('123456', '123457')).toBe('两次输入的支付密码不一致');
});
