/*
 * Checks how the two number fields clean up what is typed or pasted. Phone numbers go straight
 * through `normalizePhoneNumber`; the other cases render a field, change its text and look at what
 * `onChangeText` gets. The fields are controlled by `value`, so a change that must be ignored
 * shows as no call.
 */
import { fireEvent, render } from '@testing-library/react-native';

import { normalizePhoneNumber, PhoneField } from './PhoneField';
import { VerificationCodeField } from './VerificationCodeField';

test.each([
  ['138.0000.0003', '13800000003'],
  ['\u202d+86 138-0000-0003\u202c', '13800000003'],
  ['１３８００００００03', '13800000003'],
  ['电话：13800000003（李）', '13800000003'],
  ['8613800000003', '13800000003'],
  // Keep "+8" as it is: the user is still typing the country code.
  ['+8', '+8'],
  ['0086', ''],
])('keeps only the digits of a pasted phone number: "%s" → "%s"', (text, phone) =>
  expect(normalizePhoneNumber(text)).toBe(phone),
);

// The code has to be told apart from other digits in the message: taking the first six in the
// third case would give "138000", from the phone number.
test.each([
  ['abc12x', false, '12'],
  ['１２３４５６', false, '123456'],
  ['您的手机13800000003的验证码是 654321，5分钟内有效', false, '654321'],
  ['ab 12cd', true, 'ab12cd'],
  ['【Lumora】li2026@lumora.example 的验证码是 A3F9K2，30分钟内有效', true, 'A3F9K2'],
])('finds the verification code in a pasted message: "%s" (letters: %s) → %s', (text, letters, code) => {
  const onChangeText = jest.fn();
  const field = (
    <VerificationCodeField allowsLetters={letters} placeholder="验证码" value="" onChangeText={onChangeText} />
  );
  fireEvent.changeText(render(field).getByPlaceholderText('验证码'), text);
  expect(onChangeText).toHaveBeenCalledWith(code);
});

// Each typed text is one digit too long, with an 8 in the middle. Merely cutting "139800000001" to
// 11 digits would give "13980000000", a different number.
test.each([
  ['a phone number', PhoneField, '13900000001', '139800000001'],
  ['a verification code', VerificationCodeField, '123456', '1283456'],
])('ignores a digit that the user types into %s that is already complete', (_what, Field, value, typed) => {
  const onChangeText = jest.fn();
  const field = render(<Field placeholder="号码" value={value} onChangeText={onChangeText} />);
  fireEvent.changeText(field.getByPlaceholderText('号码'), typed);
  expect(onChangeText).not.toHaveBeenCalled();
});

// With its space, the pasted text has 12 characters, as many as a full number with one more digit
// typed, so length alone can't decide.
test('replaces a complete phone number by a pasted one with a space in it', () => {
  const onChangeText = jest.fn();
  const field = render(<PhoneField placeholder="号码" value="13900000001" onChangeText={onChangeText} />);
  fireEvent.changeText(field.getByPlaceholderText('号码'), '138 00000003');
  expect(onChangeText).toHaveBeenCalledWith('13800000003');
});
