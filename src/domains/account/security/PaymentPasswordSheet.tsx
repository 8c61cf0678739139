/*
 * Sets or replaces the six-digit payment password after verification by code. `useNewPassword`
 * owns the form and the submission; the code here adds digit-only input and, where
 * `needsInAppKeypad` holds, a keypad drawn in the sheet. Keypad and text field both go through
 * `type`, which cleans the text and moves on when a field is full. `typing` records the focused
 * field and so decides whether the keypad shows and where its digits go.
 */
import { useState } from 'react';
import { View } from 'react-native';

import { apiService } from '../../../api/ApiService';
import { ContactVerificationFields } from '../../../components/controls/ContactVerificationFields';
import { NumberKeypad } from '../../../components/controls/NumberKeypad';
import { TextField } from '../../../components/controls/TextField';
import { VerificationCodeSheet } from '../../../components/layers/VerificationCodeSheet';
import { BulletList } from '../../../components/lists/BulletList';
import { space } from '../../../components/tokens';
import { dismissKeyboard } from '../../../platform/view/enterKey';
import { needsInAppKeypad } from '../../../platform/view/inAppKeypad';
import { keepFocusProps } from '../../../platform/view/keepFocus';
import { findPaymentPasswordProblem } from '../../../services/account/newPassword';
import { useNewPassword } from './useNewPassword';

interface Props {
  visible: boolean;
  /** There is one already, which this replaces. */
  isSet: boolean;
  onChanged: () => void;
  /** Nobody has said whether it worked: the account may tell by now that there is one. */
  onUnknown: () => void;
  /** After the user has read that it worked, unless they have closed the sheet. */
  onDone: () => void;
  onClose: () => void;
}

export function PaymentPasswordSheet({ visible, isSet, onChanged, onUnknown, onDone, onClose }: Props) {
  const { change, field, goTo, proof, sheet } = useNewPassword({
    of: 'payment',
    visible,
    findProblem: findPaymentPasswordProblem,
    // The form calls the value `newPassword`, the request `paymentPassword`; the remaining fields
    // pass through unchanged.
    send: ({ newPassword, ...proved }) => apiService.setPaymentPassword({ ...proved, paymentPassword: newPassword }),
    done: isSet ? '支付密码修改成功' : '支付密码设置成功',
    failed: '设置失败，请稍后重试',
    onChanged,
    onUnknown,
    onDone,
    onClose,
  });

  /** Where the cursor stands. */
  const [typing, setTyping] = useState<Name>();
  // Hiding the sheet may not blur the field, so the keypad would still be there at the next
  // opening. Setting state during render is allowed here because the check for `typing` stops it
  // from repeating.
  if (!visible && typing) setTyping(undefined);
  const type = (name: Name, write: (typed: string) => string) => {
    let digits = '';
    // Drops everything but digits, then cuts to six: '12a3' becomes '123' and '1234567' becomes
    // '123456'. The function form works on the present value, so two quick key presses both count.
    // `digits` is assigned inside it, and the next line relies on that having happened already.
    change((present) => ({ [name]: (digits = write(present[name]).replace(/\D/g, '').slice(0, LENGTH)) }));
    if (!needsInAppKeypad || digits.length < LENGTH) return;
    // With the in-app keypad, the sixth digit of the first field moves the focus to the second,
    // and the sixth digit there puts the keyboard away.
    if (name === 'newPassword') goTo('confirmPassword');
    else dismissKeyboard();
  };
  const digits = (name: Name) => ({
    ...DIGITS,
    ...field(name),
    // Has to follow `...field(name)`, whose own handler it replaces; otherwise pasted letters
    // would reach the form.
    onChangeText: (text: string) => type(name, () => text),
    onFocus: () => {
      setTyping(name);
      // The keys may take its place.
      if (needsInAppKeypad) goTo(name);
    },
    onBlur: () => setTyping(undefined),
  });
  const keys = needsInAppKeypad && typing && (
    <View {...keepFocusProps} style={FROM_SIDE_TO_SIDE}>
      <NumberKeypad
        onDigit={(digit) => type(typing, (typed) => typed + digit)}
        onDelete={() => type(typing, (typed) => typed.slice(0, -1))}
      />
    </View>
  );

  return (
    <VerificationCodeSheet
      visible={visible}
      title={isSet ? '修改支付密码' : '设置支付密码'}
      submitLabel={isSet ? '确认修改' : '确认设置'}
      keypad={keys}
      {...sheet}
    >
      <ContactVerificationFields required {...proof} />
      <TextField label="支付密码" placeholder="请输入6位数字支付密码" {...digits('newPassword')} />
      <TextField label="确认支付密码" placeholder="请再次输入支付密码" {...digits('confirmPassword')} />
      <BulletList lines={NOTES} />
    </VerificationCodeSheet>
  );
}

type Name = 'newPassword' | 'confirmPassword';
/**
 * Used both to cut the input and to tell when a field is full, so the two can't drift apart.
 */
const LENGTH = 6;
/** In the room of a sheet's buttons. */
const FROM_SIDE_TO_SIDE = { margin: -space.l, marginTop: -space.m };

/** No eye to show them, and no phone that offers to remember them. */
const DIGITS = {
  required: true,
  secureTextEntry: true,
  inputMode: needsInAppKeypad ? 'none' : 'numeric',
  keyboardType: 'number-pad',
  autoComplete: 'off',
  textContentType: 'none',
} as const;

const NOTES = ['支付密码为 6 位纯数字，用于支付、提现等安全验证', '请妥善保管，勿告知他人'];
